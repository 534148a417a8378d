#include <gtest/gtest.h>

#include "services/faults.h"
#include "services/game_server.h"

#include "game/foundation/hashed_preferences.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"
#include "tests/blank_scene.h"
#include "tests/data/tables.h"

namespace {

// A device with the save system and the local game server. `Restart` also switches to another device.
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
    Program::Start(CONTENT_FOLDER, Folder + "/" + player, BlankScene);
    if (DataContainer::Instance()->CafeDict.empty()) LoadTables(RealTables());
    BackendManager::Instance();
    GameServer::Connect();
    GameServer::SignInAsGuest();
  }
  static Task<bool> GoOnFromTheServer(CafeSummary, CafeSummary) { co_return false; }
  bool Load() {
    auto loaded = SaveLoadFacade::InitializeController({.KeepCafeOfDevice = GoOnFromTheServer});
    for (int i = 0; i < 900 && !loaded.IsDone(); i++) Program::Step(0.05);
    if (loaded.IsDone() && loaded.Get()) SaveLoadFacade::EnableSave();
    return loaded.IsDone() && loaded.Get();
  }
  static void Step(int frames = 5) {
    for (int i = 0; i < frames; i++) Program::Step(0.05);
  }
  static int StoredGems(bool isRemote) {
    auto loaded = SaveDataController::Load(isRemote, false, {SaveDataName::ResourceData});
    while (!loaded.IsDone()) Step(1);
    auto models = SaveDataController::MakeSaveDataModelsWith(loaded.Get().Payloads);
    return static_cast<ResourceDataModel&>(*models.at(0)).Gem();
  }
};

TEST_F(SaveSystem, ANewPlayerGetsARowInEachTable) {
  ASSERT_TRUE(Load());
  for (auto& model : SaveDataController::Instance()->GetAllModels())
    EXPECT_FALSE(model->RowInDate.empty()) << EnumName(model->TableName());
  EXPECT_FALSE(Load()) << "a second start of the same tables is refused";
}

TEST_F(SaveSystem, ADamagedDeviceCopyIsReplacedByTheServersRow) {
  ASSERT_TRUE(Load());
  SaveLoadFacade::Backup(true, true);
  Step();
  HashedPreferences::SetString("CafeData", "{\"savedAt\":\"9999-01-01T00:00:00.000Z\",\"cf_mdls\":7");
  Restart("player");
  EXPECT_TRUE(Load());
}

TEST_F(SaveSystem, ATableThatWasNotSavedStaysDirty) {
  ASSERT_TRUE(Load());
  SaveLoadFacade::Save(true, true);
  Step();
  auto model = SaveDataController::Instance()->GetModel(SaveDataName::CafeData);
  EXPECT_FALSE(model->IsRemoteDirty);
  Faults::Fail("GameServer.Write");
  model->Changed(true);
  Step();
  EXPECT_TRUE(model->IsRemoteDirty);
  EXPECT_FALSE(model->IsLocalDirty);
  Faults::Clear();
  SaveLoadFacade::Save(true, true);
  model->Changed(false);  // after the request has copied the data
  Step();
  EXPECT_TRUE(model->IsRemoteDirty);
}

// The program is not told before it ends, as when a phone kills it.
TEST_F(SaveSystem, ProgressSurvivesAKillAndReachesAnotherDevice) {
  auto hasProgress = [&] {
    auto tower = Saved::Towers()->GetTowerModel(1);
    return Saved::CurrentCafe()->Coin == BigNumber(1.5, 4) && tower && tower->Level == 3 &&
           Saved::Resources()->Gem() == 5;
  };
  ASSERT_TRUE(Load());
  GameServer::Link(AccountType::Google, "Google:player");
  Saved::CurrentCafe()->AddCoin({1.5, 4});
  Step(1);
  Saved::Towers()->AddTower(1, *DataContainer::Instance()->GetBuildOrder(0, 20000, 0));
  Saved::Towers()->LevelUpTower(1, 2);
  Saved::Resources()->AddGem(0, 5, {}, "");
  Step();

  Restart("player");
  ASSERT_TRUE(Load());
  EXPECT_TRUE(hasProgress());

  Restart("another device");
  GameServer::SignIn(AccountType::Google, "Google:player");
  ASSERT_TRUE(Load());
  EXPECT_TRUE(hasProgress());
}

