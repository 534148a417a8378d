#include "game/logic/photo_logic.h"

#include "game/app/scenes/mobile_input_manager.h"
#include "game/cafe/focusable_object.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/photo_util.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "game/ui/collect_effect.h"

static constexpr auto TimerKey = TimeDataModel::TimerKey::PhotoReward;

PhotoLogic::PhotoLogic() {
  Listen(CameraRaycaster::OnReceiverDetected, [this](RaycastReceiver* receiver) {
    if (!receiver) OnPhotoTargetNotFound.Raise();
  });
}

void PhotoLogic::EnterPhotoMode(const Action& onStart) {
  if (onStart) onStart();
  _isPhotoMode = true;
}
void PhotoLogic::ExitPhotoMode(const Action& onEnd) {
  _isPhotoMode = false;
  if (onEnd) onEnd();
}

// ---- what is in the picture

bool PhotoLogic::IsPhotoTargetUpdatable(const FocusableObject& target) const {
  return _isPhotoMode && !target.IsFocused && &target != SelectedPhotoTarget();
}
bool PhotoLogic::SelectPhotoTarget(FocusableObject& target) {
  if (!IsPhotoTargetUpdatable(target)) return false;
  SetPhotoTarget(&target);
  return true;
}
void PhotoLogic::SetPhotoTarget(FocusableObject* target) {
  if (auto before = SelectedPhotoTarget(); before && before->IsFocused) before->Focus(false);
  _selectedPhotoTarget = target;
  if (target && !target->IsFocused) target->Focus(true);
}

namespace {
Task<Picture> Capture(Rect part) {
  co_await EndOfFrame();
  co_return part.Width > 0 ? PhotoUtil::CaptureScreen(part) : PhotoUtil::CaptureScreen();
}
}  // namespace
Answer<Picture> PhotoLogic::TakeAPhoto(Rect part) { return Begin(Capture(part)); }
Answer<bool> PhotoLogic::ShareImage(const Picture& image) { return Device::Share(image, "SharedImage"); }

// ---- the reward

std::string PhotoLogic::GetPhotoRewardTimerKey(int cafeIndex) { return TimerKey + std::to_string(cafeIndex); }

bool PhotoLogic::IsPhotoRewardGrantable(int cafeIndex) {
  if (!GetPhotoRewardOfCoin(cafeIndex).HasValue()) return false;  // a new cafe would pay nothing
  auto timer = Saved::Times()->CountDownTimeModelDict.Find(GetPhotoRewardTimerKey(cafeIndex));
  return !timer || timer->IsTimeUp();
}

BigNumber PhotoLogic::GetPhotoRewardOfCoin(int cafeIndex) {
  auto& config = DataContainer::Instance()->Config;
  auto coins = GameLogic::Cafe().CalculateCoinIncomePerSecond(cafeIndex) * config.PhotoRewardMultiply;
  return GameLogic::Shop().IsPurchasedAndReceived(ProductId::CameraPack) ? coins * config.CameraPackMultiplier : coins;
}

void PhotoLogic::GrantPhotoReward() {
  int cafe = GameLogic::Cafe().CurrentCafeIndex();
  Item coins(ItemType::Coin, GetPhotoRewardOfCoin(cafe));
  Saved::CurrentCafe()->AddCoin(coins.GetBigNumber());
  CollectEffect::ExecuteEffectWithText(coins);
  ResetPhotoRewardTimer(cafe);
  Tell(Deed::GetPhotoReward);
}

void PhotoLogic::ResetPhotoRewardTimer(int cafeIndex) {
  auto key = GetPhotoRewardTimerKey(cafeIndex);
  auto now = BackendManager::DateTimeUtcNow();
  Saved::Times()->RemoveCountDownTimer(key);
  Saved::Times()->AddCountDownTimer(key, now,
                                    now + std::chrono::seconds(DataContainer::Instance()->Config.PhotoRewardCoolTime));
}
