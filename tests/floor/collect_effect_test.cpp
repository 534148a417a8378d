/*
 * Checks the icons and texts that fly over the cafe when something is earned. Effects put their
 * objects under the overlay window, where the tests count them, read their labels and see them
 * disappear again. One test also listens to the mixed sound, to tell a silent landing from one
 * that chimes.
 */
#include "game/ui/collect_effect.h"

#include "game/app/services/sound_manager.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "tests/balance.h"
#include "tests/floor/cafe_test.h"
#include "tests/loudest_within.h"

namespace {

class CollectEffectTest : public CafeTest {
 protected:
  static int Flying() {
    auto& layer = UIWindow::Get(WindowName::Overlay)->Object();
    return static_cast<int>(
        std::ranges::count_if(layer.Children(), [](auto& shown) { return shown->Name == "Collectee"; }));
  }
};

TEST_F(CollectEffectTest, TheMoreIsEarnedTheMoreFliesToItsCounter) {
  auto income = GameLogic::Cafe().YieldPerSecond(ItemType::Coin);
  auto& config = Tables()->Config;
  float small = config.CollectEffectSmallMultiplier, medium = config.CollectEffectMediumMultiplier;
  struct Case {
    Item Earned;
    int Icons;
  };
  // Gems fly one by one up to 30, and none fly for an amount of 0. For coins, the count depends on
  // the amount measured against the income per second, so the cases lie a tenth below or above the
  // configured multiples and hold when the balance changes.
  for (auto& [earned, icons] : {Case{{ItemType::Gem, 7}, 7},
                                {{ItemType::Gem, 500}, 30},
                                {{ItemType::Gem, 0}, 0},
                                {{ItemType::Coin, income * small * 0.9f}, config.CollectEffectSmallCount},
                                {{ItemType::Coin, income * medium * 0.9f}, config.CollectEffectMediumCount},
                                {{ItemType::Coin, income * medium * 1.1f}, config.CollectEffectLargeCount}}) {
    CollectEffect::ExecuteEffect(earned, vec3(0));
    EXPECT_EQ(Flying(), icons) << earned.ToLongString();
    // The layer has to be empty again, or the next case would count these icons too.
    _game.RunSeconds(2.5);
    EXPECT_EQ(Flying(), 0);
  }
}

// A held button buys many levels a second, and the chimes would stumble over its rhythm.
TEST_F(CollectEffectTest, TheStarForALevelLandsSilently) {
  // Music would make the mix audible by itself, and the silent case could not be told apart.
  SoundManager::Instance()->SetVolume(SoundChannel::BGM, 0);
  auto isLandingHeard = [&] {
    EXPECT_EQ(Flying(), 1);
    _game.RunSeconds(0.9);
    Mixer::Mix(SoundClipData::Rate);  // what sounded at the start
    float loudest = LoudestWithin(2);
    EXPECT_EQ(Flying(), 0);
    return loudest > 0;
  };
  Bar()->LevelUp(1);
  EXPECT_FALSE(isLandingHeard());
  // The same star without a level bought. It also proves that the measurement above can hear a
  // chime at all.
  Bar()->Seat().ShowFame(1);
  EXPECT_TRUE(isLandingHeard()) << "any other star chimes";
}

TEST_F(CollectEffectTest, AnAmountTurnsIntoAnotherOne) {
  auto& layer = UIWindow::Get(WindowName::Overlay)->Object();
  RunUntil([&] { return layer.ChildCount() == 0; });  // the effect of the first story's reward
  CollectEffect::ExecuteTextEffect({ItemType::Coin, 100}, {ItemType::Coin, 50}, -50, vec3(0));
  ASSERT_EQ(layer.ChildCount(), 2);
  // These references turn false once their objects are destroyed. The label below is a plain
  // reference, so it is read only while the effect still runs.
  Ref<SceneObject> texts[] = {layer.Child(0), layer.Child(1)};
  auto& amount = *layer.Child(0)->Get<Label>();
  EXPECT_EQ(amount.Text, "+100");
  EXPECT_EQ(Label::Plain(layer.Child(1)->Get<Label>()->Text).find("-50%") != std::string::npos, true);
  // After a second, the first text has changed from 100 to what the loss of 50 percent leaves.
  _game.RunSeconds(1);
  EXPECT_EQ(amount.Text, "+50");
  _game.RunSeconds(3);
  EXPECT_FALSE(texts[0] || texts[1]);
}

}  // namespace
