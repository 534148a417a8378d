/*
 * Shows the state of the current season's dice game and guards the ways out of the window. Each
 * Refresh method reads one area from SeasonalEventLogic and writes it into properties, so the
 * window keeps no record of its own. Signals from DiceGameManager, regaining focus and a timer
 * each second decide which areas are read again. Starting a game, opening another window and
 * leaving all pass through IsBusy, so they cannot overlap with a running game or a departure.
 */
#include "game/ui/windows/seasons/dice_game_event_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/seasons/dice_game_manager.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/share.h"
#include "game/foundation/utilities.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/seasonal_event_model.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/UI.h"
#include "texts/Utilities.h"

FIELDS(SeasonalEventPackageContext, IsButtonActive, IsGlowParticleActive, ProductIcon, ProductName, PressButton)
FIELDS(DiceGameEventWindowContext, EventName, EventRemainTime, ResourceItemCells, SeasonalEventPackages,
       IsInfoPanelActive, IsShownTutorial, IsPlayingGame, SeasonalTicketCount, StoredItems, DiceThrowCount,
       IngredientSelectableDiceThrowCount, DiceThrowRatio, Level, NextGoalRewardItem, NextGoalRewardCountText,
       HasNextGoal, IsPaidPassPurchased, HasMissionNotification, HasRewardNotification, HasRewardBackgroundColor,
       PlayGame, OpenGrantIngredientWindow, OpenPassWindow, PressMissionButton, PressInfoButton, CloseInfoPanel,
       PressTutorialEndButton, PressEscapeButton)

namespace {

// The key does not depend on the season, so a tutorial finished in one season counts as seen in
// the next.
constexpr auto TutorialPreference = "SHOWN_SEASONAL_EVENT1_TUTORIAL";

SeasonalEventLogic& Seasons() { return GameLogic::SeasonalEvent(); }
// Asked anew on each use, so the refreshes follow the season that the player has entered.
int Season() { return Seasons().CurrentEnteredSeasonIndex; }

// Wraps the change of scene in a task of this window, so that StartRoutine can run it and
// `_leaving` can keep track of it.
Task<> GoToCafe() { co_await SceneControl::ChangeToCafeScene(SceneControl::CurrentCafeIndex()); }

}  // namespace

// Whether the product is on offer is read once, here. A cell does not update itself;
// RefreshPackages replaces it. An index missing from ShopDict makes `at` throw.
SeasonalEventPackageContext::SeasonalEventPackageContext(int shopIndex)
    : IsButtonActive(GameLogic::Shop().IsOffered(shopIndex)),
      IsGlowParticleActive(DataContainer::Instance()->ShopDict.at(shopIndex).BuyLimit != 0),
      ProductIcon(ObjectFactory::GetSeasonalPackageIcon(shopIndex)),
      ProductName(ShopProductNameOf(shopIndex)),
      _shopIndex(shopIndex) {}

void SeasonalEventPackageContext::PressButton() { ShopDetailWindowContext::Open(_shopIndex); }

// ---- the window

void DiceGameEventWindowContext::Initialize() {
  IngredientSelectableDiceThrowCount.Set(DataContainer::Instance()->Config.SeasonalIngredientSelectableCount);
  IsShownTutorial.Set(Preferences::GetInt(TutorialPreference) > 0);
  ResourceItemCells.Add(
      Make<ResourceItemTypeCellContext>(WindowName::DiceGameEvent, ItemType::SeasonalTicket, Season()));
  // Covers a change of the seasons while the window is open; OnFocus covers the return from
  // another window, such as the shop.
  Listen(Seasons().OnSeasonsChanged, &DiceGameEventWindowContext::RefreshPackages);
}

void DiceGameEventWindowContext::Dispose() {
  DisposeAll(ResourceItemCells);
  DisposeAll(StoredItems);
  DisposeAll(SeasonalEventPackages);
  WindowContext::Dispose();
}

void DiceGameEventWindowContext::OnShowing() {
  auto game = DiceGameManager::Instance();
  Listen(game->OnGameStart, &DiceGameEventWindowContext::OnGameStart);
  Listen(game->OnGameEnd, &DiceGameEventWindowContext::OnGameEnd);
  Listen(game->OnStoredItemChanged, &DiceGameEventWindowContext::RefreshStoredItems);
  EventName.Set(SeasonNameOf(Season()));
  RefreshStoredItems();
  // The remaining time has no signal to listen to, so it is read again each second until OnHiding
  // stops the routine.
  EverySecond([this] { RefreshRemainTime(); });
}

void DiceGameEventWindowContext::OnHiding() { StopRoutines(); }

// The windows opened from here can spend throws, grant rewards or sell packages. Coming back to
// the front is the moment to read those values again.
void DiceGameEventWindowContext::OnFocus() {
  RefreshDice();
  RefreshPass();
  RefreshPackages();
}

