/*
 * Adds the roastery's common steps to LateGame: entering it, waiting for a window and tapping
 * through a roast's result. The steps build on WaitFor, so each starts once its window is there.
 */
#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/progression/roastery/roastery_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"

// A game with enough fame for the roastery.
struct RoasteryGame : LateGame {
  static inline const int Fame = FameFor(ContentType::Roasting);
  static std::chrono::hours SaleTime() { return std::chrono::hours(Tables()->RoastConfig.BeanPackagingDuration); }

  void WaitFor(WindowName window) {
    // A window can be current while the scene still moves, so both are awaited. The extra 0.4
    // seconds let it settle before a press.
    RunUntil([=] { return UINavigation::IsCurrent(window) && !SceneControl::IsSceneMoving(); });
    RunSeconds(0.4, 0.1);
  }
  void EnterRoastery() {
    Press("Home/RoasteryButton/Button");
    WaitFor(WindowName::RoastHome);
  }
  // The first tap only skips the card's animation.
  void TapThroughResult() {
    WaitFor(WindowName::RoastingResult);
    Press("RoastingResult/Anywhere");
    Shot("result");
    Press("RoastingResult/Anywhere");
    RunSeconds(0.4, 0.1);
  }
};
