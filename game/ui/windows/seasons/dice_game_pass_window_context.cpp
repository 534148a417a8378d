/*
 * Fills the pass window of the season the player has entered. Each focus runs Refresh, which
 * renews the reward pairs first, then the drink rows, the progress ratio and the goal, since the
 * last two are worked out from the pairs. Scrolling calls OnScrollRectPositionChanged to pick the
 * goal again, and claiming everything ends in another Refresh.
 */
#include "game/ui/windows/seasons/dice_game_pass_window_context.h"

#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/rows_under.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/share.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/UI.h"

FIELDS(DiceGamePassWindowContext, LimitedRewardCells, PassProductText, PressBuyPassPackage, PressCancelButton)

namespace {

SeasonalEventLogic& Seasons() { return GameLogic::SeasonalEvent(); }
int Season() { return Seasons().CurrentEnteredSeasonIndex; }

}  // namespace

void DiceGamePassWindowContext::Dispose() {
  DisposeAll(LimitedRewardCells);
  PassTrackContext::Dispose();
}

int DiceGamePassWindowContext::ShopSeasonPackageIndex() { return ProductId::GetSeasonalPackageShopIndex(Season()); }

std::vector<PairedRewardItemModel*> DiceGamePassWindowContext::Pairs() const {
  return Seasons().GetPairedRewards(Season());
}

void DiceGamePassWindowContext::Refresh() {
  RefreshPairs();
  // The rows are made once and reused until Dispose. They are refreshed before the sort because it
  // compares their ButtonType.
  if (LimitedRewardCells.Count() == 0) MakeLimitedRewardContexts();
  for (auto& row : LimitedRewardCells) row->Refresh();
  Sort(LimitedRewardCells, [](auto& one, auto& other) { return one->ButtonType.Get() < other->ButtonType.Get(); });
  IsPaidUser.Set(Seasons().IsSeasonalEventPaidPassPurchased(Season()));
  RefreshOverallExpRatio();
  PassProductText.Set(WithValue(ScriptLocalization::UI_Logo_AcquisitionType::PurchasePassBonus(),
                                ShopProductNameOf(ShopSeasonPackageIndex())));
  // Run by hand because the goal depends on the pairs as well as on the scroll position.
  OnScrollRectPositionChanged(LayoutContentNormalizedPosition.Get());
}

void DiceGamePassWindowContext::MakeLimitedRewardContexts() {
  for (auto& [index, recipe] : RowsUnder(DataContainer::Instance()->SeasonalRecipeDict, Season()))
    LimitedRewardCells.Add(Make<SeasonalLimitedRewardMissionCellContext>(Season(), recipe));
}

// Up to the middle of the current level.
void DiceGamePassWindowContext::RefreshOverallExpRatio() {
  // At level 3 with 10 pairs this is ShareOf(2.5, 10), a quarter of the track.
  PassOverallExpRatio.Set(ShareOf(Seasons().GetPassLevel(Season()) - 0.5, PairedRewardItemContexts.Count()));
}

int DiceGamePassWindowContext::CalculateRewardableCellIndex() {
  // Zero-based, so level 5 gives 3, the cell just before the current level's own. Levels 0 to 2
  // all give 0.
  return std::max(Seasons().GetPassLevel(Season()) - 2, 0);
}

void DiceGamePassWindowContext::OnScrollRectPositionChanged(vec2 position) {
  constexpr float end = 0.998f;
  constexpr int inSight = 4;  // levels
  IsLayoutContentNormalizedXPositionInRange.Set(position.x < end);
  // At the right end the goal keeps its last value, as it does when no row below matches.
  if (position.x >= end) return;
  int levels = PairedRewardItemContexts.Count();
  for (auto& [level, row] : RowsUnder(DataContainer::Instance()->SeasonalPassRewardDict, Season())) {
    // With 30 levels, level 10 counts as ahead while x is below ShareOf(6.5, 26), a quarter. The
    // check against levels also keeps the index level - 1 inside the collection. The first match
    // wins, so the rows have to come in rising order of level.
    bool isAhead = level <= levels && position.x < ShareOf(level - inSight + 0.5, levels - inSight);
    if (!row.IsHighlightedLevel || !isAhead) continue;
    GoalRewardItemContext.Set(PairedRewardItemContexts[level - 1]);
    return;
  }
}

GrantResult DiceGamePassWindowContext::GrantAllRewards() {
  auto result = Seasons().GrantAllRewards(Season());
  Refresh();
  return result;
}

void DiceGamePassWindowContext::PressBuyPassPackage() { ShopDetailWindowContext::Open(ShopSeasonPackageIndex()); }

void DiceGamePassWindowContext::PressCancelButton() { UINavigation::Pop(); }
