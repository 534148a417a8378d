/*
 * Plays the achievements as a player meets them: progress is set through the logic, rewards are
 * claimed by pressing buttons in the list, and trophies are looked at in the room. Afterwards the
 * tests compare the saved state, the top window and the place of the camera. Game time has to pass
 * between a touch and its check, because windows, celebrations and camera movements take a while.
 * Most tests share a fixture that begins a late game with just the fame that opens the
 * achievements.
 */
#include <gmock/gmock.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/achievements/miniroom.h"
#include "game/cafe/achievements/owner.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/data/data_container.h"
#include "game/logic/achievement_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/achievements/achievement_window_context.h"
#include "game/ui/windows/achievements/miniroom_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "tests/achievements/achievement_steps.h"
#include "tests/balance.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {

using namespace AchievementSteps;
using namespace std::chrono_literals;

struct AchievementTest : testing::Test {
  explicit AchievementTest(int fame = OpeningFame) { Game.Begin({.Fame = fame}); }

  void OpenList() {
    Game.Press("Home/PhoneButton");
    Game.RunSeconds(1);
    // The phone lays out its apps in the order of AppType, so the value of the enumerator is also
    // the index of the child.
    Canvas::Tap(*OnScreen("Main/Layout/Layout").Child(static_cast<int>(AppType::Achievement)));
    Game.RunSeconds(0.5);
  }
  // Touches the point where the room is seen on the screen, so the camera must have it in view, as
  // it does at home. A failed ASSERT leaves only this helper, and the test goes on.
  void EnterRoom() {
    auto middle = Miniroom::Get()->Object().Position() + vec3(0, 4, 0);
    PlayScript::Touch(vec2(Camera::Main()->WorldToScreen(middle)));
    Game.RunSeconds(1);
    ASSERT_EQ(SimulatedPlayer::TopWindow(), "Miniroom");
  }
  static vec3 CameraPlace() { return Camera::Main()->Object().Position(); }

  LateGame Game;
};

// Follows one step from its last missing point through toast, claim, celebration and level up, and
// then looks for its trophy in a later visit.
TEST_F(AchievementTest, AClaimIsCelebratedInTheRoomAndItsTrophyStays) {
  auto home = CameraPlace();
  int gems = Saved::Resources()->Gem();
  int track = TrackOf(AchievementType::CollectTip);
  // This stops one short of the condition, so that the single point added below has to bring the
  // toast.
  Achievements().AddAchievementValue(track, AchievementLogic::GetAchievementCondition(14000) - 1);
  Game.RunSeconds(0.5);
  EXPECT_FALSE(Game.IsShown("Home/PhoneToast")) << "one is missing";
  Achievements().AddAchievementValue(track, 1);
  Game.Shot("achievement_toast");
  EXPECT_TRUE(Game.IsShown("Home/PhoneToast"));
  OpenList();
  Game.Shot("achievement_list");
  Game.Press("Achievement/Grant");
  Game.PressBack();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Miniroom") << "nothing interrupts the celebration";
  // The trophy must not stand in its place before the celebration has put it there.
  EXPECT_FALSE(Game.IsShown("Trophies/14000"));
  Game.RunSeconds(1.4);
  Game.Shot("achievement_celebration");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::LevelUp); });
  Game.Shot("achievement_level_up");
  Game.Press("LevelUp/Confirm");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Achievement");
  EXPECT_FALSE(Game.IsShown("Achievement/Grant"));
  // The gems were counted before the claim, so the level up in between must not add any of its
  // own.
  EXPECT_EQ(Saved::Resources()->Gem(), gems + AchievementLogic::GetItemReward(14000)->Amount);
  Game.ReachHome();
  EXPECT_LT(glm::distance(CameraPlace(), home), 0.5f);

  Game.Zone = -10h;  // where it is still the day before
  Game.ComeBack();
  // The claim has to outlast the absence: the track stands at the step after 14000.
  EXPECT_EQ(Achievements().GetAchievementIndex(TrackOf(AchievementType::CollectTip)), 14100);
  EnterRoom();
  Game.Press("Trophies/14000");
  Game.Expect("Miniroom/Info/Date", "Earned on : 2026/03/01");
  EXPECT_EQ(ContextOf<MiniroomWindowContext>()->TrophyIndex, 14000);
  Game.Shot("miniroom_trophy");
  Game.Press("Miniroom/Achievements");
  Game.RunSeconds(1);
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Miniroom") << "the list leads back to the room";
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  EXPECT_LT(glm::distance(CameraPlace(), home), 0.5f);
}

