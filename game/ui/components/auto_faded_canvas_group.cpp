#include "game/ui/components/auto_faded_canvas_group.h"

#include "game/cafe/mobile_input_manager.h"

FIELDS(AutoFadedCanvasGroup, DurationSec, TransitionTimeSec, IgnoreTimeScale, ShowsOnTouch, StaysOnTouch, Refresh)

static Group& GroupOf(SceneObject& object) {
  auto group = object.Get<Group>();
  return group ? *group : object.Add<Group>();
}

void AutoFadedCanvasGroup::Enabled() {
  auto& group = GroupOf(Object());
  group.Alpha = 0;
  group.IsInteractable = false;
  _lifetimeSec = 0;
  if (!ShowsOnTouch) Refresh();
}

void AutoFadedCanvasGroup::Refresh() { _lifetimeSec = DurationSec + TransitionTimeSec * (1 - GroupOf(Object()).Alpha); }

void AutoFadedCanvasGroup::Frame() {
  bool heedsTouches = ShowsOnTouch && (StaysOnTouch || _lifetimeSec <= 0);
  if (heedsTouches && MobileInputManager::HasTouch(TouchPhase::Began)) Refresh();
  if (_lifetimeSec <= 0) return;
  float passed = IgnoreTimeScale ? Clock::RealDelta() : Clock::Delta();
  _lifetimeSec = std::max(0.f, _lifetimeSec - passed);
  auto& group = GroupOf(Object());
  group.Alpha = std::min({1.f, _lifetimeSec / TransitionTimeSec, group.Alpha + passed / TransitionTimeSec});
  group.IsInteractable = group.Alpha == 1;
  if (_lifetimeSec == 0 && !ShowsOnTouch) Object().SetActive(false);
}