void DiceGameEventWindowContext::OnGameStart() {
  IsPlayingGame.Set(true);
  // Reads the tickets and throws again, as starting a game can change both.
  RefreshDice();
}

void DiceGameEventWindowContext::OnGameEnd() { IsPlayingGame.Set(false); }

// ---- what it shows

void DiceGameEventWindowContext::RefreshDice() {
  auto record = Seasons().GetSeasonalEventModel(Season());
  // A season without a record yet shows 0 tickets, and RefreshPass likewise shows level 0.
  SeasonalTicketCount.Set(record ? record->SeasonalTicket : 0);
  DiceThrowCount.Set(Seasons().GetDiceThrowCount(Season()));
  // Computed from the two properties, so DiceThrowCount has to be set first and
  // IngredientSelectableDiceThrowCount must already come from Initialize.
  DiceThrowRatio.Set(ShareOf(DiceThrowCount.Get(), IngredientSelectableDiceThrowCount.Get()));
}

void DiceGameEventWindowContext::RefreshPass() {
  auto record = Seasons().GetSeasonalEventModel(Season());
  auto goal = Seasons().GetNextHighlightedPassRewardData(Season());
  auto reward = Seasons().GetNextHighlightedPassReward(Season());
  Level.Set(record ? record->PassLevel : 0);
  HasNextGoal.Set(reward.has_value());
  NextGoalRewardItem.Set(reward ? Make<ItemCellContext>(*reward) : nullptr);
  // Counts levels from the current one, so Level is set before this: at level 4 with the next
  // highlight at level 10 the text says 6. Without a goal it stays empty.
  NextGoalRewardCountText.Set(
      goal ? WithValue(ScriptLocalization::UI_SeasonEvent::UntilNextReward(), goal->Level - Level.Get()) : "");
  IsPaidPassPurchased.Set(Seasons().IsSeasonalEventPaidPassPurchased(Season()));
  HasMissionNotification.Set(Seasons().IsSeasonalMissionGrantableAny(Season()));
  HasRewardNotification.Set(Seasons().HasGrantableReward(Season()) || Seasons().IsLimitedRewardGrantableAny(Season()));
  // Follows the flag set just above, so swapping the two lines would colour the button by the
  // previous state.
  HasRewardBackgroundColor.Set(Utilities::ColorFromHex(HasRewardNotification.Get() ? "#06A15A" : "#9F9F9F"));
}

// Rebuilds the list from scratch. Products that are not on offer are still listed, with their
// button inactive, since the filter looks at category and season alone.
void DiceGameEventWindowContext::RefreshPackages() {
  DisposeAll(SeasonalEventPackages);
  for (auto& [index, product] : DataContainer::Instance()->ShopDict)
    if (product.HiddenCategory == "SeasonalEvent" && product.Group == Season())
      SeasonalEventPackages.Add(Make<SeasonalEventPackageContext>(index));
}

// Seasonal products, the type that ingredients have, are left out, so this list holds just the
// other presents.
void DiceGameEventWindowContext::RefreshStoredItems() {
  DisposeAll(StoredItems);
  for (auto& item : Seasons().GetStoredItems(Season()))
    if (item.ItemType != ItemType::SeasonalProduct) StoredItems.Add(Make<ItemCellContext>(item));
}

void DiceGameEventWindowContext::RefreshRemainTime() {
  EventRemainTime.Set(fmt::format("<sprite=\"Clock\" index=0 color=#FFFFFF> {} {}",
                                  TwoUnitsOf(Seasons().GetRemainSeasonTime(Season())),
                                  ScriptLocalization::Utilities::Remain()));
}

// ---- commands

bool DiceGameEventWindowContext::IsBusy() const { return IsPlayingGame.Get() || _leaving; }

void DiceGameEventWindowContext::Open(WindowName window) const {
  if (!IsBusy()) UINavigation::Push(window);
}

void DiceGameEventWindowContext::PlayGame() {
  if (!IsBusy()) DiceGameManager::Instance()->PlayGame();
}

// Saved at once, so the tutorial does not return if the app closes soon after.
void DiceGameEventWindowContext::PressTutorialEndButton() {
  IsShownTutorial.Set(true);
  Preferences::SetInt(TutorialPreference, 1);
  Preferences::Save();
}

void DiceGameEventWindowContext::PressEscapeButton() {
  // IsSceneMoving also catches a change of scene that was started elsewhere, which `_leaving`
  // knows nothing about.
  if (!IsBusy() && !SceneControl::IsSceneMoving()) _leaving = StartRoutine(GoToCafe());
}

// Back closes one layer at a time: the first press shuts the info panel, the next one leaves. With
// a game running, the panel can still be closed, but PressEscapeButton refuses to leave.
void DiceGameEventWindowContext::OnBackRequested() {
  if (IsInfoPanelActive.Get())
    CloseInfoPanel();
  else
    PressEscapeButton();
}
