/*
 * Plays the home screen of a new cafe and checks what surrounds it: buffs, toasts, badges, hints,
 * the phone and its apps, the nickname and the reset of a save. The usual path is to change the
 * save or call a logic class, let the game run for a moment, and then read a context or the
 * screen. That run matters, since much of the display follows the data with a delay. Waits are
 * often chosen to fall just before or after a limit, so they can't be changed freely.
 */
#include <gtest/gtest.h>

#include "game/devtools/finger.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_load_facade.h"
#include "game/ui/context_control.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/offline_reward_button_context.h"
#include "game/ui/windows/boxes/offline_reward_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/home/buff_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "services/faults.h"
#include "tests/new_cafe_test.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"
#include "texts/UI.h"

namespace {

// Separate from HomeScreenTest because its test builds a LogoContext by itself and needs neither a
// window nor a running game.
struct SignboardRules : RuleTest {};
struct HomeScreenTest : NewCafeTest {};

TEST_F(HomeScreenTest, ABuffHasALitChipUntilItsTimeIsOver) {
  auto& jazz = *ContextOf<HomeWindowContext>()->BuffContexts[1];
  EXPECT_FALSE(jazz.IsActive.Get());
  EXPECT_FALSE(jazz.SubBuffs[0]->IsPermanentTextShowing.Get()) << "a buff that never began is not permanent";
  // After 0.1 seconds, 90.9 of the 91 are left, which the chip rounds down to 1m 30s. The 93
  // seconds further down then outlast the buff.
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 91);
  EXPECT_TRUE(jazz.IsActive.Get());
  Game.RunSeconds(0.1);
  Game.Expect("Home/Buffs/Buff/Time", "1m 30s");
  Game.Press("Home/Buffs/Buff");
  EXPECT_TRUE(Game.IsShown("Home/Buffs/Buff/On/Line"));
  Game.RunSeconds(93);
  EXPECT_FALSE(jazz.IsActive.Get());
}

TEST_F(HomeScreenTest, EachPhoneToastStaysForFourSeconds) {
  auto& toasts = PhoneToastContext::Shared()->PhoneToasts;
  Game.RunSeconds(5);
  ASSERT_EQ(toasts.Count(), 0);
  int taps = 0;
  ContextControl::ToastPhoneMessage(Picture(), "Mail", "First", [&] { taps++; });
  Game.RunSeconds(2);
  // This toast begins 2 seconds after the first. At 2.5 seconds both are there, at 4.2 the first
  // has had its four seconds, and at 6.2 the second has had them, too. The tap in between runs the
  // action of the first toast.
  ContextControl::ToastPhoneMessage({.App = AppType::OfflineReward,
                                     .TitleTerm = "UI/OfflineReward",
                                     .MessageTerm = "UI/LogoutRewardFullPopup_Exp_0",
                                     .Parameters = {{"VALUE", "0"}}});
  Game.RunSeconds(0.5);
  ASSERT_EQ(toasts.Count(), 2);
  EXPECT_EQ(toasts[0]->MessageText.Get(), "First");
  Game.Press("Home/PhoneToasts/PhoneToast");
  EXPECT_EQ(taps, 1);
  Game.RunSeconds(1.7);
  ASSERT_EQ(toasts.Count(), 1);
  EXPECT_NE(toasts[0]->MessageText.Get(), "First");
  Game.RunSeconds(2);
  EXPECT_EQ(toasts.Count(), 0);
}

