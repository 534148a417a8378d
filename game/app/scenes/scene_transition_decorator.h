#pragma once

#include "engine/assets/asset_store.h"

#include "game/foundation/condition_so.h"

// Covers the screen while the scene below it changes. It lives for one change.
class SceneTransitionDecorator : public Component {
 public:
  bool NeedToWaitUntilShown = true;
  bool IsShown = false;  // changes when a show or a hide has finished

  void Initialize() { IsShown = !NeedToWaitUntilShown; }
  void ApplyConfigs();  // the configs on its object and below, in their order
  virtual void Show() { IsShown = true; }
  virtual void Hide() { IsShown = false; }
};

// Covers nothing.
class SceneTransitionDecorator_Empty : public SceneTransitionDecorator {};

// Fades the group of its object in and out.
class SceneTransitionDecorator_Fade : public SceneTransitionDecorator {
 public:
  float FadeInDurationSec = 1, FadeOutDurationSec = 1;

  void Show() override { Fade(true, FadeInDurationSec); }
  void Hide() override { Fade(false, FadeOutDurationSec); }

 private:
  void Fade(bool isIn, float seconds);
};

// The loading screen between the places: a window whose animator has the states "On" and "Off".
class SceneTransitionDecorator_CafeLoad : public SceneTransitionDecorator {
 public:
  void Show() override { StartRoutine("Animation", ShowRoutine()); }
  void Hide() override { StartRoutine("Animation", HideRoutine()); }

 private:
  Task<> ShowRoutine();
  Task<> HideRoutine();
  Task<> PlayOut(std::string state);
};

// ---- what must be done before the destination can be loaded

class SceneTransitionDecorator_ProgressBased : public SceneTransitionDecorator {
 public:
  virtual bool NeedProgress(const AssetKeys& keys) = 0;
  virtual Task<> ProgressCoroutine() = 0;  // throws if it fails
};

class SceneTransitionDecorator_DownloadAssets : public SceneTransitionDecorator_ProgressBased {
 public:
  bool NeedProgress(const AssetKeys& keys) override;  // throws for a blank key, or if the size is unknown
  Task<> ProgressCoroutine() override;

 protected:
  virtual void OnProgress(int64_t downloadedBytes, int64_t downloadSizeBytes) {}

 private:
  AssetKeys _keys;
  int64_t _downloadSizeBytes = 0;
};

// Shows the download on the loading screen.
class SceneTransitionDecorator_DownloadAssetsMW : public SceneTransitionDecorator_DownloadAssets {
 public:
  void Show() override;
  void Hide() override;

 protected:
  void OnProgress(int64_t downloadedBytes, int64_t downloadSizeBytes) override;
};

// ---- settings that are applied when a decorator is created

class SceneTransitionDecoratorConfig : public Component {
 public:
  Ref<ConditionSO> Condition;  // none: always

  bool IsConditionMet() const { return !Condition || Condition->IsMet({}); }
  virtual void Apply() = 0;
};

class SceneTransitionDecoratorConfig_CanvasGroupAlpha : public SceneTransitionDecoratorConfig {
 public:
  Ref<Group> Target;  // none: the group of its own object
  bool StopTween = false;
  float Value = 1;

  void Apply() override;
};

class SceneTransitionDecoratorConfig_ImageColor : public SceneTransitionDecoratorConfig {
 public:
  struct ImageColorGroup {
    Rgba Color;
    Ref<engine::Image> Image;
  };
  std::vector<ImageColorGroup> Targets;

  void Apply() override;
};
