/*
 * Spawns single layouts on the home screen, each with a view-model that the test has made, and
 * checks that both stay in step. The tests change what lies behind the view-model, such as a buff,
 * a mission's state or a bought pass, and then read the scene or press its buttons. The ad button
 * follows its countdown while time runs; the mission and the pair of rewards are told of changes
 * by Refresh.
 */
#include <gmock/gmock.h>

#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/pass_track_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/mission_cell_context.h"
#include "tests/new_cafe_test.h"
#include "tests/wealth.h"
#include "texts/UI.h"

namespace {

struct SharedPartsTest : NewCafeTest {
  // Puts a layout into the middle of the home screen.
  void Show(const std::string& layout, std::shared_ptr<Context> context) {
    // The layout becomes a child of the home window's object, so that window must exist. The
    // callback hands the context to the new part, and the short run afterwards lets the screen
    // take it up before a test looks.
    ReadTemplate(layout).Spawn(&UIWindow::Get(WindowName::Home)->Object(),
                               [&](SceneObject& part) { part.Add<ContextHolder>().Set(context); });
    Game.RunSeconds(0.1);
  }
};

TEST_F(SharedPartsTest, AnAdButtonCountsDownTheTimeWithoutAdsAndTurnsBack) {
  // One day and 2 hours are 26 hours or 1560 minutes; with 3 minutes and 4 seconds that makes
  // 93784 seconds. Each part of the text shows a different number, so swapped parts would be
  // noticed.
  constexpr int time = ((1 * 24 + 2) * 60 + 3) * 60 + 4;
  GameLogic::Buff().ActivateBuff(BuffType::RemoveAd, time);
  int presses = 0;
  auto button = Make<AdButtonContext>(ScriptTerms::UI::Ad_Reward, WindowName::Home, [&] { presses++; });
  EXPECT_THAT(button->AdRemoveText.Get(), testing::AnyOf("01:02:03:04", "01:02:03:03"));
  auto status = Make<AdRemovalContext>();
  EXPECT_EQ(status->AdRemovalState.Get(), AdRemovalState::RemovedTemporarily);
  EXPECT_EQ(status->Expiration.Get(), GameLogic::Buff().GetBuffExpiration(BuffType::RemoveAd));

  Show("ad_button", button);
  Game.RunSeconds(10);
  // Ten seconds after 01:02:03:04 the text should be near 01:02:02:54; the prefix takes 50 to 59,
  // so a second more or less does no harm.
  EXPECT_THAT(button->AdRemoveText.Get(), testing::StartsWith("01:02:02:5"));
  Game.Expect("AdButton/NoAd", button->AdRemoveText.Get());
  Game.Expect("AdButton/Label", "Free");
  Game.Press("AdButton/Button");
  EXPECT_EQ(presses, 1);

  Saved::Times()->SpendTimeAllCountDownTimer(time);
  Game.RunSeconds(1.1);
  EXPECT_TRUE(Game.IsShown("AdButton/Ad"));
  Game.Expect("AdButton/Label", "Watch an ad");
  status->UpdateStatus();
  EXPECT_FALSE(status->IsAdRemoved.Get());
}

// A mission whose state the test sets: GetButtonType returns whatever Saved holds, and changing
// Saved tells nobody, so the screen is out of date until Refresh.
struct Mission : MissionCellContext {
  MissionButtonType Saved = MissionButtonType::Default;

  Mission() : MissionCellContext(ItemChangeReason::CafePass) {}
  int MissionIndex() const override { return 1; }
  int MissionOrder() const override { return 1; }
  MissionButtonType GetButtonType() const override { return Saved; }
  std::string GetTitle() const override { return "Serve cups"; }
  bool GetIsDailyMission() const override { return true; }
  std::string GetProgressText() const override { return "3/3"; }
  float GetProgressRatio() const override { return 1; }
  std::string GetRewardText() const override { return GetReward().ToWithIconString(); }
  Item GetReward() const override { return {ItemType::Gem, 5}; }
};
FIELDS(Mission)

TEST_F(SharedPartsTest, AMissionPaysOnceAndOnlyWhileItIsDone) {
  auto mission = Make<Mission>();
  int gems = Gems(), grants = 0;
  mission->Listen(mission->OnMissionRewardGranted, [&] { grants++; });
  Show("mission_cell", mission);
  mission->Saved = MissionButtonType::Grantable;
  mission->Refresh();
  // The button on the screen still stems from the last Refresh. The press must therefore ask for
  // the state again, or it would pay for a mission that is no longer done.
  mission->Saved = MissionButtonType::Default;
  Game.Press("Mission/Grant");
  EXPECT_EQ(Gems(), gems) << "a new day has begun meanwhile";
  EXPECT_TRUE(Game.IsShown("Mission/Waiting"));

  mission->Saved = MissionButtonType::Grantable;
  mission->Refresh();
  Game.Press("Mission/Grant");
  // Goes past the screen, where the button may be gone by now. Saved is still Grantable, so the
  // view-model itself has to know that it has paid; otherwise there would be 10 gems and two
  // grants.
  mission->PressGrantButton();
  EXPECT_EQ(Gems(), gems + 5);
  EXPECT_EQ(grants, 1);
  EXPECT_TRUE(Game.IsShown("Mission/Granted"));
}

TEST_F(SharedPartsTest, ATrackIsClaimedInTheOrderOfItsLevels) {
  struct : PassTrackModel {
    void Store(SaveFields&) override {}
  } pass;
  int reached = 4;
  bool isBought = false;
  for (int level = 1; level <= 5; level++) {
    auto items = level == 2 ? std::vector<Item>{} : std::vector{Item(ItemType::Gem, level)};
    // The level is copied, as the loop variable changes and ends, while reached and isBought are
    // references, so a later change reaches rewards that already exist.
    auto isReached = [&, level] { return reached >= level; };
    pass.AddPassReward(
        std::make_shared<PairedRewardItemModel>(level, RewardItemModel(level == 1, items, isReached),
                                                RewardItemModel(false, items, isReached, [&] { return !isBought; })));
  }
  auto slot = [&](int level) { return &pass.PassRewards.Find(level)->ItemA; };
  // Level 1 is already claimed, level 2 has no items and level 5 is not reached, which leaves 3
  // and 4. The limit of 3 in the next check cuts off level 4.
  EXPECT_THAT(pass.GrantableRewards(&PairedRewardItemModel::ItemA), testing::ElementsAre(slot(3), slot(4)));
  EXPECT_THAT(pass.GrantableRewards(&PairedRewardItemModel::ItemA, 3), testing::ElementsAre(slot(3)));
  EXPECT_THAT(pass.GrantableRewards(&PairedRewardItemModel::ItemB), testing::IsEmpty());

  auto row = Make<PairedRewardItemContext>(*pass.PassRewards.Find(3));
  Show("reward_pair", row);
  EXPECT_TRUE(Game.IsShown("Pair/Free/Ready"));
  EXPECT_TRUE(Game.IsShown("Pair/Paid/Lock"));
  isBought = true;
  row->Refresh();
  EXPECT_TRUE(Game.IsShown("Pair/Paid/Ready"));
  // Levels 1, 3 and 4: the first paid reward, unlike the free one, starts unclaimed.
  EXPECT_EQ(pass.GrantableRewards(&PairedRewardItemModel::ItemB).size(), 3);
}

}  // namespace
