/*
 * Starts actions after a delay, a frame, a condition or a return to the app. The instance methods
 * wrap the static routines and return a Routine that can be cancelled, while the static methods
 * that return an Answer report completion through it. Waiting for the focus uses a temporary
 * object with an AppEventDetector.
 */
#include "game/foundation/coroutine_helper.h"

#include "game/foundation/components/app_event_detector.h"

namespace {

// An exception from the action goes into the answer, so that whoever holds it learns of the
// failure.
Task<> RunLater(double seconds, Action action, Answer<> done) {
  co_await RealSeconds(seconds);
  try {
    action();
    done.Give();
  } catch (...) {
    done.Fail(std::current_exception());
  }
}

// Waits for a focus event, so an app that already has the focus waits until it gains it again.
Task<> WaitForFocus(std::stop_token cancellation) {
  auto& detector = SceneObject::Create("AppEventDetector").Add<AppEventDetector>();
  Ref<SceneObject> object = detector.Object();
  object->Keep();
  bool isFocused = false;
  // Once set, the flag stays set even if the focus is lost before the next check. It lives in this
  // coroutine, which outlasts the wait.
  detector.Listen(detector.OnAppFocused, [&isFocused](bool focus) { isFocused |= focus; });
  co_await Until([&] { return isFocused || cancellation.stop_requested(); });
  // The detector's object may be gone by now.
  if (object) object->Destroy();
}

Task<> RunWhenFocused(std::stop_token cancellation, Action action) {
  co_await WaitForFocus(cancellation);
  action();
}

}  // namespace

Routine CoroutineHelper::InvokeEveryFrame(Action action) { return StartRoutine(InvokeEveryFrameRoutine(action)); }
Routine CoroutineHelper::InvokeEverySecond(Action action) { return EverySecond(action); }
Routine CoroutineHelper::InvokeAfterOneFrame(Action action) { return InvokeAfterFrames(1, action); }
Routine CoroutineHelper::InvokeAfterFrames(int frameCount, Action action) {
  // Despite its name, the routine takes any number of frames.
  return StartRoutine(InvokeAfterOneFrameRoutine(frameCount, action));
}
Routine CoroutineHelper::InvokeAtTheEndOfFrame(Action action) {
  return StartRoutine(InvokeAtTheEndOfFrameRoutine(action));
}
Routine CoroutineHelper::InvokeAfterTime(double timeSec, Action action) {
  return StartRoutine(InvokeAfterTimeRoutine(timeSec, action));
}
Routine CoroutineHelper::InvokeOnCondition(std::function<bool()> condition, Action action) {
  return StartRoutine(InvokeOnConditionRoutine(condition, action));
}
void CoroutineHelper::CancelRoutine(const Routine& routine) { StopRoutine(routine); }

Task<> CoroutineHelper::InvokeEveryFrameRoutine(Action action) {
  // The wait stands in the loop header, so the first call comes before it. The loop has no exit of
  // its own.
  for (;; co_await NextFrame()) action();
}

Task<> CoroutineHelper::InvokeEverySecondRoutine(Action action) {
  for (;; co_await Seconds(1)) action();
}

Task<> CoroutineHelper::InvokeAfterOneFrameRoutine(int frameCount, Action action) {
  // With zero or fewer frames the action runs without a wait.
  if (frameCount > 0) co_await NextFrame(frameCount);
  action();
}

Task<> CoroutineHelper::InvokeAtTheEndOfFrameRoutine(Action action) {
  co_await EndOfFrame();
  action();
}

Task<> CoroutineHelper::InvokeAfterTimeRoutine(double timeSec, Action action) {
  co_await Seconds(timeSec);
  action();
}

Task<> CoroutineHelper::InvokeOnConditionRoutine(std::function<bool()> condition, Action action) {
  co_await Until(condition);
  action();
}

Task<> CoroutineHelper::AskUntilItComes(std::function<Answer<bool>()> ask) {
  // Seconds of real time between one request and the next.
  constexpr double pause = 10;
  while (!co_await ask()) co_await RealSeconds(pause);
}

Wait CoroutineHelper::WaitForFrames(int frameCount) {
  // At frame 100 with a count of 3, this is true from frame 103 on.
  return Until([due = Clock::Frame() + frameCount] { return Clock::Frame() >= due; });
}

Answer<> CoroutineHelper::InvokeOnMainThread(int delayMilliSec, Action action) {
  Answer<> done;
  // The delay starts once the main thread gets to it. 20 ms is raised to 100, which is 0.1
  // seconds.
  OnMain([=] { Begin(RunLater(std::max(delayMilliSec, 100) / 1000.0, action, done)); });
  return done;
}

Answer<> CoroutineHelper::InvokeOnApplicationFocused(std::stop_token cancellation, Action action) {
  return Begin(RunWhenFocused(cancellation, action));
}
Answer<> CoroutineHelper::WaitForApplicationFocusEvent(std::stop_token cancellation) {
  return Begin(WaitForFocus(cancellation));
}
