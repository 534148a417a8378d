/*
 * Plays a new game until the home window is on top, then checks the contexts behind it: buffs,
 * phone toasts and the player's name. The tests change state through the game's logic or a
 * context, press buttons by their path and read the result back from the same contexts after some
 * game time.
 */
#include <gtest/gtest.h>

#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/main_window_context.h"
#include "tests/simulated_player.h"

namespace {

struct HomeScreenTest : testing::Test {
  TestGame Game;
  void SetUp() override {
    Game.Boot();
    SimulatedPlayer player(Game);
    // Plays at least 4 rounds, even if Home is on top earlier, and at most 20. The assertion after
    // it catches a player who did not arrive.
    for (int i = 0; i < 20 && (i < 4 || player.TopWindow() != "Home"); i++) player.Play(0.25);
    ASSERT_EQ(player.TopWindow(), "Home");
  }
  template <class T>
  static std::shared_ptr<T> ContextOf() {
    return WindowContextContainer::Instance()->Get<T>();
  }
};

TEST_F(HomeScreenTest, ABuffHasALitChipUntilItsTimeIsOver) {
  auto& jazz = *ContextOf<HomeWindowContext>()->BuffContexts[1];
  EXPECT_FALSE(jazz.IsActive.Get());
  EXPECT_FALSE(jazz.SubBuffs[0]->IsPermanentTextShowing.Get()) << "what never began is not there for good";
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 91);
  EXPECT_TRUE(jazz.IsActive.Get());
  EXPECT_EQ(jazz.RemainTime.Get(), "1m 30s");
  Game.Press("Home/Buffs/Buff");
  EXPECT_TRUE(Game.IsShown("Home/Buffs/Buff/On/Line"));
  // 93 seconds outlast the 91 for which the buff was started.
  Game.RunSeconds(93);
  EXPECT_FALSE(jazz.IsActive.Get());
}

TEST_F(HomeScreenTest, EachPhoneToastStaysForFourSeconds) {
  auto& toasts = PhoneToastContext::Shared()->PhoneToasts;
  // Longer than the life of a toast, so those from the way here are gone.
  Game.RunSeconds(5);
  ASSERT_EQ(toasts.Count(), 0);
  int taps = 0;
  ContextControl::ToastPhoneMessage(Picture(), "Mail", "First", [&] { taps++; });
  Game.RunSeconds(2);
  ContextControl::ToastPhoneMessage({.App = AppType::OfflineReward,
                                     .TitleTerm = "UI/OfflineReward",
                                     .MessageTerm = "UI/LogoutRewardFullPopup_Exp_0",
                                     .Parameters = {{"VALUE", "0"}}});
  Game.RunSeconds(0.5);
  ASSERT_EQ(toasts.Count(), 2);
  EXPECT_EQ(toasts[0]->MessageText.Get(), "First");
  Game.Press("Home/PhoneToasts/PhoneToast");
  EXPECT_EQ(taps, 1);
  // The first toast is now about 4.2 seconds old and gone, the second about 2.2. Two more seconds
  // end that one as well.
  Game.RunSeconds(1.7);
  ASSERT_EQ(toasts.Count(), 1);
  EXPECT_NE(toasts[0]->MessageText.Get(), "First");
  Game.RunSeconds(2);
  EXPECT_EQ(toasts.Count(), 0);
}

TEST_F(HomeScreenTest, ARefusedNickNameGivesWayToTheOldOne) {
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  auto& user = *ContextOf<MainWindowContext>()->UserInfo.Get();
  auto name = user.NickName.Get();
  // The trailing space makes this name invalid. It is already in the context when the button is
  // pressed, so the refusal has to put the old name back.
  user.NickName.Set("Mocha ");
  Game.Press("Main/User/Edit");
  Game.RunSeconds(0.5);
  EXPECT_EQ(user.NickName.Get(), name);
  user.NickName.Set("Mocha");
  Game.Press("Main/User/Edit");
  Game.RunSeconds(0.5);
  EXPECT_EQ(user.NickName.Get(), "Mocha");
}

}  // namespace
