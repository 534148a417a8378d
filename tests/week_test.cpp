/*
 * Lets a simulated player live through a week on one save and checks the amounts in it after each
 * session. Between sessions the save is written and the game booted again with the hours away, so
 * progress has to survive both.
 */
#include <gtest/gtest.h>

#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_load_facade.h"
#include "tests/simulated_player.h"

namespace {

using std::chrono::hours;

void ExpectSoundAmounts() {
  auto save = SaveDataContainer::Instance();
  auto purse = save->ResourceDataModel();
  for (int amount : {purse->Cash, purse->Gem(), purse->ManagerToken, purse->PrestigeToken, purse->InteriorToken})
    EXPECT_GE(amount, 0);
  // An infinite mantissa would pass the comparison with 0, so it is ruled out separately.
  for (auto& cafe : save->CafeDataModel()->CafeModelDict)
    for (auto& amount : {cafe.Coin, cafe.MouseCoin})
      EXPECT_TRUE(std::isfinite(amount.Mantissa) && amount.Mantissa >= 0);
}

// From a new save: a long first evening, then three visits a day, with the game closed between them.
TEST(Week, LeadsThroughARenovationToTheThirdCafe) {
  constexpr int days = 7;
  // The point in 70. keeps the fraction: a visit is 23.3 minutes, not 23.
  constexpr double firstEvening = 150, visit = 70. / 3;  // minutes
  TestGame game;
  Listener hears;
  // Listens before the first boot, so errors while booting count as well.
  hears.Listen(Log::OnWritten, [](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) ADD_FAILURE() << text << ", in the window " << SimulatedPlayer::TopWindow();
  });
  game.Boot();
  SimulatedPlayer player(game);
  auto play = [&](double minutes) {
    player.Play(minutes);
    ExpectSoundAmounts();
  };
  play(firstEvening);
  for (int day = 2; day <= days; day++) {
    // 23 hours away and 70 minutes of visits make a day.
    for (auto away : {hours(13), hours(5), hours(5)}) {
      SaveLoadFacade::Backup(false, false).Wait();
      game.Boot(away);
      play(visit);
    }
  }
  EXPECT_TRUE(GameLogic::Cafe().DidPrestigeAtLeastOnce());
  EXPECT_TRUE(GameLogic::Cafe().CalculateCoinIncomePerSecond(2).HasValue());
}

}  // namespace
