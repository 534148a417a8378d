#pragma once

// The questions and the progress bar that the player sees around a download.
namespace DownloadPopups {

Answer<bool> AskToDownload(int64_t bytes, bool canCancel);
Answer<bool> AskToRetry(const std::string& title, bool canCancel);  // if it cannot, the other button says "Quit"

// The bar of the loading screens.
void ShowBar(bool isShown);
void ShowProgress(int64_t downloadedBytes, int64_t totalBytes);

}  // namespace DownloadPopups
