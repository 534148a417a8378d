#pragma once

#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/test_game.h"

// For all that fills; the cafe itself earns only for a moment.
inline void LetTimePass(TestGame& game, std::chrono::seconds time) {
  Saved::Times()->AddTimerPassedSecondsAll(time.count());
  game.RunSeconds(1.2);
}

inline void ReceiveCheeseTruck() { GameLogic::Shop().GrantShopProduct(ProductId::SpecialFacility1); }
