/*
 * Fades an element's alpha with a tween, and chains two such fades into a flash.
 * FadeTransition::Play returns an answer that is given when the tween ends, and Flash awaits the
 * first fade, a delay and the second fade in turn.
 */
#include "game/ui/components/transitions.h"

#include "game/foundation/component_extension.h"

FIELDS(FadeTransition, StartVal, EndVal, Duration, Ease, IsIgnoreTimeScale)
FIELDS(WhiteFlashEffect, InTransition, OutTransition, OutDelay, IgnoreTimeScale, Play)

void FadeTransition::SetAlpha(float alpha) { ComponentExtension::GetOrAdd<Group>(Object()).Alpha = alpha; }

Answer<> FadeTransition::Play() {
  // This also puts a fresh answer into _end, so the new run does not answer whoever waited for the
  // one before.
  Stop(false);
  Rewind();
  _fade = Listener::Animate(StartVal, EndVal, Duration, [this](float alpha) { SetAlpha(alpha); });
  _fade.Curve(Ease).OnEnd([end = _end] { end.Give(); });
  if (IsIgnoreTimeScale) _fade.InRealTime();
  return _end;
}

void FadeTransition::Stop(bool isAnswering) {
  _fade.Stop();
  // The answer is replaced before it is given, so code that it wakes can call Play again.
  auto end = std::exchange(_end, {});
  if (isAnswering) end.Give();
}

void WhiteFlashEffect::Play() {
  InTransition->Stop(false);
  OutTransition->Stop(false);
  // The second fade's own Play comes only after the first fade and the delay, so its look from an
  // earlier flash has to be reset here.
  OutTransition->Rewind();
  StartRoutine("Flash", Flash());
}

Task<> WhiteFlashEffect::Flash() {
  co_await InTransition->Play();
  co_await (IgnoreTimeScale ? RealSeconds(OutDelay) : Seconds(OutDelay));
  co_await OutTransition->Play();
}

// Otherwise an interrupted flash would still cover the window when it opens again.
void WhiteFlashEffect::Disabled() {
  if (InTransition) InTransition->Rewind();
}
