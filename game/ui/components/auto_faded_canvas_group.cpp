/*
 * Drives the alpha of a group from a single remaining lifetime, which Refresh fills and Frame runs
 * down.
 */
#include "game/ui/components/auto_faded_canvas_group.h"

#include "game/app/scenes/mobile_input_manager.h"
#include "game/foundation/component_extension.h"

FIELDS(AutoFadedCanvasGroup, DurationSec, TransitionTimeSec, IgnoreTimeScale, ShowsOnTouch, StaysOnTouch, Refresh)

void AutoFadedCanvasGroup::Enabled() {
  auto& group = ComponentExtension::GetOrAdd<Group>(Object());
  group.Alpha = 0;
  group.IsInteractable = false;
  _lifetimeSec = 0;
  if (!ShowsOnTouch) Refresh();
}

void AutoFadedCanvasGroup::Refresh() {
  // Adds the time that fading in still takes: with the defaults, 6 seconds from alpha 0 but 5.4
  // from alpha 0.6.
  _lifetimeSec = DurationSec + TransitionTimeSec * (1 - ComponentExtension::GetOrAdd<Group>(Object()).Alpha);
}

void AutoFadedCanvasGroup::Frame() {
  bool heedsTouches = ShowsOnTouch && (StaysOnTouch || _lifetimeSec <= 0);
  if (heedsTouches && MobileInputManager::HasTouch(TouchPhase::Began)) Refresh();
  if (_lifetimeSec <= 0) return;
  float passed = IgnoreTimeScale ? Clock::RealDelta() : Clock::Delta();
  _lifetimeSec = std::max(0.f, _lifetimeSec - passed);
  auto& group = ComponentExtension::GetOrAdd<Group>(Object());
  // The smallest value wins: full, the fade-out in the last seconds, or the fade-in from the
  // current alpha.
  group.Alpha = std::min({1.f, _lifetimeSec / TransitionTimeSec, group.Alpha + passed / TransitionTimeSec});
  group.IsInteractable = group.Alpha == 1;
  // An element that waits for touches stays active, since it needs its frames to notice them.
  if (_lifetimeSec == 0 && !ShowsOnTouch) Object().SetActive(false);
}
