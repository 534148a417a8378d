#pragma once

// The logo: it comes, stays and goes.
class Splash : public Component {
 public:
  float FadeInDurationSec = 0.4f, DisplayDurationSec = 1.25f, FadeOutDurationSec = 0.4f;
  Ref<SceneObject> Logo;
  Answer<> OnComplete;  // fails with a step

  void Started() override { StartRoutine(Play()); }

 protected:
  // Before, during and after the logo.
  virtual Task<> PreStep() { co_await NextFrame(); }
  virtual void OnLogoResting() {}  // nothing moves: the time for heavy work
  virtual Task<> PostStep() { co_await NextFrame(); }

 private:
  Task<> Play();
  Task<> ShowLogo();
};

// Gets the asset store ready behind the logo, and stays until the next scene has a picture of its own.
class MugwellSplash : public Splash {
 public:
  std::string NextSceneName;
  Ref<SceneObject> Background, LoadingIndicator;

 protected:
  Task<> PreStep() override;
  void OnLogoResting() override;
  Task<> PostStep() override;

 private:
  Answer<bool> _assetStoreStart;
};