TEST_F(HomeScreenTest, TheFirstAmountWithALetterIsExplainedOnce) {
  constexpr int coldBrewQuest = 11;  // it costs 12a
  // Looks at the toasts that are there now, not at new ones. An old explanation would count again,
  // hence the wait before the last call.
  auto isExplainedAfter = [&](const BigNumber& coins) {
    Saved::CurrentCafe()->AddCoin(coins);
    Game.RunSeconds(0.2);
    return std::ranges::any_of(PhoneToastContext::Shared()->PhoneToasts, [](auto& toast) {
      return toast->MessageText.Get() == "1a is a thousand, 1b a million.";
    });
  };
  EXPECT_FALSE(isExplainedAfter({5, 1}));
  Saved::Quests()->SetMainQuestValue(0);  // the previous quest's progress
  // The sum added before this quest brings no explanation, and the one added after it does, so the
  // explanation waits for a quest whose price has a letter.
  QuestManager::Instance()->StartMainQuest(coldBrewQuest);
  EXPECT_TRUE(isExplainedAfter({1, 0}));
  Game.Shot("letters");
  Game.RunSeconds(5);  // until the toast has gone
  EXPECT_FALSE(isExplainedAfter({50, 1}));
}

TEST_F(HomeScreenTest, ALevelUpToastDisappearsWhenAWindowOpens) {
  auto& toast = *ContextOf<SystemMessageWindowContext>();
  toast.ToastLevelUpMessage("Water", 1, 1);
  Game.RunSeconds(0.5);
  EXPECT_EQ(toast.MessageAlpha.Get(), 1);
  UINavigation::Push(WindowName::CafeRoadmap);
  // The wait is kept short, so that the toast's disappearance is due to the window and not to the
  // end of its own time.
  Game.RunSeconds(0.1);
  EXPECT_EQ(toast.MessageAlpha.Get(), 0);
}

TEST_F(HomeScreenTest, ARefusedNickNameRestoresTheOldOne) {
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  auto& user = *ContextOf<MainWindowContext>()->UserInfo.Get();
  auto name = user.NickName.Get();
  Game.Press("Main/User/Edit");
  EXPECT_EQ(Canvas::Selected(), &OnScreen("Main/User/NickName")) << "it lets the player type";
  EXPECT_EQ(user.NickName.Get(), "") << "the player need not erase the guest's name";
  // Pressing something else ends the editing. The field is still empty then, and an empty name is
  // refused, so the old one returns. The press also opens a tooltip, which has to be closed before
  // the next step.
  Game.Press("Main/User/Level");
  EXPECT_EQ(user.NickName.Get(), name);
  Game.RunSeconds(0.5);
  Game.Press("Tooltip/Anywhere");
  Game.RunSeconds(0.5);
  // The space at the end is what gets this name refused, as the same name without it is accepted a
  // few lines below.
  user.NickName.Set("Mocha ");
  Game.Press("Main/User/Edit");
  Game.RunSeconds(0.5);
  EXPECT_EQ(user.NickName.Get(), name);
  user.NickName.Set("Mocha");
  Game.Press("Main/User/Edit");
  Game.RunSeconds(0.5);
  EXPECT_EQ(user.NickName.Get(), "Mocha");

  auto& field = *OnScreen("Main/User/NickName").Get<TextField>();
  // Typing adds to the name in the field: "Mocha" and "chino" become "Mochachino". The field was
  // emptied for the guest's name, but a name that the player chose is kept for further editing.
  field.Type("chino");
  field.Submit();
  Game.RunSeconds(0.5);
  user.Refresh();
  EXPECT_EQ(user.NickName.Get(), "Mochachino") << "the keyboard's own button is enough";

  Game.Press("Main/User/Edit");
  Game.RunSeconds(0.1);
  field.Type("s");
  // This press takes the focus from the field and hits the button, so the name could be sent
  // twice. A second request would find the name taken and show the warning about duplicates that
  // is excluded below.
  Game.Press("Main/User/Edit");
  Game.RunSeconds(0.5);
  user.Refresh();
  EXPECT_EQ(user.NickName.Get(), "Mochachinos") << "so is a touch elsewhere, and it asks once";
  EXPECT_NE(ContextOf<SystemMessageWindowContext>()->Message.Get(),
            ScriptLocalization::UI_Setting_Warning_Nickname::Duplicated());
}

