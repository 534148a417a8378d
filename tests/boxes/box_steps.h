#pragma once

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/balance.h"
#include "tests/test_game.h"

// Fills everything that fills with time, while the cafe itself earns for only a moment.
inline void LetTimePass(TestGame& game, std::chrono::seconds time) {
  Saved::Times()->AddTimerPassedSecondsAll(time.count());
  game.RunSeconds(1.2);
}

// How long each box takes to fill, and the truck until it can be unloaded.
struct FillingTimes {
  DataTable::Config Config = Tables()->Config;
  std::chrono::seconds Tips{Config.TipBoxRewardMaxSecond}, Cheese{Config.CheeseBoxRewardMaxSecond},
      Jazz{Config.SpeedBoostBoxMaxSecond}, Truck{Config.PaidCheeseTowerMaxSecond};
  std::chrono::minutes SomeOnTruck{GameLogic::PaidCheeseTower().MinMinute()};
};

inline void ReceiveCheeseTruck() { GameLogic::Shop().GrantShopProduct(ProductId::SpecialFacility1); }
