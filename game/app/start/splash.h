#pragma once

// Fades the logo in and out.
class Splash : public Component {
 public:
  float FadeInDurationSec = 0.4f, DisplayDurationSec = 1.25f, FadeOutDurationSec = 0.4f;
  Ref<SceneObject> Logo;
  Answer<> OnComplete;  // fails if a step fails

  void Started() override { StartRoutine(Play()); }

 protected:
  // Before, during and after the logo.
  virtual Task<> PreStep() { co_await NextFrame(); }
  virtual void OnLogoResting() {}  // nothing moves, so heavy work can run now
  virtual Task<> PostStep() { co_await NextFrame(); }

 private:
  Task<> Play();
  Task<> ShowLogo();
};

// Starts the asset store behind the logo, and stays until the next scene has been drawn.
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
