#pragma once

#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"
#include "game/server/backend_manager.h"
#include "tests/data/tables.h"

// The tables of a new player, on the real content, without a server.
struct SaveTablesTest : testing::Test {
  std::string Folder = testing::TempDir() + "save_tables";

  SaveTablesTest() {
    std::filesystem::remove_all(Folder);
    Program::Start(CONTENT_FOLDER, Folder);
    if (DataContainer::Instance()->CafeDict.empty()) LoadTables(RealTables());
    SaveDataController::Instance()->ResolveTo({});
    Step();
    GameLogic::Initialize();
    SetTime(12, 0, 0);
  }
  ~SaveTablesTest() override { Program::End(); }

  static void SetTime(int hour, int minute, int second, int day = 1) {
    Clock::Set(DateTime::Of(2024, 5, day, hour, minute, second, DateTime::Utc), TimeSpan(0));
  }
  static void Step(int frames = 2) {
    for (int i = 0; i < frames; i++) Program::Step(0.05);
  }
};
