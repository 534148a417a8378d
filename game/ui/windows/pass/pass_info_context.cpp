/*
 * Shows the level and experience of the current cafe's pass and sells missing experience for gems.
 * The display is read from the pass logic on each Refresh, while a purchase runs as a routine that
 * asks for confirmation, checks again and then books the items.
 */
#include "game/ui/windows/pass/pass_info_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/context_control.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/pass/cafe_pass_window_context.h"
#include "texts/Item.h"
#include "texts/UI.h"

FIELDS(PassInfoContext, PassName, PassLevel, PassExp, PassExpRatio, PassExpSprite, PassPurchaseExpIsActive,
       PressAddExpButton)

namespace {

// Null when the current cafe has no pass, so callers check it or go through CanBuyExp first.
PassModel* CurrentPass() { return Saved::Passes()->CafePassModelDict.Find(SceneControl::CurrentCafeIndex()); }

bool CanBuyExp() {
  auto pass = CurrentPass();
  // Buying ends when the pass is cleared or the purchase count reaches its limit: with a limit of
  // 3, the third purchase is the last.
  return pass && !GameLogic::Pass().IsCafePassCleared(pass->Index) &&
         pass->PurchaseExpCount < DataContainer::Instance()->Config.CafePassPurchaseExpMaxCount;
}

}  // namespace

void PassInfoContext::Initialize() {
  Refresh();
  Listen(SceneControl::OnCafeSceneChanged, &PassInfoContext::Refresh);
}

void PassInfoContext::Refresh() {
  auto pass = CurrentPass();
  if (!pass) return;
  PassName.Set(CafeNameOf(pass->Index));
  PassLevel.Set(std::to_string(GameLogic::Pass().GetCafePassLevel(pass->Index)));
  PassExpSprite.Set(ObjectFactory::GetItemTypeSprite(ItemType::CafePassExp, pass->Index));
  PassPurchaseExpIsActive.Set(CanBuyExp());

  auto exp = GameLogic::Pass().GetExpOfLevel(pass->Index);
  // Without a range for the level, the total experience is shown alone; otherwise it reads like
  // "30/100".
  PassExp.Set(exp ? fmt::format("{}/{}", exp->first, exp->second) : std::to_string(pass->Exp));
  PassExpRatio.Set(GameLogic::Pass().GetCafePassExpRatio(pass->Index));
}

void PassInfoContext::PressAddExpButton() {
  // The routine handle keeps a second press from opening another popup while a purchase is in
  // progress.
  if (!_purchase && CanBuyExp()) _purchase = StartRoutine(BuyExp());
}

Task<> PassInfoContext::BuyExp() {
  auto& config = DataContainer::Instance()->Config;
  // Never sells more than the pass can take: with packs of 100 and 40 missing, 40 are offered and
  // the price is worked out for 40.
  int cafe = CurrentPass()->Index, exp = std::min(config.CafePassPurchaseExp, GameLogic::Pass().GetMissingExp(cafe));
  Item reward(ItemType::CafePassExp, exp, cafe), cost(ItemType::Gem, PassLogic::GemsForExp(exp));
  bool isConfirmed = co_await ContextControl::OpenConfirmPopup(
      {.Title = reward.GetItemName(),
       .Text = fmt::format("{}\n{}\n({}/{})", reward.ToLongString(), ScriptLocalization::UI_ConfirmPurchase::Title(),
                           CurrentPass()->PurchaseExpCount, config.CafePassPurchaseExpMaxCount),
       .Confirm = cost.ToWithIconString(true),
       .Cancel = ScriptLocalization::UI::Cancel()});
  // The state may have changed while the popup was open. If 40 were offered but only 25 are still
  // missing, the purchase is dropped instead of charging for the surplus.
  if (!isConfirmed || !CanBuyExp() || GameLogic::Pass().GetMissingExp(cafe) < exp) co_return;
  // Checked before anything is booked, so a lack of gems leaves the count and the items as they
  // were.
  if (!ContextControl::CheckEnough(cost)) co_return;
  CurrentPass()->AddPurchaseExpCount(1);
  Item::AddItem(reward, ItemChangeReason::CafePass);
  Item::SubtractItem(cost, ItemChangeReason::CafePass);
  CollectEffect::ExecuteEffect(reward);
  // Refreshes the whole window, since the new experience can also make rewards on the track
  // claimable.
  ContextOf<CafePassWindowContext>()->Refresh();
}
