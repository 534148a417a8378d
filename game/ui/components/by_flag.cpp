/*
 * Moves position, size and color towards the look that the flag selects, each on its own and only
 * if that look defines it.
 */
#include "game/ui/components/by_flag.h"

FIELDS(ByFlag, ActivatedPosition, DeactivatedPosition, ActivatedSize, DeactivatedSize, ActivatedColor, DeactivatedColor,
       TransitionDuration, InEase, OutEase, Flag)

void ByFlag::Flag(bool isActivated) {
  StopTweens();
  auto glide = [&](auto& shown, const auto& activated, const auto& deactivated) {
    auto& goal = isActivated ? activated : deactivated;
    if (!goal) return;
    if (!_wasStarted) {
      shown = *goal;
      return;
    }
    Animate(shown, *goal, TransitionDuration, [&shown](auto now) {
      shown = now;
    }).Curve(isActivated ? InEase : OutEase);
  };
  glide(Object().LocalPosition, ActivatedPosition, DeactivatedPosition);
  if (auto panel = Object().Get<Panel>()) glide(panel->Size, ActivatedSize, DeactivatedSize);
  if (auto visual = Object().Get<Visual>()) glide(visual->Color, ActivatedColor, DeactivatedColor);
  // Waits a frame, so that further flags set during the first one also apply at once.
  if (!_wasStarted) After(NextFrame(), [this] { _wasStarted = true; });
}

// The next activation starts without a glide again.
void ByFlag::Disabled() { _wasStarted = false; }
