/*
 * Takes bundles from the server into the player's folder and loads assets from them, through the
 * store itself, its facade, a request that asks the player first, and the cloud. The fixture boots
 * once, and tests boot again to stand for the next run of the game with the downloaded files still
 * there. Faults break single calls, to show that a failed step leaves nothing half done and can be
 * repeated.
 */
#include <gtest/gtest.h>

#include "services/bundle_server.h"
#include "services/faults.h"

#include "game/app/assets/asset_download_request.h"
#include "game/app/assets/asset_store_facade.h"
#include "game/app/assets/cloud_asset_store.h"
#include "tests/app/bundles.h"

namespace {

struct AssetStoreTest : testing::Test, BundledContent {
  using BundledContent::Run;
  AssetStoreTest() { Boot(); }

  // Updates the catalogue and clears out unused bundles, so changes to the content written before
  // this call take effect.
  void Boot() {
    Start();
    ASSERT_TRUE(
        Awaited(AssetStoreFacade::InitializeAsync({.UpdateCatalogsManually = true, .ReleaseUnusedCaches = true})));
  }
  // The bytes still to be downloaded for a key, and 0 once its bundle is in the cache.
  static int64_t Missing(const std::string& key) { return AssetStore::GetDownloadSize({key}).Wait(); }
  // Takes the first bundle, so it is meant for tests that have fetched just one; with none, at()
  // throws.
  static std::string CachedFile() { return Files::Folder() + "/assets/bundles/" + CachedBundleFiles().at(0); }
};

TEST_F(AssetStoreTest, ABundleCanBeLoadedAfterItsDownloadAndIsKept) {
  EXPECT_TRUE(Assets::Get<Template>("hut")) << "it ships with the game";
  EXPECT_FALSE(Assets::Get<Template>("igloo"));
  EXPECT_THROW(Assets::Load<Picture>("Sun").Wait(), std::runtime_error);
  EXPECT_THROW(Awaited(Scenes::Load("Pole")), std::runtime_error);

  auto size = Missing("Scene/Pole");
  EXPECT_EQ(Missing("North"), size) << "the shared file needs no second bundle";
  auto download = AssetStore::DownloadDependencies({"Scene/Pole"}, MergeMode::Union);
  // One run leaves the download unfinished, so that its progress can be seen between nothing and
  // the full size.
  Run();
  EXPECT_GT(download.Status->DownloadedBytes, 0);
  EXPECT_LT(download.Status->DownloadedBytes, size);
  Awaited(download.Done);
  EXPECT_EQ(std::filesystem::file_size(CachedFile()), size);

  // The first pass uses the bundle right after its download, the second after a new start, when it
  // must come from the disk.
  for (bool isNextRun : {false, true}) {
    if (isNextRun) Boot();
    EXPECT_EQ(Missing("North"), 0);
    EXPECT_TRUE(Assets::Get<Template>("igloo") && Assets::Get<Picture>("Sun"));
    EXPECT_NO_THROW(Awaited(AssetStore::LoadScene("North", false)));
    // Nothing has fetched this one, so a download must not make other bundles available.
    EXPECT_FALSE(Assets::Get<Template>("palm"));
  }
}

TEST_F(AssetStoreTest, AChangedBundleIsDownloadedAgainAndReplacesTheOldOne) {
  FetchBundle("South");
  FetchBundle("North");
  Write("models/igloo.xml", "<template labels='North' tag='new'/>");
  Boot();
  // The old version of North has been removed at the start and the new one is not fetched yet, so
  // South is the only bundle left.
  EXPECT_EQ(CachedBundleFiles().size(), 1);
  EXPECT_EQ(Missing("South"), 0);
  EXPECT_FALSE(Assets::Get<Template>("igloo"));
  FetchBundle("North");
  EXPECT_EQ(Assets::Get<Template>("igloo").Spawn().Tag, "new");

  Write("models/igloo.xml", "<template labels='North' tag='newer'/>");
  // This is done without Boot, because the facade would update the catalogue and the newer version
  // would then count as missing.
  Start();
  AssetStore::Initialize().Wait();
  EXPECT_EQ(Assets::Get<Template>("igloo").Spawn().Tag, "new") << "without an update, the downloaded version is used";
}

TEST_F(AssetStoreTest, IncompleteAndDamagedBundlesAreNotUsed) {
  auto size = Missing("North");
  auto download = AssetStore::DownloadDependencies({"North"}, MergeMode::Union);
  Run();
  // The fault is set after the download has begun, so it breaks off halfway, and no part of it may
  // remain in the cache.
  Faults::Fail("Bundles.Download");
  EXPECT_THROW(Awaited(download.Done), std::runtime_error);
  EXPECT_TRUE(CachedBundleFiles().empty());

  Faults::Clear();
  FetchBundle("North");
  auto file = CachedFile();
  // One changed character keeps the length of the file, so the damage can only be noticed from its
  // contents.
  Files::Write(file, Files::Read(file)->replace(100, 1, "?"));
  Files::Write(file + ".new", "cut off while it was written");
  Files::Write(Files::Folder() + "/assets/catalog.json", "damaged");
  Boot();
  // The full size is missing again, so the damaged bundle does not count as downloaded.
  EXPECT_EQ(Missing("North"), size);
  EXPECT_EQ(CachedBundleFiles().size(), 1);
  FetchBundle("North");
  EXPECT_TRUE(Assets::Get<Template>("igloo"));
}

TEST_F(AssetStoreTest, TheFacadeStopsAtTheFirstFailedStep) {
  const std::map<std::string, std::string> failures = {{"Assets.Initialize", "Failed to initialize AssetStore"},
                                                       {"Assets.CleanBundleCache", "Failed to release unused caches"},
                                                       {"Bundles.Download", "Failed to pre-download dependencies"}};
  // Every step is switched on, since a fault in a step that is skipped would not be noticed.
  const AssetStoreStart all{true, true, {"North"}, MergeMode::Union};
  for (auto& [call, text] : failures) {
    Faults::Fail(call);
    EXPECT_FALSE(Awaited(AssetStoreFacade::InitializeAsync(all))) << call;
    EXPECT_EQ(Logged.back(), text);
    Faults::Clear();
  }
  // The first start calls the callback, which fails. The second calls it again and succeeds, which
  // removes it, so the third start leaves the count at 2.
  int calls = 0;
  AssetStoreFacade::SetPostUpdateCatalogCallback([&] {
    Answer<> task;
    if (calls++ == 0) task.Fail("no luck");
    task.Give();
    return std::vector{task};
  });
  EXPECT_FALSE(Awaited(Begin(AssetStoreFacade::InitializeCoroutine(all))));
  EXPECT_EQ(AssetStoreFacade::CoroutineErrorMsg(), "no luck");
  for (int run = 0; run < 2; run++) EXPECT_TRUE(Awaited(Begin(AssetStoreFacade::InitializeCoroutine(all))));
  EXPECT_EQ(calls, 2) << "the callback is kept after a failure, and removed after a success";
  EXPECT_EQ(Missing("North"), 0);
  EXPECT_EQ(AssetStoreUtil::TryGetResourceLocator("palm", AssetIndex<Template>)->Id, "Remote");
  EXPECT_EQ(AssetStoreUtil::GetAllLocations(AssetIndex<Template>).size(), 3);
}

TEST_F(AssetStoreTest, ARequestWaitsForItsConfirmationAndEndsWithTheFullSize) {
  int questions = 0;
  std::vector<int64_t> progress;
  AssetDownloadRequest request({"North"}, [&](auto&, int64_t) { questions++; });
  auto result = Begin(request.ExecuteCoroutine([&](int64_t bytes) { progress.push_back(bytes); }));
  // However long the request waits, no progress may be reported before it is confirmed.
  Run(20);
  EXPECT_TRUE(progress.empty());
  request.Confirm();
  EXPECT_EQ(Awaited(result), DownloadResult::Succeed);
  EXPECT_GT(progress.size(), 3);
  EXPECT_EQ(progress.back(), request.DownloadSizeBytes);
  // Nothing is missing any more, so the same request succeeds without a confirmation and the
  // number of questions stays at 1.
  EXPECT_EQ(Awaited(Begin(request.ExecuteCoroutine())), DownloadResult::Succeed);
  EXPECT_EQ(questions, 1);
}

TEST_F(AssetStoreTest, CloudBundlesLoadOnlyAfterTheCloudHasStarted) {
  // Both bundles are moved to the cloud's storage, which the plain store cannot reach yet, so
  // fetching one throws.
  Write("server/bundles.json", R"({"Bundles": ["North", "South"], "IsInStorage": true})");
  Boot();
  EXPECT_THROW(FetchBundle("North"), std::runtime_error);

  AssetStore::Settings().CatalogLocation = BundleServer::StorageLocation;
  // The faults hit two different stages, first in the task and then in the coroutine. The attempt
  // after them must succeed, so a failure may not block later starts.
  Faults::Fail("Bundles.CheckDependencies");
  EXPECT_FALSE(Awaited(CloudAssetStoreInitializer::ExecuteTask({"North"})));
  Faults::Clear();
  Faults::Fail("Bundles.Download");
  EXPECT_FALSE(Awaited(Begin(CloudAssetStoreInitializer::ExecuteCoroutine({"North"}))));
  Faults::Clear();
  EXPECT_TRUE(Awaited(Begin(CloudAssetStoreInitializer::ExecuteCoroutine({"North"}))));
  EXPECT_TRUE(Assets::Get<Template>("igloo"));
  EXPECT_EQ(AssetStore::Settings().ResourceProviders.size(), 3);

  Faults::Fail("Bundles.DownloadAddress");
  EXPECT_NO_THROW(Awaited(AssetStore::DownloadDependencies({"South"}, MergeMode::Union).Done))
      << "its address was resolved with the catalogue";
}

}  // namespace
