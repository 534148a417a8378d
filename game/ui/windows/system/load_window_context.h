#pragma once

#include "game/ui/window_context.h"

// The loading screen at the start and between the cafes.
class LoadWindowContext : public WindowContext {
 public:
  Property<bool> IsLoad;  // shows the loading animation
  Property<std::string> Version, Uuid;
  Property<bool> IsAssetDownload;
  Property<std::string> AssetDownloadRatioText;
  Property<float> AssetDownloadRatioValue;

  void Initialize() override;
  void SetLoad(bool isLoad) { IsLoad.Set(isLoad); }
  void SetUUID(const std::string& uuid) { Uuid.Set(uuid); }
  void SetAssetDownload(bool isAssetDownload) { IsAssetDownload.Set(isAssetDownload); }
  void SetAssetDownloadRatio(const std::string& text, float value);

 protected:
  void OnShowing() override;  // starts over
};

// The same above the opening video.
class LoadWithOpeningVideoWindowContext : public LoadWindowContext {
 public:
  Property<bool> IsOpeningVideoEnded;

  void SetOpeningVideoEnded() { IsOpeningVideoEnded.Set(true); }
  void SkipOpeningVideo();

 protected:
  void OnShowing() override;
};
