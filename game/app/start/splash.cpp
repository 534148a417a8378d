/*
 * Plays the logo between two overridable steps and passes the end, or the exception that stopped
 * it, to whoever awaits OnComplete. MugwellSplash puts that time to use: it starts the asset store
 * before the logo, prepares assets while the logo rests, and then waits for the store and loads
 * the next scene.
 */
#include "game/app/start/splash.h"

#include "engine/assets/asset_store.h"

#include "game/app/assets/asset_label.h"
#include "game/app/start/mugwell_boot.h"

FIELDS(Splash, FadeInDurationSec, DisplayDurationSec, FadeOutDurationSec, Logo)
FIELDS(MugwellSplash, NextSceneName, Background, LoadingIndicator)

Task<> Splash::Play() {
  try {
    co_await PreStep();
    co_await ShowLogo();
    co_await PostStep();
    OnComplete.Give();
  } catch (...) {
    OnComplete.Fail(std::current_exception());
  }
}

// With the default durations this takes about 0.4 + 1.25 + 0.4 = 2.05 seconds. A fade set to 0
// still lasts 0.01 seconds.
Task<> Splash::ShowLogo() {
  constexpr float shortestFade = 0.01f;
  auto& group = *Logo->Get<Group>();
  auto fade = [&](float alpha, float seconds) {
    return Animate(group.Alpha, alpha, std::max(seconds, shortestFade), [&group](float value) { group.Alpha = value; })
        .Curve(Ease::Linear)
        .InRealTime();
  };
  group.Alpha = 0;
  Logo->SetActive(true);
  co_await fade(1, FadeInDurationSec);
  // The hook runs one frame later, within the display time awaited below, so its work falls
  // between the two fades.
  After(NextFrame(), [this] { OnLogoResting(); });
  co_await Seconds(DisplayDurationSec);
  co_await fade(0, FadeOutDurationSec);
  Logo->SetActive(false);
}

Task<> MugwellSplash::PreStep() {
  // The start is kept and not awaited, so it runs on during the logo. PostStep collects its
  // result.
  _assetStoreStart = Begin(MugwellBoot::StartAssetStore());
  Background->SetActive(true);
  LoadingIndicator->SetActive(false);
  co_await NextFrame();
}

void MugwellSplash::OnLogoResting() { AssetStore::Prepare({AssetLabel::Persistent, AssetLabel::EveryCafe}); }

Task<> MugwellSplash::PostStep() {
  // OnComplete is given only after these frames, so the splash still covers the next scene while
  // that draws its first ones.
  constexpr int framesOverNextScene = 30;
  LoadingIndicator->SetActive(true);
  if (!co_await _assetStoreStart) throw MugwellBoot::AssetStoreFailure();
  if (!co_await MugwellBoot::LoadMainScene(NextSceneName))
    throw std::runtime_error("Failed to load scene: " + NextSceneName);
  co_await NextFrame(framesOverNextScene);
}
