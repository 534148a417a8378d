/*
 * Checks that cached assets can be found while a load holds them and are freed when the last
 * holder lets go. The fixture writes a small set of content whose labels overlap on purpose.
 * Freeing needs a few runs of the game loop, so the tests call Run before they count what is left
 * in memory.
 */
#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/app/assets/asset_auto_spawner.h"
#include "game/app/assets/reference_container.h"
#include "tests/app/bundles.h"

namespace {

struct AssetCacheTest : testing::Test, BundledContent {
  using BundledContent::Run;
  AssetCacheTest() {
    // 1_Tea has two labels, so that two loads can hold it at once. 2_Bun and 2_Pie share a label
    // and the number before the underscore, which makes them clash as keys.
    Write("sprites/icons.xml",
          "<assets labels='Look'><sprite name='Icons[coin]' labels='Coin'/><sprite name='Icons'/>"
          "<sprite name='1_Tea' labels='Food Drink'/><sprite name='2_Bun' labels='Food Baked'/>"
          "<sprite name='2_Pie' labels='Baked'/></assets>");
    // Only the lamp has both marks and the label of the room: spark lacks INSTANTIATE and tree
    // lacks Room, so the spawner must copy the lamp alone.
    Write("models/lamp.xml", "<template labels='AUTOLOAD INSTANTIATE Room'/>");
    Write("models/spark.xml", "<template labels='AUTOLOAD Room'><SelfDestruct lifetime='1'/></template>");
    Write("models/tree.xml", "<template labels='AUTOLOAD INSTANTIATE'/>");
    Write("scenes/Room.xml", "<scene><AssetAutoSpawner labelsToAutoLoad='Room'/></scene>");
    Start();
  }
  static AssetCache::LoadHandle Load(const std::string& key) {
    auto handle = AssetCache::LoadAsync({key}, MergeMode::None);
    handle.Shared().IsSeen = true;
    Run();
    return handle;
  }
};

TEST_F(AssetCacheTest, AnAssetIsFreedWhenTheLastLoadIsCleared) {
  auto food = Load("Food");
  auto drink = Load("Drink");
  // A weak pointer shows when the picture is gone without keeping it alive.
  std::weak_ptr tea = AssetCache::GetAsset<Picture>("1_Tea").Data();
  // The second time must only be logged. If it released anything, the tea would be lost although
  // the other load still holds it.
  for (int time = 0; time < 2; time++) AssetCache::ClearCache(food);
  EXPECT_TRUE(HasLogged("No cached assets found for this handle"));
  EXPECT_FALSE(AssetCache::GetAsset<Picture>("2_Bun"));
  EXPECT_TRUE(AssetCache::GetAsset<Picture>("1_Tea"));

  AssetCache::ClearCache(drink);
  food = drink = {};
  Run();
  EXPECT_TRUE(tea.expired());
  EXPECT_EQ(Assets::CountInMemory(), 0);
}

TEST_F(AssetCacheTest, AFailedOrRepeatedLoadLeaksNothing) {
  auto drink = AssetCache::LoadAsync({"Drink"}, MergeMode::None);
  // The same keys are refused while their first load is still under way, and so is an empty list.
  EXPECT_TRUE(AssetCache::LoadAsync({"Drink"}, MergeMode::None).HasFailed());
  EXPECT_TRUE(AssetCache::LoadAsync({}, MergeMode::None).HasFailed());
  Run();
  Faults::Fail("Assets.Load");
  EXPECT_TRUE(Load("Food").HasFailed());
  // The failed load of Food must not have kept a hold on the tea, so clearing Drink is enough to
  // remove it.
  AssetCache::ClearCache(drink);
  EXPECT_FALSE(AssetCache::GetAsset<Picture>("1_Tea"));
}

TEST_F(AssetCacheTest, FindsSubAssetsAndGuids) {
  Load("Coin");
  EXPECT_TRUE(HasLogged("Main asset caching is implicitly requested by sub asset: Icons"));
  EXPECT_EQ(AssetCache::GetAsset<Picture>("Icons[coin]").Address(), "Icons[coin]");
  // The guid stands for the whole sheet; a sprite within it needs its name as well.
  auto guid = AssetStore::Locate({"Icons"}, MergeMode::None).at(0).Guid();
  EXPECT_EQ(AssetCache::GetAsset<Picture>(AssetReference{guid}).Address(), "Icons");
  EXPECT_EQ(AssetCache::GetAsset<Picture>(AssetReference{guid, "coin"}).Address(), "Icons[coin]");
  EXPECT_FALSE(AssetCache::GetSubAsset<Picture>("Icons", "gem"));
  EXPECT_FALSE(AssetCache::GetAsset<Template>("Icons"));
  EXPECT_EQ(Logged.back(), "Cached asset found for key(Icons) but asset is not of type Template");
}

TEST_F(AssetCacheTest, ASpawnerCopiesMarkedTemplatesAndFreesThemWithItsScene) {
  Scenes::Load("Room");
  Run(4);
  EXPECT_TRUE(Scenes::FindObject("lamp"));
  EXPECT_FALSE(Scenes::FindObject("spark") || Scenes::FindObject("tree"));
  auto spark = AssetStore::Instantiate("spark").Wait();
  // Its lifetime of 1 passes during these runs, and the pointer to it turns empty.
  Run(12);
  EXPECT_FALSE(spark);
  Scenes::Unload("Room");
  Run(3);
  EXPECT_EQ(Assets::CountInMemory(), 0);
}

TEST_F(AssetCacheTest, ASpawnerDestroyedWhileLoadingLeaksNothing) {
  // The delay keeps the load unfinished after five runs, so the scene is unloaded in the middle of
  // it. The 60 runs that follow let the load end with nobody waiting for it.
  Faults::Delay(1);
  Scenes::Load("Room");
  Run(5);
  Scenes::Unload("Room");
  Run(60);
  AssetStore::Release();
  Run();
  EXPECT_EQ(Assets::CountInMemory(), 0);
  EXPECT_FALSE(HasLogged("No cached assets"));

  Scenes::Load("Room");
  Run(5);  // the program ends while it is loading, and nothing may leak
}

struct Pantry : ReferenceContainer {
  ReferenceDict<int, Picture> Pictures;
  void InitializeReferences() override {}
  void Fill(const std::string& label) {
    // The key is the number before the underscore, so "2_Bun" is stored under 2.
    GetAssetDictByLabel(Pictures, {"Look", label}, ReferenceKeyPolicy::UseBeforeFirstUnderScore);
  }
};

TEST_F(AssetCacheTest, AContainerRefusesWrongNamesAndFreesItsAssetsWithItsObject) {
  auto& pantry = SceneObject::Create("Pantry").Add<Pantry>();
  pantry.Fill("Food");
  EXPECT_EQ(pantry.Pictures.Get(2).Name(), "2_Bun");
  EXPECT_FALSE(pantry.Pictures.Get(3));
  // Baked gives the key 2 twice, Coin has no number before an underscore, and Nothing matches no
  // asset.
  for (auto label : {"Baked", "Coin", "Nothing"}) EXPECT_THROW(pantry.Fill(label), std::runtime_error) << label;
  pantry.Object().Destroy();
  Run();
  EXPECT_EQ(Assets::CountInMemory(), 0);
}

}  // namespace
