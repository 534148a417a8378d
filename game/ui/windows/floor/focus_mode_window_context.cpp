/*
 * Drives the window for an object in focus and the panel with a tower's income and next level.
 * Focusing a tower goes through SetTower, which resets the window for the new object, switches on
 * the buttons that fit and fills the panel. While the window is open, a clock renews the panel as
 * income or the level offer changes. Moving to a neighbour closes the window and focuses the next
 * object, while the other buttons lead on to orders, skins, photos or a new seat.
 */
#include "game/ui/windows/floor/focus_mode_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_logic.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/skin_preview.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/photographer.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/level_offer.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/level_text.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"
#include "texts/UI.h"

FIELDS(TowerFocusContext, Name, Level, BeforeLevel, AfterLevel, BeforeIncome, AfterIncome, UpgradeText, DescriptionTerm,
       DescriptionParams, IncomeSprite, DiscountRemainCountText, LevelUpCost, NotDiscountedLevelUpCost,
       IsDiscountActive, LevelUp, MoveToNextTower, MoveToBeforeTower)
FIELDS(FocusModeWindowContext, ResourceItemCells, TowerFocusContext, IsFocusTower, IsMoveTowerActive, IsMakeOrderActive,
       IsMakeOrderNotificationActive, IsCameraActive, IsCancelActive, IsSkinButtonActive, LeaveFocusMode,
       PressTowerMoveButton, PressMakeOrderButton, PressPhotoButton, PressSkinButton, ShowPhotoRewardNotification)

namespace {
bool HasPanel(const Tower& tower) {
  auto type = tower.TowerData->Type;
  return type != DataTable::TowerType::Misc && type != DataTable::TowerType::Drip;
}
}  // namespace

// ---- the panel of a tower

void TowerFocusContext::Initialize() {
  LevelUpCost.Set(Make<CostContext>(WindowName::FocusMode, true));
  NotDiscountedLevelUpCost.Set(Make<CostContext>(WindowName::FocusMode, true));
}

void TowerFocusContext::Refresh(Tower& tower) {
  _tower = &tower;
  auto ingredient = dynamic_cast<IngredientTower*>(&tower);
  auto& model = *tower.Model();
  // For an ingredient tower, target is the menu tower it supplies; it takes part in the name and
  // selects the recipe further down. Other towers use 0.
  int target = ingredient ? ingredient->TargetMenuTowerIndex() : 0, level = model.Level;
  Name.Set(Tower::GetTowerName(tower.TowerIndex(), target));
  Level.Set(LevelTextOf(level));
  BeforeLevel.Set(LevelTextOf(level));
  DescriptionParams.Clear();
  // Name and level are enough for towers without a panel. The offer fields keep their former
  // values, which stay out of use because SetTower leaves IsFocusTower false.
  if (!HasPanel(tower)) return;

  LevelOffer offer(model);
  // Remembered so that LevelUp can tell whether the offer has changed since it was drawn.
  _levels = offer.Levels;
  AfterLevel.Set(LevelTextOf(level + _levels));
  UpgradeText.Set(ScriptLocalization::UI::Upgrade() + offer.StepText());

  bool isRest = tower.TowerData->Type == DataTable::TowerType::Rest;
  if (isRest) {
    DescriptionParams.Set(LocalizeParams::Value, Tower::GetTowerName(tower.TowerIndex(), 0));
  } else if (auto recipe = DataContainer::Instance()->RecipeDict.Find(ingredient ? target : tower.TowerIndex())) {
    DescriptionParams.Set(LocalizeParams::Value, Localization::Text("Product/" + EnumName(recipe->Category)));
  }
  auto currency = isRest ? ItemType::MouseCoin : ItemType::Coin;
  auto perSecond = [=](const BigNumber& income) {
    return fmt::format("+{} {}", Item(currency, income).ToWithIconString(), ScriptLocalization::UI::Time_PerSec());
  };
  IncomeSprite.Set(ObjectFactory::GetItemTypeSprite(currency));
  auto income = Sales::PerSecondOf(model, level);
  BeforeIncome.Set(perSecond(income));
  // This is the gain and not the new total: with 100 per second now and 130 after the upgrade, it
  // reads +30.
  AfterIncome.Set(perSecond(Sales::PerSecondOf(model, level + _levels) - income));
  DescriptionTerm.Set(isRest ? ScriptTerms::UI::Tower_Income_Exp : ScriptTerms::UI::Tower_Price_Exp);

  int tickets = Saved::Resources()->CoinDiscountTicket;
  IsDiscountActive.Set(tickets > 0);
  NotDiscountedLevelUpCost.Get()->SetCost(Item(ItemType::Coin, offer.FullPrice));
  LevelUpCost.Get()->SetCost(Item(ItemType::Coin, offer.Price));
  if (tickets > 0)
    DiscountRemainCountText.Set(fmt::format("{} : {}", ScriptLocalization::UI::RemainDiscountCount(), tickets));
}

