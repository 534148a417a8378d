/*
 * Follows the sign of the cafe from the logo window to the wall above the door: buying a paint,
 * confirming or dropping a draft, and paying for a change. The long test keeps one running account
 * of gems and free changes, so each block depends on what the blocks before it spent. The shorter
 * tests cover the tap on the sign itself and the habit that uses up the free change.
 */
#include <gtest/gtest.h>

#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/logo.h"
#include "game/devtools/habit.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/looks/logo_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

namespace {

constexpr int Brown = 20001, Green = 20002;

// Reads the saved ground colour, not the draft in the window; it is 0 until a first design is
// confirmed.
int StoredGround() { return Saved::User()->LogoBackColor; }

TEST(SignboardTest, PaintIsBoughtAndOnlyAChangeIsPaidFor) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Logo)});
  Item::AddItem({ItemType::Gem, 100});
  auto gems = [] { return Saved::Resources()->Gem(); };
  // Taken after the gift of 100 gems, so every later sum is counted from here.
  auto before = gems();
  auto press = [&](const std::string& path) {
    game.Press(path);
    game.RunSeconds(0.5);
  };
  auto pressGround = [&](int place) {
    Finger::PressIn(*ContextOf<LogoWindowContext>()->BackColorCells[place], "Button");
    game.RunSeconds(0.5);
  };
  EXPECT_FALSE(Scenes::FindFirst<Logo>()->Face->IsActive());
  press("Home/PhoneButton");
  press("Main/Logo");
  press("Logo/Contents/Confirm");
  // Confirming an unchanged design must leave the one free change alone.
  EXPECT_EQ(Saved::Resources()->LogoFreeChangeLimit, 1) << "nothing was changed";

  // The paint is not owned yet, so this press brings up the offer instead of choosing the colour.
  // After the purchase the same press chooses it.
  pressGround(2);
  game.Shot("logo_purchase");
  game.PressBack();
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Logo)) << "the back key closes only the offer";
  pressGround(2);
  press("Logo/Purchase/Confirm");
  // Presses the purchase again right after the confirmation; the gems below may have dropped by
  // one price only.
  ContextOf<LogoWindowContext>()->LogoPurchase.Get()->PressPurchaseButton();
  int piece = Tables()->LogoDict.at(Green).PriceAmount;
  EXPECT_EQ(gems(), before - piece);
  // The paint brings a free change with it: 1 + 1 = 2.
  EXPECT_EQ(Saved::Resources()->LogoFreeChangeLimit, 2);
  pressGround(2);
  game.Shot("logo_colors");
  press("Logo/Shapes");
  game.Shot("logo_symbols");
  press("Logo/Contents/Confirm");
  EXPECT_EQ(StoredGround(), Green);

  // Confirming green used one of the two free changes, and this takes the other, so the next
  // change has to be paid for.
  Saved::Resources()->AddLogoFreeChangeLimit(-1);
  press("Main/Logo");
  pressGround(0);
  press("Logo/Close");
  // Closing without confirming puts the shared design back to the saved one.
  EXPECT_EQ(LogoContext::Shared()->BackColorIndex, Green) << "the draft is gone";
  press("Main/Logo");
  pressGround(0);
  press("Logo/Contents/Confirm");
  game.Shot("logo_for_gems");
  EXPECT_TRUE(game.IsShown("Logo/Counters/Cell"));
  press("Confirm/Buttons/Confirm");
  // The whole bill: one paint and one paid change. The brown ground itself cost nothing.
  EXPECT_EQ(gems(), before - piece - Tables()->Config.LogoChangeGemPrice);

  game.Restart();
  EXPECT_EQ(StoredGround(), Brown);
  // After the restart the sign in the scene must be painted from the save.
  EXPECT_EQ(Scenes::FindFirst<Logo>()->Ground->Color, LogoContext::Shared()->BackColor.Get());
  EXPECT_TRUE(Scenes::FindFirst<Logo>()->Face->IsActive());
  game.Shot("logo_on_the_cafe");

  constexpr int anchor = 10027;
  Saved::Resources()->AddLogo(anchor);
  press("Home/PhoneButton");
  press("Main/Logo");
  EXPECT_EQ(ContextOf<LogoWindowContext>()->SymbolCells[1]->LogoIndex(), anchor) << "what the player has comes first";
}

TEST(SignboardTest, ATapOnTheSignOpensItsWindow) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Logo)});
  auto sign = Scenes::FindFirst<Logo>()->Object().Position();
  CameraManager::Instance()->Move(vec3(0, 60, -119), 0.1f);
  // The point to touch is worked out from the camera, so the camera has to come to rest first.
  game.RunSeconds(1);
  game.Shot("sign");
  PlayScript::Touch(CameraManager::Instance()->ScreenPointOf(sign));
  game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Logo));
}

TEST(SignboardTest, TheSimulatedPlayerUsesTheFreeChange) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Logo)});
  SimulatedPlayer(game, {"SignboardHabit"}).PlayUntil([] { return StoredGround() != 0; });
  // The habit confirmed a design by means of the free change, which went from 1 to 0.
  EXPECT_EQ(Saved::Resources()->LogoFreeChangeLimit, 0);
}

}  // namespace
