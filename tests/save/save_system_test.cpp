#include <gtest/gtest.h>

#include "services/faults.h"
#include "services/game_server.h"

#include "game/foundation/hashed_preferences.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"

namespace {

// A player's device with the save system on the local game server. `Restart` starts the program anew.
struct SaveSystem : testing::Test {
  std::string Folder = testing::TempDir() + "save_system";
  SaveSystem() {
    std::filesystem::remove_all(Folder);
    Restart("player");
  }
  ~SaveSystem() override {
    Faults::Clear();
    Program::Reset();
    Preferences::Close();
  }
  void Restart(const std::string& player) {
    Program::Reset();
    Preferences::Close();
    GameServer::SetFolder(Folder + "/server");
    Program::Start(CONTENT_FOLDER, Folder + "/" + player);
    BackendManager::Instance();
    GameServer::Connect();
    GameServer::SignInAsGuest();
  }
  bool Load() {
    auto loaded = SaveLoadFacade::InitializeController();
    for (int i = 0; i < 900 && !loaded.IsDone(); i++) Program::Step(0.05);
    if (loaded.IsDone() && loaded.Get()) SaveLoadFacade::EnableSave();
    return loaded.IsDone() && loaded.Get();
  }
  static void Step(int frames = 5) {
    for (int i = 0; i < frames; i++) Program::Step(0.05);
  }
};

TEST_F(SaveSystem, ANewPlayerGetsARowInEachTable) {
  ASSERT_TRUE(Load());
  for (auto& model : SaveDataController::Instance()->GetAllModels())
    EXPECT_FALSE(model->RowInDate.empty()) << EnumName(model->TableName());
  EXPECT_FALSE(Load()) << "a second start of the same tables is refused";
}

TEST_F(SaveSystem, ADamagedDeviceCopyLeadsToTheServersRow) {
  ASSERT_TRUE(Load());
  SaveLoadFacade::Backup(true, true);
  Step();
  HashedPreferences::SetString("CafeData", "{\"savedAt\":\"9999-01-01T00:00:00.000Z\",\"cf_mdls\":7");
  Restart("player");
  EXPECT_TRUE(Load());
}

TEST_F(SaveSystem, ALostOrFailedAnswerLeavesTheTableForTheNextSave) {
  ASSERT_TRUE(Load());
  SaveLoadFacade::Save(true, true);
  Step();
  auto model = SaveDataController::Instance()->GetModel<CafeDataModel>();
  EXPECT_FALSE(model->IsRemoteDirty);
  Faults::Fail("GameServer.Write");
  model->Changed(true);
  Step();
  EXPECT_TRUE(model->IsRemoteDirty);
  EXPECT_FALSE(model->IsLocalDirty);
  Faults::Clear();
  SaveLoadFacade::Save(true, true);
  model->Changed(false);  // after its parameters were taken
  Step();
  EXPECT_TRUE(model->IsRemoteDirty);
}

}  // namespace