// The offer is worked out again at the moment of the press. If the button showed 1 level and the
// offer is now 10, nothing is bought and the panel is only redrawn, so the player does not pay for
// something not yet seen. The refresh after a purchase shows the following offer.
void TowerFocusContext::LevelUp() {
  if (!_tower) return;
  if (LevelOffer(*_tower->Model()).Levels == _levels)
    _tower->BuyLevel();  // otherwise the button showed an outdated offer
  Refresh(*_tower);
}

void TowerFocusContext::MoveToTower(int step) {
  // Towers without a panel are left out, so stepping passes over them. Since the ring then lacks a
  // focused tower of that kind, MoveFocus does nothing from there.
  auto towers = Tower::GetAll<Tower>();
  std::erase_if(towers, [](auto tower) { return !HasPanel(*tower); });
  ContextOf<FocusModeWindowContext>()->MoveFocus({towers.begin(), towers.end()}, step);
}

// ---- the window

void FocusModeWindowContext::Initialize() {
  TowerFocusContext.Set(Make<::TowerFocusContext>());
  AddCounters(ResourceItemCells, WindowName::FocusMode, {ItemType::Coin});
  Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
    // Covers an unlock that happens while a menu tower is already in focus; otherwise the button
    // would appear only at the next SetTower.
    if (content == ContentType::MakeOrder && dynamic_cast<MenuTower*>(FocusTarget.Get())) IsMakeOrderActive.Set(true);
  });
}

void FocusModeWindowContext::SetTower(Tower& tower) {
  // Must come first, because it sets the focus target and switches off the buttons that the lines
  // below decide on.
  SetContext(tower);
  auto type = tower.TowerData->Type;
  IsFocusTower.Set(HasPanel(tower));
  // Only ingredient towers can move, and only while a seat of their type is free.
  IsMoveTowerActive.Set(type == DataTable::TowerType::Ingredient && TowerSpace::GetRemainTowerSeatCount(type) > 0);
  IsMakeOrderActive.Set(type == DataTable::TowerType::Menu &&
                        GameLogic::Content().IsContentUnlocked(ContentType::MakeOrder));
  IsMakeOrderNotificationActive.Set(IsMakeOrderActive.Get() &&
                                    !Saved::Stories()->HasWatchedMainStory(StoryId::MakeOrder));
  IsSkinButtonActive.Set(tower.Object().Get<SkinPreview>() && SceneControl::CurrentCafeIndex() != 0 &&
                         GameLogic::Content().IsContentUnlocked(ContentType::Interior));
  TowerFocusContext.Get()->Refresh(tower);
}

void FocusModeWindowContext::SetContext(FocusableObject& target) {
  if (FocusTarget && FocusTarget.Get() != &target) FocusTarget->Focus(false);  // this window was still closing
  // The target is replaced before ToggleCamera runs, since that asks the current target whether it
  // can be photographed.
  FocusTarget = &target;
  IsFocusTower.Set(false);
  IsMoveTowerActive.Set(false);
  IsMakeOrderActive.Set(false);
  IsSkinButtonActive.Set(false);
  ToggleCamera(true);
  IsCancelActive.Set(true);
}

void FocusModeWindowContext::ToggleCamera(bool isShown) {
  IsCameraActive.Set(isShown && GameLogic::Content().IsContentUnlocked(ContentType::Photo) &&
                     (!FocusTarget || FocusTarget->IsCameraTarget()));
}

void FocusModeWindowContext::MoveFocus(const std::vector<FocusableObject*>& ring, int step) {
  auto place = std::ranges::find(ring, FocusTarget.Get());
  // Also catches an empty ring, which would otherwise lead to a division by zero below.
  if (place == ring.end() || !UINavigation::ContainsWindow(WindowName::FocusMode)) return;
  // Adding the size keeps the sum from going negative when stepping back from the first place: in
  // a ring of 3, place 0 and step -1 give (0 - 1 + 3) % 3 = 2, the last one. This holds for steps
  // back of at most one full round.
  auto next = ring[(place - ring.begin() + step + std::ssize(ring)) % std::ssize(ring)];
  UINavigation::PopWhile(WindowName::FocusMode);
  for (auto thing : ring) thing->Focus(false);
  CameraManager::Instance()->DisableOrbitCamera();
  next->Focus(true);
}

