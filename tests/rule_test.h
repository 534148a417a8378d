#pragma once

#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/logic/game_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"
#include "tests/blank_scene.h"
#include "tests/data/tables.h"

// Tests the rules of the game on the real tables and a new player's save, without a server, a floor or windows. It
// starts in a tenth of a second; the whole game takes two.
struct RuleTest : testing::Test {
  std::string Folder = testing::TempDir() + "rule_test";

  RuleTest() {
    std::filesystem::remove_all(Folder);
    Program::Start(CONTENT_FOLDER, Folder, BlankScene);
    SetTime(12, 0, 0);  // before anything stores the time
    if (DataContainer::Instance()->CafeDict.empty()) LoadTables(RealTables());
    SaveDataController::Instance()->ResolveTo({});
    Step();
    GameLogic::Initialize();
    SetTime(12, 0, 0);
  }
  ~RuleTest() override { Program::End(); }

  static void SetTime(int hour, int minute, int second, int day = 1) {
    Clock::Set(DateTime::Of(2024, 5, day, hour, minute, second, DateTime::Utc), TimeSpan(0));
  }
  // Opens the second cafe with all its towers.
  static void EnterSecondCafe() {
    constexpr int cafe = 1;
    Saved::Cafes()->PurchaseCafe(cafe);
    Saved::Cafes()->SetCurrentCafeIndex(cafe);
    for (int seat = cafe * 1000; auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
      if (order.CafeId() == cafe) Saved::Towers()->AddTower(seat++, order);
  }
  static void Step(int frames = 2) {
    for (int i = 0; i < frames; i++) Program::Step(0.05);
  }
};
