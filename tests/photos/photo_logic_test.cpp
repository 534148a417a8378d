/*
 * Checks when a photo or a like earns coins and which tower the photographer has in focus. The
 * reward cases call the logic directly and set the clock around the cooldown, while the focus case
 * plays a booted game until towers stand.
 */
#include "game/logic/photo_logic.h"

#include "game/cafe/photographer.h"
#include "game/data/tables/product_id.h"
#include "game/progression/photos/photo_app_logic.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

using namespace std::chrono_literals;

namespace {

struct PhotoLogicTest : RuleTest {};

TEST_F(PhotoLogicTest, PaysForAPhotoOncePerCooldownInEachCafe) {
  auto& photos = GameLogic::Photo();
  Saved::Cafes()->PurchaseCafe(1);
  for (int cafe : {0, 1}) {
    EXPECT_FALSE(photos.IsPhotoRewardGrantable(cafe)) << "it earns nothing yet";
    // Starting at 0 and 1000 keeps the seats of the two cafes apart. The towers give each cafe the
    // income without which no photo is paid.
    for (int seat = cafe * 1000; auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
      if (order.CafeId() == cafe) Saved::Towers()->AddTower(seat++, order);
  }
  EXPECT_TRUE(photos.IsPhotoRewardGrantable(0));
  photos.GrantPhotoReward();
  std::chrono::seconds pause(DataContainer::Instance()->Config.PhotoRewardCoolTime);
  // One second short of the cooldown, and the next step adds that second: with a pause of 60
  // seconds, 59 are too few and 60 are enough.
  Clock::Set(Clock::UtcNow() + pause - 1s, TimeSpan(0));
  EXPECT_FALSE(photos.IsPhotoRewardGrantable(0));
  EXPECT_TRUE(photos.IsPhotoRewardGrantable(1)) << "each cafe has its own time";
  Clock::Set(Clock::UtcNow() + 1s, TimeSpan(0));
  EXPECT_TRUE(photos.IsPhotoRewardGrantable(0));

  auto coins = photos.GetPhotoRewardOfCoin(0);
  Saved::Shop()->AddPurchaseCount(ProductId::CameraPack);
  EXPECT_EQ(photos.GetPhotoRewardOfCoin(0), coins * 2) << "a better camera";
}

TEST_F(PhotoLogicTest, ALikeWithoutIncomeDoesNotStartTheCooldown) {
  GameLogic::PhotoApp().GrantLikeRewardIfDue();
  // A like that pays nothing must leave the timer unset, or the first paid like would have to
  // wait.
  EXPECT_FALSE(Saved::Times()->HasTimer(TimeDataModel::TimerKey::LastSnsLikeTime));
}

TEST(PhotoModeTest, SelectsOneTowerAtATime) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(1.5);
  auto photographer = Photographer::Instance();
  auto towers = Tower::GetAll<Tower>();
  // Stops the test here, because the lines below index two towers.
  ASSERT_GE(towers.size(), 2);
  EXPECT_FALSE(photographer->SelectPhotoTarget(*towers[0])) << "nobody takes a picture";
  photographer->EnterPhotoMode();
  EXPECT_TRUE(photographer->SelectPhotoTarget(*towers[0]));
  EXPECT_FALSE(photographer->SelectPhotoTarget(*towers[0]));
  EXPECT_TRUE(photographer->SelectPhotoTarget(*towers[1]));
  EXPECT_FALSE(towers[0]->IsFocused);
  EXPECT_TRUE(towers[1]->IsFocused);
}

}  // namespace
