/*
 * Keeps the objects on the seats in step with the menus in the save, and sells from the first
 * seat. A change in the save arrives as an event, upon which objects are removed or added; Menus
 * records which seats are filled on screen. A sale takes its menu out of that map before it
 * changes the save, so that the object can finish its farewell undisturbed. The main showcase also
 * maintains shelves, synergy trays and an entry in the overlay of the in-game window.
 */
#include "game/cafe/showcase/showcase.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/showcase/menu.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(Showcase, FocusCameraDistance, FocusCameraHeightPivot)

namespace {
constexpr float SparkleSize = 5;

// Null while the game shuts down.
std::shared_ptr<InGameWindowContext> Overlay() {
  return WindowContextContainer::HasInstance() ? ContextOf<InGameWindowContext>() : nullptr;
}

// One for each row of seats.
int ShelvesOf(int showcaseIndex) {
  constexpr int inRow = ShowcaseLogic::SeatsInRow;
  // Rounds up, so a row that is partly usable gets its shelf: with 4 seats in a row, a capacity of
  // 9 would give (9 + 3) / 4 = 3.
  return (GameLogic::Showcase().GetShowcaseCapacity(showcaseIndex) + inRow - 1) / inRow;
}

void CountSale(Showcase::SellType sellType) {
  Tell(Deed::SellFromShowcase);
  // The statistic counts taps alone, whereas both deeds count sales of any type.
  if (sellType == Showcase::SellType::Click) Saved::User()->AddStatistic(StatId::ShowcaseSales, 1);
  Tell(Deed::SellProduct);
}
}  // namespace

SceneObject& ObjectFactory::CreateMenuTray(SceneObject& showcase, vec3 position, float width) {
  auto& tray = *CreateGamePrefab("MenuTray", showcase.Find("Content/Trays"));
  tray.SetPosition(position);
  tray.LocalRotation = FromDegrees({0, -180, 0});
  // Stretches the first child and not the whole tray, so the label on the second child keeps its
  // proportions.
  tray.Child(0)->LocalScale = {width, 1, 1};
  return tray;
}

Showcase* Showcase::Get(int showcaseIndex) {
  auto showcases = Scenes::FindAll<Showcase>();
  auto found = std::ranges::find(showcases, showcaseIndex, &Showcase::ShowcaseIndex);
  return found == showcases.end() ? nullptr : *found;
}

Showcase* Showcase::GetHandDripShowcase() { return Get(BarShowcaseOf(SceneControl::CurrentCafeIndex())); }

// The remainder removes the cafe from the index. If MainShowcaseOf(1) were 100 and
// BarShowcaseOf(0) were 1, index 101 would leave 1 and so belong to a bar.
bool Showcase::IsMain() const { return ShowcaseIndex % MainShowcaseOf(1) == MainShowcaseOf(0); }
bool Showcase::IsHandDrip() const { return ShowcaseIndex % MainShowcaseOf(1) == BarShowcaseOf(0); }

// The object's name must begin with a number, or std::stoi throws.
void Showcase::Created() { ShowcaseIndex = std::stoi(Object().Name); }

void Showcase::Enabled() {
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &Showcase::OnAssetChanged);
  // Any other showcase just follows the save; focus, skills and the overlay are for the main one.
  if (!IsMain()) return;
  ShopCounter::Enabled();
  // The trays print the synergy's value, which this skill can change.
  Listen(SkillManager::Instance()->OnSkillChanged, [this](SkillCasterType caster) {
    if (caster == SkillCasterType::ShowcaseSynergy) SetMenuTray();
  });
  AddShowcaseContext();
}

void Showcase::Started() {
  InitializeMenus();
  RefreshMesh();
  SetMenuTray();
}

void Showcase::Disabled() {
  ShopCounter::Disabled();
  // Asks for the instance only if there still is one, since disabling also happens while the game
  // shuts down.
  if (SaveDataModelChangeTracker::HasInstance()) StopListening(SaveDataModelChangeTracker::Instance()->OnChanged);
  if (SkillManager::HasInstance()) StopListening(SkillManager::Instance()->OnSkillChanged);
  if (auto overlay = Overlay()) overlay->RemoveShowcaseContext(*this);
}

