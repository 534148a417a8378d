/*
 * Pays coins for a photo, in proportion to what the cafe earns per second, and then makes that
 * cafe wait. A countdown timer for each cafe in the save holds the wait; the amount is calculated
 * anew on each request and is not stored.
 */
#include "game/logic/photo_logic.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/server_clock.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

static constexpr auto TimerKey = TimeDataModel::TimerKey::PhotoReward;

std::string PhotoLogic::GetPhotoRewardTimerKey(int cafeIndex) { return TimerKey + std::to_string(cafeIndex); }

bool PhotoLogic::IsPhotoRewardGrantable(int cafeIndex) {
  if (!GetPhotoRewardOfCoin(cafeIndex).HasValue()) return false;  // a new cafe earns nothing yet
  // No timer means that no wait was ever started for this cafe, so the reward is ready.
  auto timer = Saved::Times()->CountDownTimeModelDict.Find(GetPhotoRewardTimerKey(cafeIndex));
  return !timer || timer->IsTimeUp();
}

BigNumber PhotoLogic::GetPhotoRewardOfCoin(int cafeIndex) {
  auto& config = DataContainer::Instance()->Config;
  // At 5 coins a second and a multiplier of 60 the reward is 300 coins; a camera pack with a
  // multiplier of 2 makes it 600.
  auto coins = GameLogic::Cafe().YieldPerSecond(ItemType::Coin, cafeIndex) * config.PhotoRewardMultiply;
  return GameLogic::Shop().IsPurchasedAndReceived(ProductId::CameraPack) ? coins * config.CameraPackMultiplier : coins;
}

// Does not look at the timer itself, so callers have to ask IsPhotoRewardGrantable first.
Item PhotoLogic::GrantPhotoReward() {
  int cafe = GameLogic::Cafe().CurrentCafeIndex();
  Item coins(ItemType::Coin, GetPhotoRewardOfCoin(cafe));
  Saved::CurrentCafe()->AddCoin(coins.GetBigNumber());
  ResetPhotoRewardTimer(cafe);
  // Reports the deed to whoever counts it, such as the missions of the seasons.
  Tell(Deed::GetPhotoReward);
  return coins;
}

void PhotoLogic::ResetPhotoRewardTimer(int cafeIndex) {
  auto key = GetPhotoRewardTimerKey(cafeIndex);
  auto now = ServerClock::DateTimeUtcNow();
  // The old countdown goes first, so that the key holds only the one that starts now.
  Saved::Times()->RemoveCountDownTimer(key);
  Saved::Times()->AddCountDownTimer(key, now,
                                    now + std::chrono::seconds(DataContainer::Instance()->Config.PhotoRewardCoolTime));
}
