/*
 * Feeds the reward track of the current cafe's pass: the paired rewards, the overall progress bar,
 * the scroll position and the offer of the paid pass. No cafe index is stored; each method asks
 * for the current one, so a change of scene needs only new reward items. Granting refreshes the
 * whole pass window, while buying leads to the shop.
 */
#include "game/ui/windows/pass/pass_reward_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/share.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/pass/cafe_pass_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/UI.h"

FIELDS(PassRewardContext, IsPassRewardGrantable, PassPaidPrice, PassPaidCoreRewardDescription, PurchasePass)

using SceneControl::CurrentCafeIndex;

void PassRewardContext::Initialize() {
  PassTrackContext::Initialize();
  Listen(SceneControl::OnCafeSceneChanged, [this] { MakeRewardItemContexts(); });
}

int PassRewardContext::ProductPassPackageIndex() { return ProductId::GetCafePassPackageShopIndex(CurrentCafeIndex()); }

std::vector<PairedRewardItemModel*> PassRewardContext::Pairs() const {
  return GameLogic::Pass().GetPairedRewards(CurrentCafeIndex());
}

void PassRewardContext::Refresh() {
  RefreshPairs();
  IsPaidUser.Set(GameLogic::Pass().IsPaidCafePassPurchased(CurrentCafeIndex()));
  if (auto bonus = DataContainer::Instance()->ShopCoreRewardDict.Find(CoreRewardId::DutchFactor))
    PassPaidCoreRewardDescription.Set(
        WithValue(ScriptLocalization::UI_Pass_CafePass_PassReward::Desc0(), fmt::format("{}", bonus->Param)));
  // The last row is the goal; an empty track gives null instead of reading index -1.
  int levels = PairedRewardItemContexts.Count();
  GoalRewardItemContext.Set(levels > 0 ? PairedRewardItemContexts[levels - 1] : nullptr);
  RefreshOverallExpRatio();
  auto price = GameLogic::Shop().GetLocalizedPrice(ProductPassPackageIndex());
  // With no price text, the one set earlier stays.
  if (!price.empty()) PassPaidPrice.Set(price);
}

// The bar begins above the first row.
void PassRewardContext::RefreshOverallExpRatio() {
  int levels = PairedRewardItemContexts.Count(), level = GameLogic::Pass().GetCafePassLevel(CurrentCafeIndex());
  float toNext = GameLogic::Pass().GetCafePassExpRatio(CurrentCafeIndex()), toFirst = ShareOf(1.5, levels + 1);
  PassOverallExpRatio.Set(level == 0 ? toNext * toFirst : toFirst + ShareOf(toNext + level - 1, levels));
}

// Turns a level, counted from 1, into a row, counted from 0: level 5 gives row 4. Levels 0 and 1
// both give row 0.
int PassRewardContext::CalculateRewardableCellIndex() {
  return std::max(GameLogic::Pass().GetCafePassLevel(CurrentCafeIndex()) - 1, 0);
}

// Scrolls up from the end, so that the player sees what is still to come.
void PassRewardContext::RefreshScrollPosition() {
  int row = CalculateRewardableCellIndex();
  // A vertical position of 1 is the top and 0 the end. Row 0 starts at the top, later rows start
  // at the end, and the trigger then receives the row to go to.
  LayoutContentNormalizedPosition.Set({0, row < 1 ? 1 : 0});
  RefreshScrollPositionTrigger.Raise(row);
}

// Looks at the vertical position only: the flag is true until the list is within 0.002 of its end.
void PassRewardContext::OnScrollRectPositionChanged(vec2 position) {
  constexpr float end = 0.002f;
  IsLayoutContentNormalizedXPositionInRange.Set(position.y > end);
}

GrantResult PassRewardContext::GrantAllRewards() {
  auto result = GameLogic::Pass().GrantAllRewards(CurrentCafeIndex());
  // Comes after granting, so that the window reads the new state.
  ContextOf<CafePassWindowContext>()->Refresh();
  return result;
}

void PassRewardContext::PurchasePass() {
  // Closes the top window before the shop detail opens, so the two do not stack.
  UINavigation::Pop();
  ShopDetailWindowContext::Open(ProductPassPackageIndex());
}