// ---- following the save

void Showcase::OnAssetChanged(ChangeEventType type, const std::any& details) {
  if (type == ChangeEventType::ShowcaseLevel) {
    RefreshMesh();
    GameLogic::Showcase().CalculateSynergy();
  }
  // The pointer form of any_cast gives null for details of another type instead of throwing, and
  // the next line handles that.
  auto change = type == ChangeEventType::Menu ? std::any_cast<MenuEventArgs>(&details) : nullptr;
  if (!change || change->ShowcaseId != ShowcaseIndex) return;
  if (change->IsClear) {
    DequeueAllMenu();
    return;
  }
  // Empties the seat first, because InitializeMenus skips filled seats and would keep the old
  // object after a swap. If the save has nothing there now, the seat simply stays empty, so the
  // same two steps serve adding, removing and replacing.
  SetEmptyMenuSeat(change->SeatId);
  InitializeMenus();
  GameLogic::Showcase().CalculateSynergy();
}

// Adds the menus that it does not show yet.
void Showcase::InitializeMenus() {
  for (auto& saved : GameLogic::Showcase().GetRegisteredMenus(ShowcaseIndex)) {
    // The test for a place also protects CreateMenuObject, which dereferences it.
    if (Menus.contains(saved.SeatIndex) || !PlaceOf(saved.SeatIndex)) continue;
    auto& menu = ObjectFactory::CreateMenuObject(saved, *this, saved.SeatIndex);
    menu.HideAllTrays();
    Menus[saved.SeatIndex] = menu;
  }
}

SceneObject* Showcase::PlaceOf(int seatIndex) const { return Object().Find("Content/Places")->Child(seatIndex); }

int Showcase::HaveEmptySeat() const {
  // Ends at the first index without a place, so the number of seats comes from the scene and not
  // from the capacity.
  for (int seat = 0; PlaceOf(seat); seat++)
    if (!Menus.contains(seat)) return seat;
  return -1;
}

void Showcase::SetEmptyMenuSeat(int seatIndex) {
  // An empty seat gives an empty node, and the menu may already be gone, hence both checks. A menu
  // being sold is no longer in the map and is left alone.
  if (auto seat = Menus.extract(seatIndex); seat && seat.mapped()) seat.mapped()->Despawn();
}

// Each removal erases a map entry, so the loop takes the first one anew instead of keeping an
// iterator.
void Showcase::DequeueAllMenu() {
  while (!Menus.empty()) SetEmptyMenuSeat(Menus.begin()->first);
}

// ---- how it looks

void Showcase::OnBuild() {
  if (auto animator = Object().Get<Animator>()) animator->Trigger("Tower_On");
  if (IsMain()) ObjectFactory::CreateEffect("LevelUp_Showcases", &Object(), Object().Position(), SparkleSize);
}

void Showcase::OnLevelUp() {
  ObjectFactory::CreateEffect("LevelUp_Showcases", &Object(), Object().Position(), SparkleSize);
  RefreshMesh();
}

void Showcase::ShowShowcase() { Object().Find("Counter")->SetActive(true); }

void Showcase::RefreshMesh() {
  if (!IsMain()) return;
  int shelves = ShelvesOf(ShowcaseIndex);
  // Goes through the shelves that exist in the scene: with three of them and a need for two,
  // Shelf1 and Shelf2 are on and Shelf3 is off.
  for (int row = 0; auto shelf = Object().Find(fmt::format("Counter/Shelf{}", row + 1)); row++)
    shelf->SetActive(row < shelves);
  // The overlay entry sits at the height of the top shelf, so it has to follow a change in their
  // number.
  AddShowcaseContext();
}

void Showcase::AddShowcaseContext() {
  auto overlay = Overlay();
  if (!overlay) return;
  // Removed first, so that calling this again replaces the entry instead of adding a second.
  overlay->RemoveShowcaseContext(*this);
  constexpr float shelf = 200;  // in units of the canvas
  // Counts from the lowest shelf: one shelf gives an offset of 0, three give 200 * 2 = 400.
  auto highest = static_cast<float>(ShelvesOf(ShowcaseIndex) - 1);
  overlay->AddShowcaseContext(*this, !IsFocused, {0, shelf * highest, 0});
}

