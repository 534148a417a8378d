/*
 * Turns a granted reward, a saved manager or a table row into the properties of a card.
 * SetManagerFromData fills what the table knows, such as name, portrait and stars; SetManager adds
 * level and cards and then calls it. The ManagerView helpers are shared with other windows.
 */
#include "game/ui/windows/managers/manager_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/manager_id.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(ManagerCellContext, Name, Level, LevelNumberOnly, ExpProgress, ManagerSprite, SkillTypeIcon, ExpProportion,
       SliderColor, RarityColor, IsNew, IsLevelUpAvailable, RarityStars, BronzeTrigger, SilverTrigger, GoldTrigger,
       PlatinumTrigger, ManagerTokenTrigger)

std::string ManagerView::Text(int managerIndex, const char* part) {
  return Localization::Text(fmt::format("Manager/{}/{}", managerIndex, part));
}

Picture ManagerView::SkillTypeIcon(const DataTable::Manager& row) {
  return ObjectFactory::GetGameSprite("UI_ManagerType_" + EnumName(row.SkillType));
}

void ManagerView::FillStars(Collection<ColorContext>& stars, int rarity) {
  // Clearing first lets a card be filled again without piling up stars; rarity 3 gives three in
  // the colour of that rarity.
  DisposeAll(stars);
  for (int i = 0; i < rarity; i++) stars.Add(Make<ColorContext>(ObjectFactory::GetRarityColor(rarity)));
}

ManagerCellContext::ManagerCellContext(const ::Item& reward) : ItemCellContext(reward) {
  if (reward.ItemType != ItemType::Manager) throw std::invalid_argument("Item type is not Manager");
  // The table comes first, so the card has a name and portrait even when no saved manager is
  // found.
  SetManagerFromData(DataContainer::Instance()->ManagerDict.at(reward.Id));
  if (auto manager = ManagerModel()) SetManager(*manager);
}

ManagerCellContext::ManagerCellContext(const ::ManagerModel* manager) {
  // With null the index stays 0 and nothing is filled.
  if (manager) SetManager(*manager);
}

ManagerCellContext::ManagerCellContext(const DataTable::Manager& row) { SetManagerFromData(row); }

void ManagerCellContext::Initialize() {
  // Only the reward constructor hands an item to the base, so cards in plain lists raise no
  // trigger.
  if (!Item) return;
  After(NextFrame(), [this] { ManagerView::RaiseRarityTrigger(*this, RarityOfManager(ManagerIndex)); });
}

ManagerModel* ManagerCellContext::ManagerModel() const {
  // The model belongs to the saved data; it is looked up each time and not kept here.
  return Saved::Managers()->ManagerModelDict.Find(ManagerIndex);
}

void ManagerCellContext::SetManager(const ::ManagerModel& manager) {
  Level.Set(fmt::format("Lv. {}", manager.Level));
  LevelNumberOnly.Set(std::to_string(manager.Level));
  ExpProgress.Set(manager.GetExpProgress());
  ExpProportion.Set(manager.GetExpProportion());
  // Green from a full bar on, orange below: 10 of 10 cards is green, 9 of 10 is not.
  SliderColor.Set(*Rgba::Parse(manager.GetExpProportion() >= 1 ? "#4cb050" : "#ff983b"));
  // One card beyond the first, or a higher level, ends this.
  IsNew.Set(manager.Level == 1 && manager.Exp == 0);
  IsLevelUpAvailable.Set(manager.IsLevelUpAvailable());
  SetManagerFromData(DataContainer::Instance()->ManagerDict.at(manager.Index));
}

void ManagerCellContext::SetManagerFromData(const DataTable::Manager& row) {
  ManagerIndex = row.Index;
  Name.Set(ManagerNameOf(row.Index));
  ManagerSprite.Set(ObjectFactory::GetManagerSprite(row.Index));
  SkillTypeIcon.Set(ManagerView::SkillTypeIcon(row));
  RarityColor.Set(ObjectFactory::GetRarityColor(row.Rarity));
  ManagerView::FillStars(RarityStars, row.Rarity);
}

void ManagerCellContext::RefreshNotification() {
  auto manager = ManagerModel();
  IsLevelUpAvailable.Set(manager && manager->IsLevelUpAvailable());
}