TEST_F(HomeScreenTest, ALockedAppSaysWhenItUnlocks) {
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  ASSERT_TRUE(Finger::PressIn(*ContextOf<MainWindowContext>()->GetAppCellContext(AppType::Manager), "Off"));
  Game.RunSeconds(0.3);
  Game.Shot("phone_locked_app");
  EXPECT_EQ(ContextOf<SystemMessageWindowContext>()->Message.Get(), "Managers: 1300 fame in Cafe 2");
}

TEST_F(HomeScreenTest, OpeningUnavailableFeaturesDoesNothing) {
  // These calls go past the buttons, so the methods themselves must cope with a feature that isn't
  // available yet.
  HomePartOf<OfflineRewardButtonContext>()->OpenOfflineReward();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  PhoneApp::OpenWithPhone(AppType::OfflineReward);  // this app only shows toasts
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  HomeWindowContext::OpenTowerWindow();
  Game.RunSeconds(1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Construct");
  // With no focus mode to leave, this must not close the window that happens to be open.
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Construct") << "nothing was in focus";
  Game.Press("Phone/MainButton");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Main");
}

TEST_F(HomeScreenTest, ManyButtonsShareTheEdgesAndLeaveTheMiddleFree) {
  std::vector<SceneObject*> buttons;
  auto add = [&](const char* place, int count) {
    // The buttons are spawned into the real layouts, so these arrange them as they would arrange
    // the game's own. The four calls add 24 buttons, and five fixed parts of the screen join them
    // below.
    for (; count > 0; count--) buttons.push_back(&Assets::Get<Template>("facility_button").Spawn(&OnScreen(place)));
  };
  add("Home/LeftButtonLayout", 7);
  add("Home/RightTopButtonLayout", 8);
  add("Home/RightButtonLayout/Layout", 3);
  add("Home/TopButtonLayout", 6);
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 60);
  // The layouts need a moment to place the new buttons, and the chip of the buff has to appear
  // before it can be looked up.
  Game.RunSeconds(0.2);
  for (auto other : {"Home/PhoneButton", "Home/Buffs/Buff", "Home/MainQuest", "Home/Fame", "Home/Counters"})
    buttons.push_back(&OnScreen(other));

  // A share of 0 gives one corner of the button and 1 the opposite one. Dividing by the screen's
  // size turns both into fractions of the screen.
  auto corner = [](SceneObject* button, float share) {
    auto area = button->Get<Panel>()->Area();
    return vec2(button->ToWorld({area.X + area.Width * share, area.Y + area.Height * share, 0})) / Screen::Size();
  };
  auto overlaps = [&](SceneObject* button, vec2 low, vec2 high) {
    // Two areas overlap if each begins before the other ends, on both axes. The comparisons are
    // strict, so neighbours that share an edge pass: one that ends at 0.2 doesn't overlap one that
    // begins there.
    return glm::all(glm::lessThan(corner(button, 0), high)) && glm::all(glm::greaterThan(corner(button, 1), low));
  };
  for (auto button : buttons) {
    SCOPED_TRACE(button->Parent()->Name);
    EXPECT_FALSE(overlaps(button, {0.2, 0.15}, {0.8, 0.75})) << "the cafe";
    for (auto other : buttons)
      EXPECT_TRUE(other == button || !overlaps(button, corner(other, 0), corner(other, 1))) << other->Parent()->Name;
  }
}

TEST_F(HomeScreenTest, ABadgeShowsOnItsButtonItsAppAndThePhone) {
  SimulatedPlayer(Game).PlayToHome(2);
  auto cafe = Saved::CurrentCafe();
  // Play has earned coins that may have lit the badge already. An empty purse gives a known start,
  // and the coins added afterwards must light the app, its button and the phone.
  cafe->SubtractCoin(cafe->Coin);
  Game.RunSeconds(0.1);
  auto& app = *ContextOf<MainWindowContext>()->GetAppCellContext(AppType::Facility);
  EXPECT_FALSE(app.IsNotificationOn.Get());
  cafe->AddCoin(BigNumber(1, 5));
  Game.RunSeconds(0.1);
  EXPECT_TRUE(app.IsNotificationOn.Get());
  EXPECT_TRUE(Game.IsShown("Home/Facility/Badge"));
  EXPECT_TRUE(Game.IsShown("Home/PhoneButton/Badge"));
}