// A player buys products for gems on two devices. Whenever one is killed, no spent gem comes back and no paid product
// is lost.
struct TwoDevices : SaveSystem {
  static constexpr int Gems = 1000, Price = 10, Product = 200100;

  void Start(const std::string& device) {
    Restart(device);
    GameServer::SignIn(AccountType::Google, "Google:player");
    ASSERT_TRUE(Load());
    SaveLoadFacade::Backup(true, true);
    ASSERT_EQ(Saved::Resources()->Gem() + Price * Bought(), Gems) << device;
  }
  static int Bought() { return Saved::Shop()->GetPurchaseCount(Product); }
  static void Buy() {
    Saved::Resources()->SubtractGem(Price, {}, "");
    Saved::Shop()->AddPurchaseCount(Product);
  }
  void SetUp() override {
    Restart("phone");
    GameServer::SignIn(AccountType::Google, "Google:player");
    ASSERT_TRUE(Load());
    Saved::Resources()->AddGem(0, Gems, {}, "");
    SaveLoadFacade::Backup(true, true);
    Step();
  }
};

TEST_F(TwoDevices, NeverMixTheirSavesWhenKilled) {
  for (int frames : {1, 2, 3, 4, 5, 6})
    for (auto device : {"phone", "tablet", "tablet", "phone"}) {
      SCOPED_TRACE(fmt::format("the {} after {} frames", device, frames));
      Start(device);
      Buy();
      SaveLoadFacade::Backup(true, true);  // more tables than fit into one transaction
      Step(frames);
    }
  Start("tablet");
  EXPECT_GT(Bought(), 12);
}

TEST_F(TwoDevices, ContinueFromTheOneThatTookOver) {
  Start("phone");
  Step();
  Start("tablet");
  Buy();
  Step();
  Restart("phone");  // does not know of the tablet's progress, and plays on
  SaveDataController::Instance()->InitializeWithLocalData();
  SaveLoadFacade::EnableSave();
  Saved::CurrentCafe()->AddCoin({1, 4});
  Step();
  Start("phone");
  EXPECT_EQ(Bought(), 1);
}

TEST_F(SaveSystem, OfflineProgressIsSavedOnTheDeviceAndLaterOnTheServer) {
  ASSERT_TRUE(Load());
  auto resources = Saved::Resources();
  Listener listener;
  int told = 0;
  listener.Listen(SaveDataController::Instance()->OnPropertySettled, [&](ChangeEventType, const std::any&) { told++; });
  Faults::Fail("Device.IsOnline");
  resources->AddGem(0, 5, {}, "");
  Step();
  EXPECT_EQ(told, 1) << "counters on the screen are updated";
  EXPECT_EQ(StoredGems(false), 5);

  EXPECT_TRUE(resources->IsRemoteDirty);
  Faults::Clear();
  Step();
  EXPECT_EQ(StoredGems(true), 5);
}

TEST_F(SaveSystem, ABackupSavesOnlyTheGivenTables) {
  ASSERT_TRUE(Load());
  SaveLoadFacade::DisableSave();
  Saved::Resources()->AddUnchargedGem(5);
  SaveLoadFacade::Backup(false, false, {SaveDataName::CafeData});
  EXPECT_EQ(StoredGems(false), 0);
  SaveLoadFacade::Backup(false, false, {SaveDataName::ResourceData});
  SaveLoadFacade::Dispose();
  SaveDataController::Instance()->InitializeWithLocalData();
  EXPECT_EQ(Saved::Resources()->UnchargedGem, 5);
}

TEST_F(SaveSystem, ReplacingTablesByThemselvesKeepsUnsavedChanges) {
  ASSERT_TRUE(Load());
  auto controller = SaveDataController::Instance();
  auto resources = Saved::Resources();
  resources->AddChargedGem(5);
  EXPECT_TRUE(SaveLoadFacade::ResolveTo(controller->GetAllModels()).IsDone());
  EXPECT_TRUE(controller->HasCriticalChanges()) << "the change still has to be saved";
  Step();
  EXPECT_EQ(resources->ChargedGem, 5);

  SaveLoadFacade::ResolveTo(SaveDataController::MakeDefaultSaveDataModels());
  Step();
  EXPECT_EQ(Saved::Resources()->Gem(), 0);
}

}  // namespace