TEST_F(AchievementTest, NobodyHidesATrophyAndTheArrowPointsAtTheChosenOne) {
  ReachAll(1'000'000);
  ClaimAll();
  Screen::SetSize(540, 1200);  // the camera looks down from higher up
  // The guest is made visible because its figure could catch a touch that is meant for a trophy.
  Miniroom::Get()->Guest->SetActive(true);
  EnterRoom();
  auto window = ContextOf<MiniroomWindowContext>();
  for (int track : Achievements().GetAchievementTypeKeys()) {
    Game.Press(fmt::format("Trophies/{}", track));
    // The arrow hovers over the chosen trophy. A touch 0.3 below it must choose the same track
    // again, which fails if the arrow is misplaced or something stands in front of the trophy.
    auto belowArrow = window->TrophyTransform.Get() - vec3(0, 0.3, 0);
    PlayScript::Touch(vec2(Camera::Main()->WorldToScreen(belowArrow)));
    Game.RunSeconds(0.1);
    EXPECT_EQ(TrackOfAchievement(window->TrophyIndex), track);
  }
}

// The second claim may begin while the camera is still on its way back from the first. It must
// return to the place it had before both, not to one in between.
TEST_F(AchievementTest, TheCameraReturnsAfterTwoClaimsInQuickSuccession) {
  auto home = CameraPlace();
  ReachAll(400);
  OpenList();
  for (int claim = 0; claim < 2; claim++) {
    Game.Press("Achievement/Grant");
    Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::LevelUp); });
    Game.Press("LevelUp/Confirm");
  }
  Game.ReachHome();
  EXPECT_LT(glm::distance(CameraPlace(), home), 0.5f);
}

TEST_F(AchievementTest, InTheRoasteryAClaimStaysInTheList) {
  SceneControl::ChangeToRoasteryScene();
  // The window alone is not enough, since the scene can still be moving when it is current.
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::RoastHome) && !SceneControl::IsSceneMoving(); });
  PhoneApp::OpenWithPhone(AppType::Achievement);  // as its toast does
  Game.RunSeconds(1);
  // The condition of the second step, 10001, also covers the first, 10000, so two claims in a row
  // are possible and lead to 10100.
  Achievements().SetAchievementValue(TrackOf(AchievementType::SellProduct),
                                     AchievementLogic::GetAchievementCondition(10001));
  Game.RunSeconds(1.1);  // the list updates every second
  EXPECT_FALSE(Game.IsShown("Achievement/Skip"));
  Game.Press("Achievement/Grant");
  Game.Press("Achievement/Grant");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Achievement");
  EXPECT_EQ(Achievements().GetAchievementIndex(TrackOf(AchievementType::SellProduct)), 10100);
  EXPECT_EQ(Achievements().GetSavedTrophyIndex(10000), 10000) << "the second step has no trophy";
}

