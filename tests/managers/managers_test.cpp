/*
 * Plays through the managers' features on the real screens: the tutorial, desks, skills and
 * cooldowns, promotions, teams and long lists. Most tests start with BeginWith, which opens a game
 * with three towers and seats managers in cafe 1. They then press elements by path, call window
 * contexts directly or let a SimulatedPlayer act, and compare the screen with the save. Game time
 * has to run between a change and its check, so that mice, windows and layouts can catch up.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/managers/chest_reward.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/home/buff_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/managers/manager_choose_window_context.h"
#include "game/ui/windows/managers/manager_info_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

namespace {

constexpr int Pip = 10000, Hazel = 11000, Crumb = 11001, Turbo = 12000, Domino = 12002;

class ManagersTest : public testing::Test {
 protected:
  void BeginWith(std::vector<int> seated) {
    Game.Begin({.Fame = FameFor(ContentType::Manager), .Towers = 3});
    // Desks are filled in the order of the list: {Pip, Turbo} puts Pip at desk 0 and Turbo at desk
    // 1. An empty list leaves the cafe without managers.
    for (int desk = 0; int index : seated) {
      Saved::Managers()->AddManager(index, 1);
      Saved::Managers()->PlaceManager(1, desk++, index);
    }
  }
  static auto& SkillOf(int manager) {
    return Tables()->ManagerActiveSkillDict.at(Tables()->ManagerDict.at(manager).ActiveSkillIndex);
  }
  // The manager needs a desk in the current cafe, since there is no mouse otherwise. Waits for the
  // mouse to be idle before focusing on it, then gives the focus window a second to open.
  void FocusWhenReady(int index) {
    auto mouse = ManagerMouse::GetManagerMouse(index);
    Game.RunSeconds(0.2);
    Game.RunUntil([=] { return mouse->State == MouseState::Idle; });
    mouse->Focus(true);
    Game.RunSeconds(1);
  }
  // Goes through the list, because the cell that opens the details belongs to the list's context.
  void OpenDetails(int index) {
    PhoneApp::OpenWithPhone(AppType::Manager);
    ContextOf<ManagerListWindowContext>()->CellOf(index)->OnClickInManagerList();
    Game.RunSeconds(1);
  }

  LateGame Game;
};

TEST_F(ManagersTest, TheTutorialDrawsAndSeatsCrumbAndUsesTheSkill) {
  Game.Begin({.Fame = FameFor(ContentType::Manager), .UnseenStories = {StoryId::Manager}});
  StoryManager::Instance()->PlayOnceIfUnwatchedStory(StoryType::MainStory, 0, StoryId::Manager, false);
  SimulatedPlayer player(Game, {"PopupHabit", "RevealHabit"});
  // Stops once the shop and the guide's button are both on the screen, while the tutorial's draw
  // is still to be made and its price can be read.
  player.PlayUntil([&] { return Game.IsShown("ShopGacha") && Game.IsShown("TutorialGuide/Guide/Button"); }, 1);
  Game.Shot("managers_tutorial");
  Game.Expect("ShopGacha/Draws/Buy/Price", "Free");
  player.PlayUntil([] { return !StoryManager::Instance()->IsPlayingStory(); }, 2);
  player.PlayToHome();
  ASSERT_TRUE(Saved::Managers()->ManagerModelDict.Has(Crumb));

  Game.OpenApp(AppType::Manager);
  // One manager owned out of all in the data, so the second number changes when managers are added
  // to the tables.
  Game.Expect("ManagerList/Count", "1/34");
  Game.Shot("managers_first");
  auto& cells = ContextOf<ManagerListWindowContext>()->Cells;
  // The cell's position in Cells serves as the child index in the layout, which relies on both
  // having the same order.
  auto place = std::ranges::find(cells, ContextOf<ManagerListWindowContext>()->CellOf(Crumb)) - cells.begin();
  auto& card = *OnScreen("ManagerList/Scroll View/Layout").Child(static_cast<int>(place));
  EXPECT_EQ(Fingers::WhyNot(card), "") << "the only one of the player stands far below";
  Game.Reach("Manager/Buttons/Placement");
  Game.Reach("ManagerPlacementList/Cafes/Button");
  Game.Reach("ManagerPlacement/Desks/Button");
  Game.Reach("ManagerChoose/Candidates/Button");
  Game.Reach("ManagerChoose/Confirm");
  Game.Expect("ManagerPlacement/Desks/Name", "Crumb  Lv. 1");
  Game.PressBack();
  Game.PressBack();
  EXPECT_EQ(player.TopWindow(), "Main");
  player.PlayToHome();

  auto crumb = ManagerMouse::GetManagerMouse(Crumb);
  ASSERT_TRUE(crumb);
  // The value is a factor that stays at 1 until a skill raises it, so exceeding 1 shows that the
  // simulated player has used the skill.
  auto donuts = [] {
    return SkillManager::Instance()->GetOverallSkillValue(SkillType::MultiplyMenuCategorySellPrice, 20100);
  };
  SimulatedPlayer(Game, {"FloorHabit", "ManagerHabit", "PopupHabit"}).PlayUntil([&] { return donuts() > 1; }, 2);
  Game.Shot("managers_skill");
  // The table holds a percentage: a Value0 of 100 means a factor of 2.
  EXPECT_NEAR(donuts(), 1 + SkillOf(Crumb).Value0 / 100., 0.001);
  // The cooldown must have started just now, with less than 10 seconds gone.
  EXPECT_GT(crumb->ActiveSkillCoolTime(), SkillOf(Crumb).CoolTime - 10);
}

TEST_F(ManagersTest, TheTutorialsDrawLooksTheSameWhenItRepeatsButEarnsNothing) {
  Game.Begin({.Fame = FameFor(ContentType::Manager), .UnseenStories = {StoryId::Manager}});
  // Crumb is owned before the story starts, so the tutorial's draw yields a manager the player
  // already has.
  Saved::Managers()->AddManager(Crumb, 1);
  StoryManager::Instance()->PlayOnceIfUnwatchedStory(StoryType::MainStory, 0, StoryId::Manager, false);
  SimulatedPlayer(Game, {"PopupHabit", "RevealHabit"})
      .PlayUntil([] { return UINavigation::IsCurrent(WindowName::RandomPickResult); }, 2);
  Game.Expect("RandomPickResult/Picks/Amount", "");  // not "x0"
  // A repeated draw must not count as a card towards the next promotion.
  EXPECT_EQ(Saved::Managers()->ManagerModelDict.Find(Crumb)->Exp, 0);
}

TEST_F(ManagersTest, GuidesCanLeadToCrumbsDeskAndDetails) {
  using enum GuideType;
  BeginWith({});
  for (int index : {Turbo, Crumb}) Saved::Managers()->AddManager(index, 1);
  // Visits the spots in order and clicks each one, as every click opens the place where the next
  // spot is found. A failed ASSERT leaves only this lambda, so the rest of the path is skipped but
  // the test goes on.
  auto follow = [&](std::vector<GuideType> types) {
    for (auto type : types) {
      Game.RunSeconds(0.5);
      auto spot = GuideSpot::Find(type);
      auto element = spot->FindElement();
      ASSERT_TRUE(element && element->IsActive()) << EnumName(type);
      // A spot may have no click of its own and merely point at something.
      if (spot->Click) spot->Click();
    }
  };
  UINavigation::OpenPhone();
  follow({PhoneManager, PhoneManagerPlace, PhoneManagerCafe1, PhoneManagerSlot, ManagerChooseList,
          ManagerChoosePatisserie, ManagerChooseConfirm});
  // Turbo is owned as well, so this shows that the path picks Crumb and not just any manager.
  ASSERT_EQ(Saved::Managers()->GetPlacedManagers(1)[0], Crumb);
  UINavigation::OpenPhone();
  follow({PhoneManager, PhoneManagerPatisserie, PhoneManagerLevelUpInfo, PhoneManagerUniqueAct, PhoneManagerSkill,
          PhoneManagerSkillInfo});
  UINavigation::ClosePhone();
  FocusWhenReady(Crumb);
  follow({ManagerSkill});
  // The last click has used the skill, so it is no longer ready.
  EXPECT_FALSE(ManagerMouse::GetManagerMouse(Crumb)->CanUseSkill());
}

TEST_F(ManagersTest, TheSkillCooldownRunsOnAtAnyDeskAndWhileTheGameIsClosed) {
  BeginWith({Turbo});
  auto restOf = [](int index) { return ManagerMouse::GetManagerMouse(index)->ActiveSkillCoolTime(); };
  FocusWhenReady(Turbo);
  Game.Press("ManagerFocus/Use");
  Game.Shot("managers_flying");
  // Using the skill also has to count for the onboarding mission about the manager button.
  for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
    if (mission.QuestType == OnboardingMission::TouchManagerButton)
      EXPECT_EQ(Saved::Quests()->GetOnboardingQuestMissionValue(index), 1);
  constexpr int away = 400;
  Game.ComeBack(std::chrono::seconds(away));
  // Time away counts in full: a cooldown of 1000 seconds would have 600 left. The tolerance covers
  // the game time spent on pressing and loading.
  int rest = SkillOf(Turbo).CoolTime - away;
  EXPECT_NEAR(restOf(Turbo), rest, 25) << "the game was closed";

  auto managers = Saved::Managers();
  managers->AddManager(Hazel, 1);
  // Turbo moves to desk 1 and Hazel takes desk 0, where the skill was used. This tells a cooldown
  // that belongs to the manager from one that belongs to the desk.
  managers->UnplaceManager(Turbo);
  managers->PlaceManager(1, 1, Turbo);
  managers->PlaceManager(1, 0, Hazel);
  Game.RunSeconds(0.5);
  EXPECT_NEAR(restOf(Turbo), rest, 26) << "at another desk";
  EXPECT_EQ(restOf(Hazel), 0) << "she took over the desk, but not the cooldown";

  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  Game.RunSeconds(200, 0.25);
  // The remaining time is read from the mouse, so Turbo's cafe has to be open again first.
  SceneControl::ChangeToCafeScene(1);
  Game.ReachHome();
  // 200 seconds were run in the other cafe, and about 10 more are allowed for the two trips.
  EXPECT_NEAR(restOf(Turbo), rest - 210, 35) << "the player was in another cafe";
}

TEST_F(ManagersTest, TheSkillCooldownOfAnOlderSaveGoesOn) {
  BeginWith({Pip, Turbo});
  // The keys combine cafe and desk: 100 is desk 0 of cafe 1, where Pip sits, and 101 is Turbo's
  // desk 1. Of Turbo's 500 seconds, 400 remain after 100 seconds away.
  Saved::Managers()->ManagerSkillCoolTimeDict = {{100, {0, 0}}, {101, {500, 0}}, {203, {900, 0}}};
  // The dictionary was assigned directly, so the change is reported by hand before the game is
  // closed.
  Saved::Managers()->Changed();
  Game.ComeBack(std::chrono::seconds(100));
  EXPECT_TRUE(ManagerMouse::GetManagerMouse(Pip)->CanUseSkill());
  EXPECT_NEAR(ManagerMouse::GetManagerMouse(Turbo)->ActiveSkillCoolTime(), 400, 25);
}

TEST_F(ManagersTest, ManagersWithAReadySkillDoNotWaitAtTheDoor) {
  BeginWith({Pip, Turbo});
  Game.Restart();
  // Half a minute is time enough to walk in from the spawn position, where the mice must not
  // linger.
  Game.RunSeconds(30);
  for (int index : {Pip, Turbo}) {
    auto place = ManagerMouse::GetManagerMouse(index)->Object().Position();
    EXPECT_GT(glm::distance(place, CafeSceneManager::Instance()->GetWorkerSpawnPosition()), 15) << index;
  }
}

TEST_F(ManagersTest, ATreasureSkillLeavesAChestThatOutlastsARestart) {
  BeginWith({Hazel});
  FocusWhenReady(Hazel);
  EXPECT_FALSE(Game.IsShown("ManagerFocus/Next")) << "she works here alone";
  Game.Press("ManagerFocus/Use");
  Game.Shot("managers_chest");
  EXPECT_EQ(Scenes::FindAll<ChestReward>().size(), 1);
  Game.Restart();
  // The restart builds the scene again, so the chest has to come back from the save, and just
  // once.
  EXPECT_EQ(Scenes::FindAll<ChestReward>().size(), 1);
  EXPECT_FALSE(ManagerMouse::GetManagerMouse(Hazel)->CanUseSkill());
}

TEST_F(ManagersTest, RefillingNeedsAColdBrewThatIsNotFull) {
  BeginWith({Domino});
  FocusWhenReady(Domino);
  auto domino = ManagerMouse::GetManagerMouse(Domino);
  // The skill is tried three times: without a cold brew tower, with a full one and with an emptied
  // one. Only the last try may use it up.
  Game.Press("ManagerFocus/Use");
  Game.Expect("SystemMessage", "First you need: Cold brew tower");
  EXPECT_TRUE(domino->CanUseSkill());
  LateGame::AddTowers({.Towers = 4});
  ASSERT_TRUE(Tower::GetAnyTower(TowerId::Dutch));
  // The mouse has to be idle again before the skill is tried once more.
  Game.RunUntil([=] { return domino->State == MouseState::Idle; });
  auto& coldBrew = GameLogic::GetDutchTowerLogic(1);
  // MaxMinute is in minutes and the timer in seconds; this much time fills the tower to the brim.
  coldBrew.AddTimerPassedSeconds(coldBrew.MaxMinute() * 60);
  Game.Press("ManagerFocus/Use");
  Game.Expect("SystemMessage", "Full to the brim. Tap it!");
  EXPECT_TRUE(domino->CanUseSkill());
  // Collecting the reward empties the tower, which makes room for the refill.
  coldBrew.GetReward();
  Game.Press("ManagerFocus/Use");
  EXPECT_FALSE(domino->CanUseSkill());
}

TEST_F(ManagersTest, TricksDoNotUseUpTheSkillAndTheArrowsCycleThroughManagers) {
  BeginWith({Pip, Turbo});
  FocusWhenReady(Turbo);
  auto turbo = ManagerMouse::GetManagerMouse(Turbo);
  Game.RunSeconds(1);
  Game.Press("ManagerFocus/Dance");
  EXPECT_EQ(turbo->State, MouseState::Special);
  // The show puts the mouse into the same state as the real skill. Wave and Use are pressed while
  // it runs and must change nothing, which the skill still being ready confirms later.
  Game.Press("ManagerFocus/Show");
  Game.Press("ManagerFocus/Wave");
  Game.Press("ManagerFocus/Use");
  EXPECT_EQ(turbo->State, MouseState::SpellSkill) << "the show goes on";
  Game.RunSeconds(4);
  EXPECT_TRUE(turbo->State == MouseState::Move || turbo->State == MouseState::Idle) << "he strolls on, or has arrived";
  EXPECT_TRUE(turbo->CanUseSkill());
  // With two managers, Next goes from Turbo to Pip and then wraps around to Turbo.
  for (auto name : {"Pip", "Turbo"}) {
    Game.Reach("ManagerFocus/Next");
    Game.Expect("ManagerFocus/Title", name);
  }
  Game.Reach("ManagerFocus/Details");
  Game.Expect("ManagerInfo/Title", "Turbo");
}

TEST_F(ManagersTest, ManagersDoNotJumpWhenTheStoryOfTheShopBegins) {
  constexpr float aFewSteps = 4;  // metres
  BeginWith({Pip});
  auto pip = ManagerMouse::GetManagerMouse(Pip);
  Game.RunSeconds(1);
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, StoryId::Shop, true);
  // The position is taken after the story has begun, so the 0.2 seconds that follow allow a few
  // steps but no leap to another place.
  auto place = pip->Object().Position();
  pip->SetState(MouseState::Move);
  Game.RunSeconds(0.2);
  EXPECT_LT(glm::distance(pip->Object().Position(), place), aFewSteps);
}

TEST_F(ManagersTest, SpeechBubblesStayOnTheScreenWhenZoomedIn) {
  constexpr float nearer = -20;
  BeginWith({Hazel});
  FocusWhenReady(Hazel);
  Input::FeedWheel(nearer);
  Game.RunSeconds(3);
  ManagerMouse::GetManagerMouse(Hazel)->ShowSpeechBubble();
  Game.Shot("managers_near");
  auto& words = OnScreen("InGame/Speech/Words");
  auto area = words.Get<Panel>()->Area();
  // Y grows upwards, so Y + Height is the bubble's top edge, which must not rise above the screen.
  EXPECT_LE(words.ToWorld({0, area.Y + area.Height, 0}).y, Screen::Size().y);
}

TEST_F(ManagersTest, CardsPromoteAndSkillsChangeForAnAdAndThenForGems) {
  BeginWith({});
  Item::AddItem({ItemType::Gem, 120});
  auto& levels = Tables()->ManagerLevelDict;
  // One card for owning Hazel, plus those for two promotions: if the levels need 2 and 4 cards,
  // she gets 7. This takes her exactly from level 1 to 3.
  Saved::Managers()->AddManager(Hazel, 1 + levels.at(1).NeedCard + levels.at(2).NeedCard);
  int gems = Gems();
  // Turbo is not owned and Hazel is still at level 1, so asking for other skills must cost nothing
  // in either case.
  for (int withoutSkills : {Turbo, Hazel}) {
    OpenDetails(withoutSkills);
    Game.Shot(fmt::format("managers_info_{}", withoutSkills));
    ContextOf<ManagerInfoWindowContext>()->OnClickChangeSkill();
    EXPECT_EQ(Gems(), gems);
  }
  // The badge is lit while a promotion is due, and has to go out once the cards are used up.
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Manager));
  Game.Reach("ManagerInfo/UniqueAct");
  Game.Shot("managers_active");
  Game.Reach("ManagerInfo/TabButtons/Story");
  Game.Shot("managers_story");
  Game.Reach("ManagerInfo/TabButtons/Skill");
  Game.Reach("ManagerInfo/Info/Levels");
  Game.Shot("managers_levels");
  Game.Reach("ManagerInfo/Promote");
  Game.Shot("managers_level_up");
  Game.Reach("LevelUp/Confirm");
  SimulatedPlayer(Game, {"ManagerHabit", "PopupHabit"}).PlayUntil([] {
    return Saved::Managers()->ManagerModelDict.Find(Hazel)->Level == 3 &&
           UINavigation::IsCurrent(WindowName::ManagerInfo);
  });
  EXPECT_FALSE(NotificationContainerContext::IsActive(BadgeType::Manager));
  Game.PressBack();
  Game.Reach("ManagerInfo/AdButton/Button");
  // The button for gems can be pressed only after the change for an ad has been made.
  Game.RunUntil([&] { return PlayScript::CanPress("ManagerInfo/ForGems"); });
  EXPECT_EQ(Gems(), gems);
  Game.Reach("ManagerInfo/ForGems");
  Game.Shot("managers_redraw");
  // The button merely opens the confirmation; the gems are taken when that is confirmed.
  EXPECT_EQ(Gems(), gems);
  Game.Reach("Confirm/Buttons/Confirm");
  EXPECT_EQ(Gems(), gems - Tables()->ManagerConfig.SkillResetPrice);
  // A new skill replaces the old one instead of joining it.
  EXPECT_EQ(Saved::Managers()->ManagerModelDict.Find(Hazel)->SkillIndexes.size(), 1);

  Clock::Pass(DateTimeUtil::Constant::SecondsPerDay);
  Game.RunSeconds(3);
  EXPECT_TRUE(PlayScript::CanPress("ManagerInfo/AdButton/Button")) << "a new day has begun while the window is open";
}

TEST_F(ManagersTest, ADayOffForTheManagerAtADeskNeedsConfirmation) {
  BeginWith({Pip});
  ManagerWindowContext::OpenManagerPlacement();
  Game.RunSeconds(1);
  Game.Reach("ManagerPlacementList/Cafes/Button");
  // The first round cancels and Pip keeps the desk; the second confirms and she leaves it. Save
  // and scene are both checked, because the mouse has to go along with the placement.
  for (auto [button, isPlaced] : {std::pair("ManagerChoose/Cancel", true), {"ManagerChoose/Confirm", false}}) {
    Game.Reach("ManagerPlacement/Desks/Button");
    Game.Reach("ManagerChoose/Candidates/Button");
    Game.Reach("Confirm/Contents/Buttons/Confirm");
    Game.Reach(button);
    EXPECT_EQ(Saved::Managers()->IsManagerPlaced(Pip), isPlaced);
    EXPECT_EQ(ManagerMouse::GetManagerMouse(Pip) != nullptr, isPlaced);
  }
  // Pip now sits in cafe 0 while the window still shows cafe 1, so choosing her would take her
  // away from another cafe.
  Saved::Managers()->PlaceManager(0, 0, Pip);
  Game.Reach("ManagerPlacement/Desks/Button");
  Game.Reach("ManagerChoose/Candidates/Button");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Confirm)) << "she works in another cafe";
}

TEST_F(ManagersTest, AFreeDeskMarksManagersWithNothingToDoThere) {
  constexpr int forEclairs = 11008;
  BeginWith({});
  auto isIdle = [](int index) {
    Saved::Managers()->AddManager(index, 1);
    auto& manager = *Saved::Managers()->ManagerModelDict.Find(index);
    return Make<ManagerChooseCellContext>(manager, false, 1)->HasNothingToDo.Get();
  };
  EXPECT_FALSE(isIdle(Pip)) << "she helps everywhere";
  EXPECT_TRUE(isIdle(forEclairs));
}

TEST_F(ManagersTest, LongListsKeepTheirScrollPosition) {
  const vec2 middle(0, 0.5);
  BeginWith({Pip});
  // Owning everyone makes the lists long enough to scroll.
  for (auto& [index, row] : DataContainer::Instance()->ManagerDict) Saved::Managers()->AddManager(index, 3);
  auto scrollToMiddle = [&](const char* path) {
    auto scroll = OnScreen(path).Get<Scroll>();
    scroll->Position.Set(middle);
    Game.RunSeconds(0.3);
    return scroll;
  };

  PhoneApp::OpenWithPhone(AppType::Manager);
  Game.RunSeconds(1);
  auto list = scrollToMiddle("ManagerList/Scroll View");
  ContextOf<ManagerListWindowContext>()->CellOf(Turbo)->OnClickInManagerList();
  // The level changes while the details are open, so the list has something to update before the
  // player returns to it.
  Saved::Managers()->ManagerModelDict.Find(Turbo)->LevelUp();
  Game.RunSeconds(1);
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_NEAR(list->Position.Get().y, middle.y, 0.02);

  ManagerWindowContext::OpenManagerPlacement();
  Game.RunSeconds(1);
  Game.Reach("ManagerPlacementList/Cafes/Button");
  Game.Reach("ManagerPlacement/Desks/Button");
  auto candidates = scrollToMiddle("ManagerChoose/Panel");
  // Choosing a candidate updates the cells, which must not send the list back to its start.
  ContextOf<ManagerChooseWindowContext>()->SetSelectedManager(Turbo);
  Game.RunSeconds(0.5);
  EXPECT_NEAR(candidates->Position.Get().y, middle.y, 0.02);
}

TEST_F(ManagersTest, ATeamUnfoldsToItsMembersWithRingsForTheirRarity) {
  BeginWith({Pip});
  PhoneApp::OpenWithPhone(AppType::Manager);
  Game.RunSeconds(1);
  Game.Reach("Manager/Buttons/Collection");
  Game.Reach("ManagerCollection/Header");
  Game.Shot("managers_team");
  EXPECT_TRUE(Game.IsShown("ManagerCollection/Members/Ring"));
}

TEST_F(ManagersTest, TheBenefitsOfAllTeamsAndSetsFitOnTheHomeScreen) {
  Game.Begin({.Fame = 10000});
  EXPECT_FALSE(Game.IsShown("Home/Buffs/Buff")) << "no team or set is whole";
  for (auto& [index, row] : DataContainer::Instance()->ManagerDict) Saved::Managers()->AddManager(index, 1);
  for (auto& [index, row] : DataContainer::Instance()->SkinDict) Saved::Resources()->AddSkin(index, 1);
  // Managers and skins were added straight to the save, so the skill values are set up again to
  // include them.
  SkillManager::Instance()->Initialize();
  PhoneApp::OpenWithPhone(AppType::Manager);
  Game.ReachHome();
  for (auto screen : {ivec2(768, 1024), ivec2(540, 960)}) {
    Screen::SetSize(screen.x, screen.y);
    // Opens the tooltip of the collections alone and closes the others, so that no other
    // description is measured.
    for (auto& chip : ContextOf<HomeWindowContext>()->BuffContexts)
      chip->IsTooltipActive.Set(chip->BuffType == BuffType::Collections);
    Game.Shot(fmt::format("managers_benefits_{}", screen.x));
    int lines = 0;
    for (auto label : OnScreen("Home/Buffs").GetAll<Label>()) {
      // GetAll also yields titles and hidden labels; only the visible descriptions matter here.
      if (label->Object().Name != "Description" || !label->Object().IsActive()) continue;
      auto& panel = *label->Object().Get<Panel>();
      auto area = panel.Area();
      // Wanted gives the height the text needs at the panel's width; up to 2 units more than the
      // panel has are tolerated.
      EXPECT_LE(label->Wanted(panel.Extent().x).y, panel.Extent().y + 2);
      EXPECT_GT(label->Object().ToWorld({0, area.Y, 0}).y, 0);
      EXPECT_LT(label->Object().ToWorld({0, area.Y + area.Height, 0}).y, screen.y);
      lines++;
    }
    // Also guards the loop itself: without a visible description, none of the checks above would
    // have run.
    EXPECT_EQ(lines, 2) << "one for teams and one for sets";
  }
}

TEST_F(ManagersTest, TheSimulatedPlayerSpendsTicketsAndSeatsNewManagers) {
  BeginWith({});
  Item::AddItem({ItemType::SpecialGachaTicket, 1});
  // The player has to draw with the ticket, close the reveal and find a desk for the newcomer
  // without help from the test.
  SimulatedPlayer(Game, {"ManagerHabit", "RevealHabit", "PopupHabit"}).PlayUntil([] {
    return Saved::Managers()->GetMaxPlacedManagerCount() == 1;
  });
  EXPECT_FALSE(Item::HasEnough({ItemType::SpecialGachaTicket, 1}));
}

}  // namespace