TEST_F(HomeScreenTest, TheHudIsHiddenDuringAStory) {
  auto& alpha = ContextOf<HomeWindowContext>()->HudAlpha;
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, 100, false);
  Game.RunSeconds(1);
  EXPECT_EQ(alpha.Get(), 0);
  // Ending the story must bring the HUD back by itself, as nothing else here restores it.
  StoryManager::Instance()->KillStory(false, false);
  Game.RunSeconds(1);
  EXPECT_EQ(alpha.Get(), 1);
}

TEST_F(HomeScreenTest, OnlyACollectedRewardRaisesTheNextAdMultiplier) {
  auto& window = *ContextOf<OfflineRewardWindowContext>();
  // A timer that has just begun holds no reward, so the first GetReward must leave the button's
  // text alone. After an added hour there is something to collect, and the text must change.
  // Refresh is needed before each reading.
  GameLogic::GetDutchTowerLogic(0).InitializeTimer();
  window.Refresh();
  auto first = window.AdRewardButtonText.Get();
  window.GetReward();
  window.Refresh();
  EXPECT_EQ(window.AdRewardButtonText.Get(), first) << "there was nothing to collect yet";
  GameLogic::GetDutchTowerLogic(0).AddTimerPassedSeconds(3600);
  window.GetReward();
  window.Refresh();
  EXPECT_NE(window.AdRewardButtonText.Get(), first);
}

TEST_F(SignboardRules, ASignboardReplacesInvalidPieces) {
  LogoContext logo;
  struct {
    // The first row has numbers outside both ranges. The second has numbers from the wrong range:
    // 20001 is a color but no symbol, and 10001 is neither a back nor a color. The third is valid
    // and stays as it is. One logo serves all rows, so each Refresh must replace what the last one
    // left.
    int Symbol, Back, Color, ShownSymbol, ShownBack, ShownColor;
  } const cases[] = {{5, 0, 0, 10000, 20005, 20001},
                     {20001, 10001, 10001, 10000, 20005, 20001},
                     {10002, 20002, 20003, 10002, 20002, 20003}};
  for (auto& test : cases) {
    logo.Refresh(test.Symbol, test.Back, test.Color);
    EXPECT_EQ(logo.SymbolIndex, test.ShownSymbol);
    EXPECT_EQ(logo.BackColorIndex, test.ShownBack);
    EXPECT_EQ(logo.SymbolColorIndex, test.ShownColor);
  }
}

TEST_F(HomeScreenTest, AResetThatTheServerRefusesKeepsTheSave) {
  Game.Target = TargetServer::DEV;
  Game.Boot();
  SimulatedPlayer(Game).PlayToHome();
  // The cafe is looked up at each call, because a reset may replace the saved data.
  auto coins = [] { return Saved::CurrentCafe()->Coin; };
  auto reset = [&] {
    ContextOf<MainWindowContext>()->GetAppCellContext(AppType::Reset)->OpenApp();
    Game.RunSeconds(1);
    Game.Press("Confirm/Confirm");
    Game.RunSeconds(15);
  };
  auto before = coins();
  Faults::Fail("GameServer.Delete");
  reset();
  EXPECT_TRUE(SaveLoadFacade::IsSavable());
  // The cafe goes on earning while the reset is tried, so the coins may grow but must not shrink.
  EXPECT_GE(coins(), before);
  Faults::Clear();
  // The steps of reset are repeated by hand, because the second tap has to come before the
  // deletion is over.
  ContextOf<MainWindowContext>()->GetAppCellContext(AppType::Reset)->OpenApp();
  Game.RunSeconds(1);
  Game.Press("Confirm/Confirm");
  ContextOf<MainWindowContext>()->GetAppCellContext(AppType::Reset)->OpenApp();
  Game.RunSeconds(0.2);
  EXPECT_NE(SimulatedPlayer::TopWindow(), "Confirm") << "a tap while it deletes does nothing";
  Game.RunSeconds(15);
  EXPECT_TRUE(Saved::Towers()->TowerModelDict.Count() == 0) << "a new player";
}

