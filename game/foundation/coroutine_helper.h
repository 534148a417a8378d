#pragma once

#include "game/foundation/singleton.h"

// Runs routines for code that is no component. Components and contexts have their own After and EverySecond, which end
// with them; what is started here ends after its action or by CancelRoutine.
class CoroutineHelper : public Singleton<CoroutineHelper> {
 public:
  // At once, then again and again.
  Routine InvokeEveryFrame(Action action);
  Routine InvokeEverySecond(Action action);
  Routine InvokeAfterOneFrame(Action action);
  Routine InvokeAfterFrames(int frameCount, Action action);
  Routine InvokeAtTheEndOfFrame(Action action);
  Routine InvokeAfterTime(double timeSec, Action action);  // game time
  Routine InvokeOnCondition(std::function<bool()> condition, Action action);
  void CancelRoutine(const Routine& routine);

  // The same, not started: for who runs them within a routine of their own.
  static Task<> InvokeEveryFrameRoutine(Action action);
  static Task<> InvokeEverySecondRoutine(Action action);
  static Task<> InvokeAfterOneFrameRoutine(int frameCount, Action action);
  static Task<> InvokeAtTheEndOfFrameRoutine(Action action);
  static Task<> InvokeAfterTimeRoutine(double timeSec, Action action);
  static Task<> InvokeOnConditionRoutine(std::function<bool()> condition, Action action);

  // For what the game can begin without: asks again, with pauses, until the answer is true.
  static Task<> AskUntilItComes(std::function<Answer<bool>()> ask);

  static Wait WaitForFrames(int frameCount);  // counted from this call

  // From any thread, after at least 100 ms of real time.
  static Answer<> InvokeOnMainThread(int delayMilliSec, Action action);
  // When the player comes back to the app. Cancelling ends the wait at once: the action runs then, too.
  static Answer<> InvokeOnApplicationFocused(std::stop_token cancellation, Action action);
  static Answer<> WaitForApplicationFocusEvent(std::stop_token cancellation);
};
