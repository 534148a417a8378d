/*
 * Runs a whole game against a server kept in a folder and compares the coins of the current cafe
 * on the device with those in the player's server row. Start boots the game and remembers the row,
 * and Earn adds coins while confirming that the server still lacks them. A test then pauses or
 * ends the program and looks at the server again.
 */
#include <gtest/gtest.h>

#include "services/game_server_store.h"

#include "game/save/models/cafe_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "tests/late_game.h"

namespace {

// Earning coins sends no request. The server gets them when the player leaves.
struct Leaving : testing::Test {
  LateGame Game;
  std::string Player;

  void SetUp() override { Start(); }
  void Start() {
    Game.Boot(std::chrono::minutes(1));
    Game.RunUntil(SaveLoadFacade::IsSavable);
    Game.RunSeconds(1);
    Player = GameServer::UserRow();
  }
  std::string Earn() {
    Saved::CurrentCafe()->AddCoin({1.5, 4});
    Game.RunSeconds(0.2);
    auto coins = Saved::CurrentCafe()->Coin.ToInvariantString();
    EXPECT_NE(CoinsOnServer(), coins);
    return coins;
  }
  std::string CoinsOnServer() const {
    return GameServerStore(GameServer::Folder()).Rows("CafeData", Player, 1).at(0).at("cf_mdls").at(0).at("c");
  }
};

TEST_F(Leaving, SendsChangesBeforeTheNextFrame) {
  auto coins = Earn();
  Program::OnPaused.Raise(true);
  EXPECT_EQ(CoinsOnServer(), coins);
  Program::OnPaused.Raise(false);
  coins = Earn();
  Program::End();
  EXPECT_EQ(CoinsOnServer(), coins);
}

TEST_F(Leaving, SendsLostChangesAgainAtTheNextStart) {
  auto coins = Earn();
  Faults::Lose("GameServer.Write");
  Program::End();
  EXPECT_NE(CoinsOnServer(), coins);
  // Without this the new start would lose its write as well, and the server could not catch up.
  Faults::Clear();
  Start();
  EXPECT_EQ(CoinsOnServer(), Saved::CurrentCafe()->Coin.ToInvariantString());
}

}  // namespace
