/*
 * Creates finished menus on a showcase seat or in the pickup case, finds them in the scene, and
 * sells or removes them. Both kinds share Bind for their set-up. A menu on a seat stays until it
 * is sold or dequeued, while one in the pickup case begins its farewell as soon as it is
 * initialized. A sale pays at once, even if the object remains for another second to play its
 * animation.
 */
#include "game/cafe/showcase/menu.h"

#include "game/cafe/object_factory.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/cafe/showcase/showcase.h"
#include "game/data/data_container.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(Menu)

namespace {
std::vector<Menu*> MenusWith(const std::function<bool(int menuIndex)>& fits) {
  auto menus = Menu::GetAllMenus();
  // The null check comes first because the filter reads the index. ProductData is null before
  // Initialize, or if the table does not know the index.
  std::erase_if(menus, [&](Menu* menu) { return !menu->ProductData || !fits(menu->ProductData->Index); });
  return menus;
}
}  // namespace

std::vector<Menu*> Menu::GetAllMenus() { return Scenes::FindAll<Menu>(); }

std::vector<Menu*> Menu::GetAllMenus(int menuIndex) {
  return MenusWith([=](int index) { return index == menuIndex; });
}

std::vector<Menu*> Menu::GetAllMenusByCategory(int menuCategoryIndex) {
  return MenusWith([=](int index) { return static_cast<int>(CategoryOfRecipe(index)) == menuCategoryIndex; });
}

Menu& ObjectFactory::CreateMenuObject(const MenuModel& menuModel, Showcase& showcase, int showcaseSeat) {
  // The seat must have a place in the scene, since the result of PlaceOf is dereferenced.
  // Showcase::InitializeMenus skips seats without one.
  auto& menu = CreateMenuModel(menuModel.MenuIndex, *showcase.PlaceOf(showcaseSeat)).Add<Menu>();
  menu.Initialize(menuModel, showcase, showcaseSeat);
  return menu;
}

Menu& ObjectFactory::CreateMenuObject(int menuIndex, PickupCase& pickupCase) {
  auto& menu = CreateMenuModel(menuIndex, *pickupCase.Object().Find("Place")).Add<Menu>();
  menu.Initialize(pickupCase, menuIndex);
  return menu;
}

void Menu::Initialize(const MenuModel& menuModel, ::Showcase& showcase, int showcaseSeat) {
  Bind(menuModel.MenuIndex);
  Price = menuModel.Price;
  Showcase = showcase;
  _showcaseSeat = showcaseSeat;
}

void Menu::Initialize(::PickupCase& pickupCase, int menuIndex) {
  Bind(menuIndex);
  PickupCase = pickupCase;
  HidePriceTag();
  Leave("Pickup");
}

void Menu::Bind(int menuIndex) {
  ProductData = DataContainer::Instance()->ProductDict.Find(menuIndex);
  // Puts the model exactly on its place, whatever offset or scale it was spawned with.
  Object().LocalPosition = vec3(0);
  Object().LocalScale = vec3(1);
}

void Menu::OnRaycastReceived() {
  // A sold menu can stay visible for a second although its seat is already free in the save. A tap
  // on it must not dequeue whatever has that seat by then.
  if (UINavigation::IsCurrent(WindowName::Showcase) && !_isSelling) DequeueMenu();
}

// The showcase follows the save, and removes this object.
void Menu::DequeueMenu() {
  if (Showcase) GameLogic::Showcase().DequeueMenu(Showcase->ShowcaseIndex, _showcaseSeat);
}

// ---- selling

BigNumber Menu::AutoSellPrice() const {
  // During a boost, automatic sales bring the full price.
  if (GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Boost)) return Price;
  // A penalty value of 50 turns a price of 200 into 100. Dividing by 100.0 keeps the fraction, as
  // 50 / 100 in integers would be 0.
  return Price * (DataContainer::Instance()->Config.ShowcaseAutoSellPenalty / 100.0);
}

void Menu::SellMenu(bool isAutoSell) {
  // Sets the flag and tests its old value in one step, so a second call cannot pay again.
  if (std::exchange(_isSelling, true)) return;
  Saved::CurrentCafe()->AddCoin(isAutoSell ? AutoSellPrice() : Price);
  if (!isAutoSell) PlayTapHaptic();
  // A menu in the pickup case is already leaving on its own timer, and one without an animator has
  // nothing to play, so both go at once.
  if (PickupCase || !Object().Get<Animator>())
    Despawn();
  else
    Leave("off");
}

void Menu::Leave(const std::string& animation) {
  constexpr double farewell = 1;
  if (auto animator = Object().Get<Animator>()) animator->Trigger(animation);
  // Runs with or without an animator, so the object is removed even if no animation plays.
  After(Seconds(farewell), [this] { Despawn(); });
}

// ---- what it stands on

void Menu::HideAllTrays() {
  // The price tag is a child of the tray object too, so this hides it as well.
  for (auto& tray : Object().Find("MenuTray")->Children()) tray->SetActive(false);
}

void Menu::ShowTray(int trayIndex) {
  // An index without a child changes nothing. Other trays stay as they are, so call HideAllTrays
  // first to show just one.
  if (auto tray = Object().Find("MenuTray")->Child(trayIndex)) tray->SetActive(true);
}

void Menu::HidePriceTag() { Object().Find("MenuTray/PriceTag")->SetActive(false); }

void Menu::SetPriceTagText(const BigNumber& price) {
  auto tag = Object().Find("MenuTray/PriceTag/Price");
  if (!tag) {
    Log::Error("[Menu] {} has no price tag", Object().Name);
    return;
  }
  tag->Get<Label>()->Text = fmt::format("<size=50%><sprite=\"Coin\" index=0></size>{}", price);
}
