/*
 * Asks the store how much there is to fetch for the keys, lets the popup ask the player if one was
 * given, and downloads while reporting progress once a frame. A failure comes back as a result
 * that names the stage.
 */
#include "game/app/assets/asset_download_request.h"

AssetDownloadRequest::AssetDownloadRequest(AssetKeys downloadKeys, ShowConfirmPopup showConfirmPopup)
    : _downloadKeys(std::move(downloadKeys)), _showConfirmPopup(std::move(showConfirmPopup)) {}

Task<DownloadResult> AssetDownloadRequest::ExecuteCoroutine(Progress onDownloading) {
  // Holds the result for the stage that is running, so one catch serves both.
  auto failure = DownloadResult::FailedToGetDownloadSize;
  try {
    DownloadSizeBytes = co_await AssetStore::GetDownloadSize(_downloadKeys);
    failure = DownloadResult::FailedToDownload;
    if (DownloadSizeBytes > 0)
      co_await Download(onDownloading);
    else
      Log::Info("No AssetStore assets found to download");
    co_return DownloadResult::Succeed;
  } catch (...) {
    Log::Caught("AssetDownloadRequest");
    co_return failure;
  }
}

Task<> AssetDownloadRequest::Download(Progress onDownloading) {
  if (_showConfirmPopup) {
    // Reset before the popup is shown, since that may call Confirm at once.
    _isConfirmed = false;
    _showConfirmPopup(*this, DownloadSizeBytes);
    co_await Until([this] { return _isConfirmed; });
  }
  auto download = AssetStore::DownloadDependencies(_downloadKeys, MergeMode::Union);
  for (; !download.Done.IsDone(); co_await NextFrame())
    if (onDownloading) onDownloading(download.Status->DownloadedBytes);
  download.Done.Get();
  // The loop stops as soon as the download is done, so its last report may fall short of the full
  // size.
  if (onDownloading) onDownloading(DownloadSizeBytes);
  Log::Info("AssetStore assets preDownloaded");
}
