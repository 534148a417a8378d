/*
 * Checks once a second whether an offer applies, and shows or hides its prop accordingly. If
 * enough time has passed since the last tap, the prop also calls with a bubble. Subclasses supply
 * the condition, the saved timer and the window to open, while the base class keeps the state. A
 * tap restarts the timer, so the bubble pauses for the configured interval but the prop can still
 * be tapped.
 */
#include "game/cafe/shop/promotion_behaviour.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/sale_condition.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/shop/barista_promotion_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/Content.h"

FIELDS(BaristaPromotionBehaviour)
FIELDS(WorkerSkinPromotionBehaviour)

void PromotionBehaviour::Enabled() {
  constexpr int LongAgo = 99999;  // the first call comes at once
  FocusableObject::Enabled();
  // Set only if it is missing, so that enabling the prop again does not cut short the wait after
  // an earlier tap.
  if (!Saved::Times()->HasTimer(TimerKey())) Saved::Times()->SetTimerPassedSeconds(TimerKey(), LongAgo);
  // Hidden until the first check, or it would show for two frames even without an offer.
  PromotionObject().SetActive(false);
  // By then the cafe has its towers and windows. Offers often begin and end by the clock, hence the check every second.
  After(NextFrame(2), [this] { EverySecond([this] { CheckPromotionObjectStatus(); }); });
}

void PromotionBehaviour::Disabled() {
  FocusableObject::Disabled();
  // Clears the flag as well as the bubble, so the first due check after the next enabling can show
  // a bubble again.
  SetInPromotion(false);
}

void PromotionBehaviour::CheckPromotionObjectStatus() {
  _isOffered = PromotionCondition();
  PromotionObject().SetActive(_isOffered);
  Object().Get<TouchBox>()->SetEnabled(_isOffered);
  int interval = DataContainer::Instance()->Config.FloorPromotionInterval;
  // With an interval of 300, a tap 299 seconds ago still holds the bubble back, and one 300
  // seconds ago no longer does.
  bool isDue = Saved::Times()->GetTimerPassedSeconds(TimerKey()) >= interval;
  SetInPromotion(_isOffered && isDue && MayCall());
}

void PromotionBehaviour::SetInPromotion(bool isCalling) {
  // Acts on changes alone. The check runs every second and would otherwise add a bubble each time.
  if (std::exchange(IsInPromotion, isCalling) == isCalling) return;
  if (!isCalling)
    OnRemoveInteractableBubble.Raise();
  else if (!GameLogic::Shop().IsPurchased(ProductId::Mascot))  // its buyers see no such bubbles
    ShowBubble(ObjectFactory::GetGameSprite("UI_Bang"), false, Sign());
}

std::string PromotionBehaviour::Sign() const { return ScriptTerms::Content::Shop; }

// This condition holds for taps on the prop; a tap on the bubble goes straight to OnClick.
void PromotionBehaviour::OnClickObject() {
  if (CanTapFloor()) OnClick();
}

void PromotionBehaviour::OnClick() {
  constexpr float CameraSeconds = 1;
  // The value comes from the last check, so a tap after that check found the offer over opens
  // nothing.
  if (!_isOffered) return;
  CameraManager::Instance()->VisitUntilHome(Object().Position(), CameraSeconds);
  // Restarted along with removing the bubble, or the next check would find the call still due and
  // bring it back.
  Saved::Times()->SaveTimerNow(TimerKey());
  SetInPromotion(false);
  OpenOffer();
}

void PromotionBehaviour::PlayFocusHaptic() const { HapticUtil::PlayPresetSuccess(); }

// ---- the barista

void BaristaPromotionBehaviour::Created() {
  // Reacts at once to a new barista instead of at the next second.
  for (auto type : {ItemType::BaristaM, ItemType::BaristaD})
    Listen(Item::OnItemAdded(type), [this] { CheckPromotionObjectStatus(); });
}

std::string BaristaPromotionBehaviour::TimerKey() const { return TimeDataModel::TimerKey::BaristaPromotion; }

bool BaristaPromotionBehaviour::PromotionCondition() const {
  return Tower::GetAnyTower(TowerId::Drip) && !GameLogic::Shop().HasBarista();
}

// During the break, the window would only show a countdown.
bool BaristaPromotionBehaviour::MayCall() const { return BaristaPromotionWindowContext::SecondsOfBreakLeft() == 0; }

void BaristaPromotionBehaviour::OpenOffer() { UINavigation::Push(WindowName::BaristaPromotion); }

// ---- the scarves

void WorkerSkinPromotionBehaviour::Created() {
  Listen(GameLogic::Cafe().OnFameChanged, [this] { CheckPromotionObjectStatus(); });
}

std::string WorkerSkinPromotionBehaviour::TimerKey() const { return TimeDataModel::TimerKey::WorkerSkinPromotion; }

bool WorkerSkinPromotionBehaviour::PromotionCondition() const {
  return !GameLogic::Shop().IsPurchased(ProductId::Mascot) && SaleCondition::Of(ProductId::Mascot).IsMet();
}

void WorkerSkinPromotionBehaviour::OpenOffer() { ShopDetailWindowContext::Open(ProductId::Mascot); }
