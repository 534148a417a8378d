#pragma once

#include "engine/assets/asset_store.h"

ENUM(DownloadResult, Succeed, FailedToGetDownloadSize, FailedToDownload)

// Downloads the assets of some keys, once the player has agreed to the size.
class AssetDownloadRequest {
 public:
  using ShowConfirmPopup =
      std::function<void(AssetDownloadRequest&, int64_t bytes)>;  // calls Confirm when it may begin
  using Progress = std::function<void(int64_t downloadedBytes)>;

  int64_t DownloadSizeBytes = 0;  // 0 until it is known

  explicit AssetDownloadRequest(AssetKeys downloadKeys, ShowConfirmPopup showConfirmPopup = {});
  void Confirm() { _isConfirmed = true; }
  // If there is nothing to fetch, it succeeds without a question or any progress.
  Task<DownloadResult> ExecuteCoroutine(Progress onDownloading = {});

 private:
  Task<> Download(Progress onDownloading);

  AssetKeys _downloadKeys;
  ShowConfirmPopup _showConfirmPopup;
  bool _isConfirmed = false;
};