void FocusModeWindowContext::LeaveFocusMode() {
  if (!UINavigation::ContainsWindow(WindowName::FocusMode)) return;
  // Has to be read before the windows are popped, because the current window is a different one
  // afterwards.
  bool isInvite = UINavigation::IsCurrent(WindowName::WorkerInvite);
  UINavigation::PopWhile(WindowName::FocusMode);
  if (isInvite)
    ContextOf<InGameWindowContext>()->RemoveTermBubblesContext();
  else
    StoryManager::Instance()->ResumeStory(false, true);
}

void FocusModeWindowContext::PressSkinButton() {
  // The button works as a switch: with the skin window on top, a second press closes it.
  if (UINavigation::IsCurrent(WindowName::Skin)) {
    UINavigation::Pop();
    return;
  }
  auto preview = FocusTarget ? FocusTarget->Object().Get<SkinPreview>() : nullptr;
  if (!preview) return;
  if (UINavigation::IsCurrent(WindowName::MakeOrder)) ContextOf<MakeOrderWindowContext>()->Escape();
  IsSkinButtonActive.Set(false);
  Wardrobe::Instance()->SetSkinEditMode(true);  // its tabs can dress other things, too
  preview->OpenSkinWindow();
}

// The order matters: the seat number is read while the tower is still in focus, and all windows
// are closed before the seat bar opens, or PopAll would close the bar too. The free seats are
// shown last, when the move has begun.
void FocusModeWindowContext::PressTowerMoveButton() {
  auto tower = dynamic_cast<Tower*>(FocusTarget.Get());
  if (!tower) return;
  constexpr float flight = 0.25f;
  int seat = tower->Model()->Seat;
  tower->Focus(false);  // at once, or the camera would leave the free seats when this window closes
  CameraLogic::Instance()->ResetCameraFromFocusMode(flight);
  UINavigation::PopAll();
  TowerConstructManager::Instance()->BeginMove(seat);
  UnderConstructionWindowContext::Open(ConstructStatus::Move);
  TowerConstructManager::Instance()->ShowSeats();
}

void FocusModeWindowContext::PressMakeOrderButton() {
  auto tower = dynamic_cast<MenuTower*>(FocusTarget.Get());
  if (!tower) return;
  // The order window gets its tower before it is pushed, so it does not open with the previous
  // one.
  ContextOf<MakeOrderWindowContext>()->SetContext(*tower);
  UINavigation::Push(WindowName::MakeOrder, {.KeepsBeforeInteractable = true});
  IsMakeOrderActive.Set(false);
  IsMakeOrderNotificationActive.Set(false);
  StoryManager::Instance()->PlayHint(StoryId::MakeOrder);
}

// Testing IsFocusTower as well as the type rules out towers without a panel, such as the bar.
Tower* FocusModeWindowContext::TowerWithPanel() const {
  return IsFocusTower.Get() ? dynamic_cast<Tower*>(FocusTarget.Get()) : nullptr;
}

void FocusModeWindowContext::OnShowing() {
  // Sums up the panel in two values, the income and the number of levels on offer. Without a panel
  // the pair stays the same, so there is no change to react to.
  auto look = [this] {
    auto tower = TowerWithPanel();
    return tower ? std::pair(Sales::PerSecondOf(*tower->Model(), tower->Model()->Level),
                             LevelOffer(*tower->Model()).Levels)
                 : std::pair(BigNumber(), 0);
  };
  _clock = RenewByClock(*this, look, [this] {
    if (auto tower = TowerWithPanel()) TowerFocusContext.Get()->Refresh(*tower);
  });
}

void FocusModeWindowContext::OnFocus() {
  // Looked up at each return of the focus, as the badge may have changed while another window was
  // on top.
  ShowPhotoRewardNotification.Set(NotificationContainerContext::IsActive(BadgeType::Photo));
}

void FocusModeWindowContext::PressPhotoButton() {
  // Without a target the photo window still opens, but no photo target is chosen here.
  if (FocusTarget) {
    Photographer::Instance()->SetPhotoTarget(FocusTarget.Get());
    FocusTarget->ClearFocusModeDequeuedEvent();  // it stays in focus when this window closes
  }
  PhotoWindowContext::Open(PhotoEntryPoint::Tower);
}
