/*
 * Holds what the loading screens display and resets it each time they are about to show. The
 * version is set once in Initialize and is not part of that reset, while the progress, the id and
 * the end of the video are.
 */
#include "game/ui/windows/system/load_window_context.h"

#include "game/app/services/video_player_controller.h"
#include "game/foundation/version.h"

FIELDS(LoadWindowContext, IsLoad, Version, Uuid, IsAssetDownload, AssetDownloadRatioText, AssetDownloadRatioValue)
FIELDS(LoadWithOpeningVideoWindowContext, IsOpeningVideoEnded, SkipOpeningVideo)

void LoadWindowContext::Initialize() { Version.Set("v" + GameVersion); }

void LoadWindowContext::OnShowing() {
  Uuid.Set("");
  IsLoad.Set(false);
  IsAssetDownload.Set(false);
  SetAssetDownloadRatio("", 0);
}

void LoadWindowContext::SetAssetDownloadRatio(const std::string& text, float value) {
  AssetDownloadRatioText.Set(text);
  AssetDownloadRatioValue.Set(value);
}

void LoadWithOpeningVideoWindowContext::OnShowing() {
  // The override replaces the base reset, so it must call it to clear the shared fields too.
  LoadWindowContext::OnShowing();
  IsOpeningVideoEnded.Set(false);
}

// The start or the settings, whichever plays the video, then continues as if it had played to the end.
void LoadWithOpeningVideoWindowContext::SkipOpeningVideo() {
  if (auto video = Scenes::FindFirst<VideoPlayerController>()) video->Skip();
}
