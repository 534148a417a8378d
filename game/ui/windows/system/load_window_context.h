#pragma once

#include "game/ui/window_context.h"

// The curtain before the first picture and between the cafes.
class LoadWindowContext : public WindowContext {
 public:
  Property<bool> IsLoad;  // something turns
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
  void OnShowing() override;  // begins anew
};

// The same over the opening video.
class LoadWithOpeningVideoWindowContext : public LoadWindowContext {
 public:
  Property<bool> IsOpeningVideoEnded;

  void SetOpeningVideoEnded() { IsOpeningVideoEnded.Set(true); }
  void SkipOpeningVideo();

 protected:
  void OnShowing() override;
};
