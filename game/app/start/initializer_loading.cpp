/*
 * Downloads and loads what the start-up needs in three awaited steps: the files behind the given
 * keys, the persistent assets and then the data tables. The download loops until it succeeds or
 * the player quits, while an error in one of the two loading steps becomes a DeadEnd, which stops
 * the start-up. The tables end up in the shared DataContainer, whose loaded flag lets a later pass
 * skip them.
 */
#include "game/app/start/initializer.h"

#include "game/app/assets/asset_cache.h"
#include "game/app/assets/asset_download_request.h"
#include "game/app/assets/asset_label.h"
#include "game/app/assets/download_popups.h"
#include "game/app/start/start_failure.h"
#include "game/data/data_container.h"
#include "game/foundation/crash_log.h"
#include "texts/Backend.h"

namespace Backend = ScriptLocalization::Backend;

Task<> Initializer::CheckAndInitializeAssetStore(std::vector<std::string> predownloadKeys) {
  co_await PreDownload(predownloadKeys);
  co_await LoadPersistentAssets();
  co_await LoadDataTables();
}

// The game cannot start without these assets: the player can only agree, and after a failure try again or quit.
Task<> Initializer::PreDownload(std::vector<std::string> keys) {
  // These two are declared before the request because its callback captures them by reference.
  // Once the player has agreed, hasAgreed makes the callback listen to a ready answer, so a retry
  // downloads without asking again.
  Listener question;
  bool hasAgreed = false;
  AssetDownloadRequest request(keys, [&](AssetDownloadRequest& asking, int64_t bytes) {
    question.Listen(hasAgreed ? Given(true) : DownloadPopups::AskToDownload(bytes, false), [&] {
      hasAgreed = true;
      asking.Confirm();
      DownloadPopups::ShowBar(true);
    });
  });
  // The size is read at each report and not when the lambda is made, so it may become known only
  // while the request runs.
  auto showProgress = [&](int64_t bytes) { DownloadPopups::ShowProgress(bytes, request.DownloadSizeBytes); };
  while (true) {
    auto result = co_await request.ExecuteCoroutine(showProgress);
    DownloadPopups::ShowBar(false);
    if (result == DownloadResult::Succeed) co_return;
    auto title = result == DownloadResult::FailedToDownload ? Backend::PreDownloadAssetStoreFailed()
                                                            : Backend::GetDownloadSizeAssetStoreFailed();
    CrashLog::LogCrashReportException(title);
    StartFailure::Note(title);
    // QuitForGood does not come back, so the next line and another round are reached only if the
    // player chose to retry.
    if (!co_await DownloadPopups::AskToRetry(title, false)) co_await QuitForGood();
    StartFailure::Clear();
  }
}

Task<> Initializer::LoadPersistentAssets() {
  try {
    co_await AssetCache::LoadAsync({AssetLabel::Persistent}, MergeMode::None);  // held until the next soft restart
    Log::Info("Persistent assets loaded");
  } catch (const std::exception& error) {
    Log::Error("[Initializer] {}", error.what());
    // No way out is given, so DeadEnd's default applies and the popup's button quits the game.
    throw DeadEnd(Backend::LoadAssetStoreFail(), Backend::Quit_Restart());
  }
}

Task<> Initializer::LoadDataTables() {
  if (DataContainer::Instance()->IsDataTablesLoaded) co_return;
  try {
    auto tables = co_await AssetStore::LoadAssets(AssetStore::Locate({AssetLabel::DataTable}, MergeMode::None));
    for (auto& table : tables) {
      // An asset that is not a text file makes std::get throw, which ends in FaultyTables like a
      // table that cannot be read.
      auto& file = std::get<TextFile>(table);
      DataContainer::Instance()->AddDataTableJson(file.Name(), file.Text());
    }
    // This is set only after the last table has been added. An exception on the way leaves the
    // flag false, so a later call loads them again.
    DataContainer::Instance()->SetDataTablesLoaded(true);
    AssetStore::Release();
    Log::Info("DataTables loaded from AssetStore");
  } catch (const std::exception& error) {
    throw FaultyTables(error);
  }
}

Initializer::DeadEnd Initializer::FaultyTables(const std::exception& error) {
  CrashLog::LogCrashReportException(fmt::format("[Initializer] {}", error.what()));
  // The popup shows the short title and text, while the folder and the exact error go into Cause
  // for the command line.
  return DeadEnd("Failed to load DataTables", Backend::Quit_Restart())
      .Because(fmt::format("the tables in {}/tables are faulty: {}", Files::ContentFolder(), error.what()));
}
