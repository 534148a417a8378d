#include "game/app/assets/download_popups.h"

#include "game/foundation/file_size_util.h"
#include "game/ui/context_control.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/load_window_context.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace DownloadPopups {
namespace {

using FileSizeUtil::FormatFileSize;

// On the first run, the player sees the one over the opening video.
std::array<std::shared_ptr<LoadWindowContext>, 2> LoadingScreens() {
  return {ContextOf<LoadWindowContext>(), ContextOf<LoadWithOpeningVideoWindowContext>()};
}

}  // namespace

Answer<bool> AskToDownload(int64_t bytes, bool canCancel) {
  return ContextControl::OpenConfirmPopup(
      {.Title = ScriptLocalization::UI_CDN::Title(),
       .Text = fmt::format("<size=200%>{}</size>\n\n{}", FormatFileSize(bytes), ScriptLocalization::UI_CDN::Warning()),
       .Cancel = canCancel ? ScriptLocalization::UI::Cancel() : "",
       .HasCancel = canCancel});
}

// Only the button quits the game. If the popup is closed by the back key, the download is tried again.
Answer<bool> AskToRetry(const std::string& title, bool canCancel) {
  return ContextControl::OpenConfirmPopup(
      {.Title = title,
       .Text = ScriptLocalization::Backend::Try_Again(),
       .Cancel = canCancel ? ScriptLocalization::UI::Cancel() : ScriptLocalization::UI::Quit(),
       .Otherwise = !canCancel});
}

void ShowBar(bool isShown) {
  for (auto& screen : LoadingScreens()) screen->SetAssetDownload(isShown);
}

void ShowProgress(int64_t downloadedBytes, int64_t totalBytes) {
  auto text = fmt::format("{} / {}", FormatFileSize(downloadedBytes), FormatFileSize(totalBytes));
  for (auto& screen : LoadingScreens())
    screen->SetAssetDownloadRatio(text, static_cast<float>(downloadedBytes) / static_cast<float>(totalBytes));
}

}  // namespace DownloadPopups
