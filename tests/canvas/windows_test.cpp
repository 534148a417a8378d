/*
 * Presses buttons of the real home layout by path and gathers the names of those that were
 * clicked, first uncovered and then under a popup.
 */
#include <gtest/gtest.h>

#include "tests/test_game.h"

// The real layouts, as a finger meets them.
TEST(Windows, HomeCanBePressedUntilAPopupCoversIt) {
  TestGame game;
  game.Boot();
  auto& home = Assets::Get<Template>("home").Spawn();
  Listener hears;
  std::string pressed;
  for (auto button : home.GetAll<Button>())
    hears.Listen(button->OnClick, [&, button] { pressed += button->Object().Name + " "; });
  for (auto path : {"Home/PhoneButton", "Home/UpgradeButton", "Home/WorldButton", "Home/Facility", "Home/Staffing"})
    game.Press(path);
  EXPECT_EQ(pressed, "PhoneButton UpgradeButton WorldButton Facility Staffing ");
  game.Expect("Home/Coin", "48.2K");

  auto& popup = Assets::Get<Template>("receive_item").Spawn();
  // Press throws while something covers the button, and works again once the popup is destroyed.
  EXPECT_THROW(game.Press("Home/PhoneButton"), std::runtime_error);
  game.Press("ReceiveItem/Confirm");
  popup.Destroy();
  game.Press("Home/PhoneButton");
}
