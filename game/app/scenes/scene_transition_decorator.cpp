/*
 * Carries out the covers of a scene change: a fade, an animated window and a download display,
 * plus the settings applied to them beforehand. Show and Hide merely start the work in the
 * animated covers, and IsShown flips when it has finished, so a caller polls that flag. The
 * download works in two calls: NeedProgress stores the keys and the size, and ProgressCoroutine
 * then uses both. Fades and alpha settings reach the same tween through an id made from the group.
 */
#include "game/app/scenes/scene_transition_decorator.h"

#include "game/app/assets/download_popups.h"
#include "game/foundation/asset_store_extensions.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_manager.h"
#include "game/ui/ui_window.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/load_window_context.h"

FIELDS(SceneTransitionDecorator, NeedToWaitUntilShown)
FIELDS(SceneTransitionDecorator_Empty)
FIELDS(SceneTransitionDecorator_Fade, FadeInDurationSec, FadeOutDurationSec)
FIELDS(SceneTransitionDecorator_CafeLoad)
FIELDS(SceneTransitionDecorator_DownloadAssets)
FIELDS(SceneTransitionDecorator_DownloadAssetsMW)
FIELDS(SceneTransitionDecoratorConfig, Condition)
FIELDS(SceneTransitionDecoratorConfig_CanvasGroupAlpha, Target, StopTween, Value)
FIELDS(SceneTransitionDecoratorConfig_ImageColor::ImageColorGroup, Color, Image)
FIELDS(SceneTransitionDecoratorConfig_ImageColor, Targets)

namespace {

constexpr auto AnimationActivated = "On", AnimationDeactivated = "Off";

// The address of the group makes the id, so a setting that knows nothing of the fade can still
// stop it, as long as both refer to the same group.
std::string TweenIdOf(const Group& group) { return fmt::format("Fade{}", fmt::ptr(&group)); }

}  // namespace

void SceneTransitionDecorator::ApplyConfigs() {
  // The condition is checked here, once for each config. Where two met configs write the same
  // value, the later one wins.
  for (auto config : Object().GetAll<SceneTransitionDecoratorConfig>(true))
    if (config->IsConditionMet()) config->Apply();
}

void SceneTransitionDecorator_Fade::Fade(bool isIn, float seconds) {
  auto& group = *Object().Get<Group>();
  // A hide may begin while the show is still running. Without this, two tweens would write the
  // same alpha.
  Tween::StopAll(TweenIdOf(group));
  Animate(group.Alpha, isIn ? 1.f : 0.f, seconds, [&group](float alpha) { group.Alpha = alpha; })
      .InRealTime()
      .Id(TweenIdOf(group))
      .OnEnd([=, this] { IsShown = isIn; });
}

// ---- the loading screen

Task<> SceneTransitionDecorator_CafeLoad::ShowRoutine() {
  auto context = ContextOf<LoadWindowContext>();
  // Both parts are switched off before the window appears, so that nothing from an earlier use
  // shows during the opening animation. The load part is switched on after it.
  context->SetLoad(false);
  context->SetAssetDownload(false);
  Object().Get<ContextHolder>()->Set(context);
  Object().Get<UIWindow>()->ShowImmediate();
  co_await PlayOut(AnimationActivated);
  context->SetLoad(true);
  context->SetUUID(BackendManager::UUID());
  IsShown = true;
}

Task<> SceneTransitionDecorator_CafeLoad::HideRoutine() {
  ContextOf<LoadWindowContext>()->SetLoad(false);
  co_await PlayOut(AnimationDeactivated);
  IsShown = false;
}

Task<> SceneTransitionDecorator_CafeLoad::PlayOut(std::string state) {
  auto animator = Object().Get<Animator>();
  animator->Trigger(state);
  // The state must be the requested one as well, since passes of the state being left would
  // otherwise end the wait at once.
  co_await Until([=] { return animator->State() == state && animator->Passes() > 1; });
}

// ---- downloads

bool SceneTransitionDecorator_DownloadAssets::NeedProgress(const AssetKeys& keys) {
  if (std::ranges::any_of(keys, TextUtil::IsBlank))
    throw std::invalid_argument("Invalid argument: null or empty or whitespace");
  // Kept for ProgressCoroutine, which takes no arguments and therefore relies on this call having
  // come first.
  _keys = keys;
  // Without keys the store is not asked, and the size 0 means that no progress is needed.
  _downloadSizeBytes = keys.empty() ? 0 : AssetStore::GetDownloadSize(keys).Wait();
  return _downloadSizeBytes > 0;
}

Task<> SceneTransitionDecorator_DownloadAssets::ProgressCoroutine() {
  auto download = AssetStore::DownloadDependencies(_keys, MergeMode::Union);
  for (; !download.Done.IsDone(); co_await NextFrame())
    OnProgress(download.Status->DownloadedBytes, _downloadSizeBytes);
  // The loop also ends when the download fails, so the error has to be checked before completion
  // is reported.
  if (auto error = AssetStoreExtensions::GetDownloadError(download.Done)) throw std::runtime_error(*error);
  // The loop stops without reporting the last bytes. This call brings the display to its full
  // value.
  OnProgress(_downloadSizeBytes, _downloadSizeBytes);
}

void SceneTransitionDecorator_DownloadAssetsMW::Show() {
  DownloadPopups::ShowBar(true);
  IsShown = true;
}

void SceneTransitionDecorator_DownloadAssetsMW::Hide() {
  DownloadPopups::ShowBar(false);
  IsShown = false;
}

void SceneTransitionDecorator_DownloadAssetsMW::OnProgress(int64_t downloadedBytes, int64_t downloadSizeBytes) {
  DownloadPopups::ShowProgress(downloadedBytes, downloadSizeBytes);
}

// ---- settings

void SceneTransitionDecoratorConfig_CanvasGroupAlpha::Apply() {
  auto& group = Target ? *Target : *Object().Get<Group>();
  // A running fade would overwrite the value in its next step, so it can be stopped first.
  if (StopTween) Tween::StopAll(TweenIdOf(group));
  group.Alpha = Value;
}

void SceneTransitionDecoratorConfig_ImageColor::Apply() {
  for (auto& target : Targets) target.Image->Color = target.Color;
}
