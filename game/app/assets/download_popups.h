#pragma once

// What the player is asked and shown around a download.
namespace DownloadPopups {

Answer<bool> AskToDownload(int64_t bytes, bool canCancel);
Answer<bool> AskToRetry(const std::string& title, bool canCancel);  // else its other button says "Quit"

// The bar of the loading screens.
void ShowBar(bool isShown);
void ShowProgress(int64_t downloadedBytes, int64_t totalBytes);

}  // namespace DownloadPopups