TEST_F(AchievementTest, AStepWithOnlyATrophyShowsNoOtherRewardAndCanBeClaimed) {
  // The table itself is changed, before the list is opened, so that the row is built without the
  // other rewards.
  auto& rewards = Tables()->AchievementDict.at(TrackOf(AchievementType::CollectTip)).AchievementRewards;
  std::erase_if(rewards, [](auto& reward) { return reward.ItemType != ItemType::Trophy; });
  Achievements().AddAchievementValue(TrackOf(AchievementType::CollectTip),
                                     AchievementLogic::GetAchievementCondition(14000));
  int gems = Saved::Resources()->Gem();
  OpenList();
  Game.Shot("only_a_trophy");
  // Only this track has made progress, so its row is expected at the top.
  auto& trophy = *OnScreen("Achievement/Rows").Child(0)->Find("Prize/Trophy");
  EXPECT_TRUE(trophy.IsActive());
  EXPECT_FALSE(trophy.Find("Extra/Pill")->IsActive());
  Game.Press("Achievement/Prize");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Tooltip");
  Game.PressBack();
  Game.RunSeconds(0.3);

  // With this switched on, the claim leaves the list open, and its rows can be compared directly
  // before and after.
  Game.Press("Achievement/Skip");
  auto rows = ContextOf<AchievementWindowContext>()->Missions.All();
  Game.Press("Achievement/Grant");
  EXPECT_EQ(ContextOf<AchievementWindowContext>()->Missions.All(), rows) << "no ad appears under the finger";
  EXPECT_EQ(Achievements().GetAchievementIndex(TrackOf(AchievementType::CollectTip)), 14100);
  EXPECT_TRUE(Game.IsShown("Trophies/14000"));
  // The gems of this step were erased from the table, so the claim must not pay them.
  EXPECT_EQ(Saved::Resources()->Gem(), gems);
}

// More fame than the achievements need, for the room's photo button.
struct AchievementTestWithCamera : AchievementTest {
  AchievementTestWithCamera() : AchievementTest(1800) {}
};

TEST_F(AchievementTestWithCamera, TheRoomCanBePhotographedAndEnteredAgain) {
  auto home = CameraPlace();
  EnterRoom();
  Game.Press("Miniroom/Photo");
  Game.Shot("miniroom_photo");
  EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::Photo));
  EXPECT_TRUE(CameraManager::Instance()->IsCameraOrbiting());
  Game.PressBack();
  Game.ReachHome();
  EXPECT_LT(glm::distance(CameraPlace(), home), 0.5f);
  // Entering once more fails if the photo has left the camera or the windows in another state; the
  // helper checks the top window itself.
  EnterRoom();
}

TEST_F(AchievementTest, TheAdPaysOncePerInterval) {
  auto& config = Tables()->Config;
  std::chrono::seconds pause(config.AchievementAdCellInterval);
  int cash = Saved::Resources()->Cash;
  OpenList();
  Game.Press("Achievement/Skip");
  Game.Press("Achievement/AdButton/Button");
  // Leaving the ad must neither pay nor use up the interval, as the button is pressed again right
  // after.
  Game.Press("Card/Leave without reward");
  Game.RunSeconds(5);
  EXPECT_EQ(Saved::Resources()->Cash, cash) << "the ad was cancelled";
  Game.Press("Achievement/AdButton/Button");
  Game.RunSeconds(5);
  EXPECT_EQ(Saved::Resources()->Cash, cash + Tables()->Config.AchievementAdCash);

  // The two absences add up to the interval. If it were 60 minutes, the button would still be
  // missing after 50 and be back after 60.
  Game.ComeBack(pause - 10min);
  OpenList();
  EXPECT_FALSE(Game.IsShown("Achievement/AdButton"));
  // The choice made before the absence is kept.
  EXPECT_TRUE(Game.IsShown("Achievement/Skip/Check"));
  Game.ComeBack(10min);
  OpenList();
  EXPECT_TRUE(Game.IsShown("Achievement/AdButton"));
}

struct AchievementRules : RuleTest {};

