/*
 * Holds the menus placed in each showcase and reports changes with the showcase and seat
 * concerned. Showcases come into being on first access through GetOrAdd, which the other
 * operations go through.
 */
#include "game/save/models/showcase_data_model.h"

#include "game/data/data_container.h"

void ShowcaseDataModel::Store(SaveFields& save) { save("swc", ShowcaseModelDict); }

void ShowcaseDataModel::Verify() const {
  auto tables = DataContainer::Instance();
  for (auto& showcase : ShowcaseModelDict) {
    // Levels and menus are checked against the tables, since a save may name rows that they do not
    // contain.
    VerifyKnown(tables->ShowcaseLevelDict, showcase.Level, "showcase level");
    for (auto& menu : showcase.MenuModelDict) VerifyKnown(tables->ProductDict, menu.MenuIndex, "menu");
  }
}

ShowcaseModel& ShowcaseDataModel::GetOrAdd(int showcaseIndex) {
  if (auto showcase = ShowcaseModelDict.Find(showcaseIndex)) return *showcase;
  auto& added = ShowcaseModelDict.Add(std::make_shared<ShowcaseModel>(showcaseIndex));
  // Even a mere look at the menus of a new showcase adds a record, so that counts as a change too.
  Changed();
  return added;
}

Records<MenuModel>& ShowcaseDataModel::GetRegisteredMenus(int showcaseIndex) {
  return GetOrAdd(showcaseIndex).MenuModelDict;
}

void ShowcaseDataModel::EnqueueMenu(int showcaseIndex, int menuIndex, const BigNumber& price) {
  auto& menus = GetRegisteredMenus(showcaseIndex);
  // The lowest gap is filled first: with seats 0, 1 and 3 taken, the menu goes to 2. Whether the
  // showcase has that many seats is up to the caller.
  int seat = 0;
  while (menus.Has(seat)) seat++;
  menus.Add(std::make_shared<MenuModel>(menuIndex, price, seat, 0));
  Changed(false, ChangeEventType::Menu, MenuEventArgs{showcaseIndex, seat});
}

void ShowcaseDataModel::DequeueMenu(int showcaseIndex, std::optional<int> seat) {
  auto& menus = GetRegisteredMenus(showcaseIndex);
  if (menus.IsEmpty()) return;
  // The event needs the actual seat, so it is determined before the removal.
  int taken = seat ? *seat : std::ranges::min(menus, {}, &MenuModel::SeatIndex).SeatIndex;
  menus.Remove(taken);
  Changed(false, ChangeEventType::Menu, MenuEventArgs{showcaseIndex, taken});
}

void ShowcaseDataModel::ClearMenu(int showcaseIndex) {
  GetRegisteredMenus(showcaseIndex).Clear();
  Changed(false, ChangeEventType::Menu, MenuEventArgs{.ShowcaseId = showcaseIndex, .IsClear = true});
}

void ShowcaseDataModel::LevelUpShowcase(int showcaseIndex) {
  GetOrAdd(showcaseIndex).LevelUpShowcase();
  Changed(false, ChangeEventType::ShowcaseLevel);
}