TEST_F(HomeScreenTest, TheSavingsForTheNextLevelAreShownUntilItIsAffordable) {
  auto cafe = Saved::CurrentCafe();
  cafe->AddFame(1000);
  // The sequence crosses the limit in both directions, and exactly one of the two displays must be
  // visible each time.
  for (bool isRich : {true, false, true}) {
    if (isRich)
      cafe->AddCoin(BigNumber(10, 1));
    else
      cafe->SubtractCoin(cafe->Coin);
    Game.RunSeconds(0.1);
    EXPECT_EQ(Game.IsShown("Home/UpgradeButton"), isRich);
    EXPECT_EQ(Game.IsShown("Home/UpgradeSavings"), !isRich);
  }
}

TEST_F(HomeScreenTest, AMedalIsCelebratedOnce) {
  auto cafe = Saved::CurrentCafe();
  int celebrated = 0;
  // Whatever the start itself raises should be over before the counting begins.
  Game.RunSeconds(0.1);
  ContextOf<HomeWindowContext>()->Listen(ContextOf<HomeWindowContext>()->OnMedalWon, [&] { celebrated++; });
  // From zero, the sums are 400, 410 and 710. The first passes 350, the second passes nothing, and
  // the third passes 600, which makes two celebrations.
  for (int fame : {400, 10, 300}) {  // the first two medals take 350 and 600
    cafe->AddFame(fame);
    Game.RunSeconds(0.1);
  }
  EXPECT_EQ(celebrated, 2);
}

TEST_F(HomeScreenTest, ABeginnerWhoDoesNothingGetsAHint) {
  Saved::CurrentCafe()->AddCoin(BigNumber(1, 3));
  QuestManager::Instance()->AchieveMainQuest(MainQuestType::MakeDrip, 10);  // in case the quest asks for coffees
  // The tap comes first and restarts the idle time, so the seconds are counted from it. Half a
  // second is too short for a hint, and three are enough.
  auto idleFor = [&](double seconds) {
    PlayScript::Touch({270, 700});
    Game.RunSeconds(seconds);
  };
  idleFor(0.5);
  EXPECT_EQ(ContextControl::HighlightGuideCount(), 0);
  idleFor(3);
  EXPECT_GT(ContextControl::HighlightGuideCount(), 0);
  idleFor(0.2);
  EXPECT_EQ(ContextControl::HighlightGuideCount(), 0) << "even a short tap removes the hint";
  // No tap here: the player has to stay idle for the hint to return.
  Game.RunSeconds(3);
  EXPECT_GT(ContextControl::HighlightGuideCount(), 0);
  idleFor(0.2);
  QuestGuide::PointAt("Home/MainQuest", QuestGuide::Glance);  // as a tap on the quest does
  // The guide's own time runs out first, and the two seconds after it are for the hint to come
  // back.
  Game.RunSeconds(QuestGuide::Glance + 2);
  EXPECT_GT(ContextControl::HighlightGuideCount(), 0) << "the hints go on after that";
  ContextOf<HomeWindowContext>()->OpenPhone();
  Game.RunSeconds(0.5);
  EXPECT_EQ(ContextControl::HighlightGuideCount(), 0) << "the hint was for the home screen only";
}

}  // namespace