TEST_F(AchievementRules, EveryTrackEndsWithItsRubyAndPaysNoMore) {
  // The value lies beyond the last condition of each track, so the claims end because the steps
  // run out, not the points.
  ReachAll(1'000'000);
  ClaimAll();
  EXPECT_EQ(Achievements().GetTotalPercent(), 100);
  EXPECT_FALSE(Achievements().HasAchievementRewards());
  for (int track : Achievements().GetAchievementTypeKeys())
    EXPECT_EQ(Achievements().GetTrophyGradeText(Achievements().GetSavedTrophyIndex(track)), "Ruby");
  // Steps are not evenly numbered: 10000 is followed by 10001 and then by 10100, so the previous
  // one cannot be found by subtracting 100.
  EXPECT_EQ(AchievementLogic::GetPreviousAchievementIndex(10100), 10001);
  EXPECT_EQ(Achievements().GetAchievementLevel(10400), 6);
}

TEST_F(AchievementTest, TheOwnerComesToTheBarAndHasAGuestOnceThereIsSomethingToShow) {
  auto room = Miniroom::Get();
  Game.RunUntil([] { return DripTower::Get()->IsCookable; });
  DripTower::Get()->Cook();
  Game.RunSeconds(1.5);
  // Cooking calls the owner to the bar, so her figure in the room is hidden until she returns.
  EXPECT_FALSE(room->Owner->Object().IsActive());
  Game.RunUntil([&] { return room->Owner->Object().IsActive(); });

  ReachAll(1'000'000);
  ClaimAll();
  for (int track : Achievements().GetAchievementTypeKeys())
    EXPECT_TRUE(Game.IsShown(fmt::format("Trophies/{}", track + 4))) << "its ruby";
  Game.RunUntil([&] { return room->Owner->IsTalking(); }, 200);
  Game.ReachHome();
  Game.Shot("miniroom_from_home");
  EnterRoom();
  Game.Press("Miniroom/Guest");
  Game.Shot("miniroom_guest");
  // Her guest's words are not fixed here; it is enough that some label ends with a question mark.
  auto labels = UIWindow::Get(WindowName::InGame)->Object().GetAll<Label>();
  EXPECT_TRUE(std::ranges::any_of(labels, [](auto label) { return label->Shown().ends_with('?'); }));
  Game.RunUntil([&] { return !room->Guest->IsActive(); });
}

// Both passes run in one game, first without a drip tower and then with one and a barista, as the
// owner must leave and return in either case. The game begins here without the fixture because it
// needs to start with no towers.
TEST(MiniroomTest, TheOwnerIsNotInHerRoomWhileAStoryMeetsHerOnTheFloor) {
  LateGame game;
  game.Begin({.Towers = 0});
  auto& owner = Miniroom::Get()->Owner->Object();
  for (bool hasBarista : {false, true}) {
    SCOPED_TRACE(hasBarista);
    if (hasBarista) {
      LateGame::AddTowers({});
      Item::AddItem({ItemType::BaristaM, 1, 30});
      game.RunSeconds(1);
    }
    EXPECT_EQ(DripTower::Get() != nullptr, hasBarista);
    EXPECT_TRUE(owner.IsActive());
    StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, StoryId::SecondCafe, true);
    game.RunSeconds(1.5);
    EXPECT_FALSE(owner.IsActive());
    // Ending the story has to bring her back before the next pass begins, which expects her in the
    // room.
    StoryManager::Instance()->KillStory(false, false);
    game.RunSeconds(1);
    EXPECT_TRUE(owner.IsActive());
  }
}

TEST_F(AchievementTest, TheSimulatedPlayerClaimsAchievements) {
  Achievements().SetAchievementValue(TrackOf(AchievementType::SellProduct),
                                     AchievementLogic::GetAchievementCondition(10001));
  // The player has this one habit only. Two steps are due, so it must claim twice to get from
  // 10000 to 10100.
  SimulatedPlayer player(Game, {"AchievementHabit"});
  player.PlayUntil([] { return Achievements().GetAchievementIndex(TrackOf(AchievementType::SellProduct)) == 10100; });
  player.PlayToHome();
}

}  // namespace