void Showcase::SetMenuTray() {
  auto trays = Object().Find("Content/Trays");
  if (!trays || ShowcaseIndex != MainShowcaseOf(SceneControl::CurrentCafeIndex())) return;
  while (auto old = trays->Child(0)) old->Destroy();
  auto& logic = GameLogic::Showcase();
  auto seats = Object().Find("Content/Seats");
  for (auto& group : logic.GetShowcaseSeatIndexesGroupBySynergy(ShowcaseIndex)) {
    auto first = seats->Child(group.front()), last = seats->Child(group.back());
    if (!first || !last) continue;
    // Both ends count, so seats 2 to 4 give a width of 3, and the tray is centred between those
    // two seats. This relies on a group being an unbroken run of seats.
    auto width = static_cast<float>(group.back() - group.front() + 1);
    auto& tray = ObjectFactory::CreateMenuTray(Object(), (first->Position() + last->Position()) / 2.f, width);
    // The first seat speaks for the whole group, and it must hold a registered menu because the
    // result is dereferenced.
    int synergy = logic.GetRegisteredMenus(ShowcaseIndex).Find(group.front())->SynergyIndex;
    tray.Child(1)->Get<Label>()->Text =
        fmt::format("<sprite=\"{}\" index=0> +{}%", logic.GetShowcaseSynergyTypeText(synergy),
                    logic.GetShowcaseSynergyValue(synergy));
  }
}

// ---- focus

void Showcase::ShowInFocusMode() {
  ShopCounter::ShowInFocusMode();
  ContextOf<FocusModeWindowContext>()->ToggleCamera(false);
}

void Showcase::OnFocused() {
  UINavigation::Push(WindowName::Showcase, {.KeepsBeforeInteractable = true});
  SetFocusedLook(true);
}

// In focus, taps reach the menus inside.
void Showcase::SetFocusedLook(bool isFocused) {
  // Switched back on when the focus ends, so that the showcase as a whole can be tapped again.
  if (auto target = Object().Find("Touch")) target->SetActive(!isFocused);
  if (auto overlay = Overlay()) overlay->SetRedDot(*this, !isFocused);
}

// ---- selling

void Showcase::SellMenu(SellType sellType) {
  // Callers cannot ask for CatPickUp. That type arises just below, from an automatic sale at the
  // bar, which thereby pays the full price.
  if (sellType == SellType::CatPickUp || !Menus.contains(0)) return;
  if (sellType == SellType::Auto && IsHandDrip()) sellType = SellType::CatPickUp;
  // Taken out of the map before the save changes. Otherwise the change event would find the menu
  // on its seat and despawn it in the middle of its farewell.
  Ref menu = Menus.extract(0).mapped();  // it removes itself
  GameLogic::Showcase().DequeueMenu(ShowcaseIndex);
  // Comes before the sale, which may despawn the menu at once, while the effects still need its
  // position and prices.
  ShowSale(*menu, sellType);
  menu->SellMenu(sellType == SellType::Auto);
  CountSale(sellType);
}

void Showcase::ShowSale(const Menu& menu, SellType sellType) const {
  auto from = CameraManager::Instance()->ScreenPointOf(menu.Object().Position());
  // False just for a tapped sale at the bar.
  bool isOnlyAtHome = sellType != SellType::Click || !IsHandDrip();
  Item coins(ItemType::Coin, menu.Price);
  CollectEffect::ExecuteEffect(coins, from, isOnlyAtHome);
  // These sales pay the full price, so one amount is enough. The boost test matches the one in
  // AutoSellPrice, which keeps the text equal to the coins paid.
  if (sellType != SellType::Auto || GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Boost)) {
    CollectEffect::ExecuteTextEffect(coins, from, isOnlyAtHome);
    return;
  }
  auto penalty = static_cast<float>(DataContainer::Instance()->Config.ShowcaseAutoSellPenalty);
  CollectEffect::ExecuteTextEffect(coins, Item(ItemType::Coin, menu.AutoSellPrice()), -penalty, from, isOnlyAtHome);
}
