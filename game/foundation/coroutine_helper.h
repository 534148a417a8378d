#pragma once

#include "game/foundation/singleton.h"

// Runs routines for code outside components. Components and contexts have their own After and EverySecond, which end
// with them; a routine that is started here ends after its action, or with CancelRoutine.
class CoroutineHelper : public Singleton<CoroutineHelper> {
 public:
  // These run the action at once, then repeatedly.
  Routine InvokeEveryFrame(Action action);
  Routine InvokeEverySecond(Action action);
  Routine InvokeAfterOneFrame(Action action);
  Routine InvokeAfterFrames(int frameCount, Action action);
  Routine InvokeAtTheEndOfFrame(Action action);
  Routine InvokeAfterTime(double timeSec, Action action);  // game time
  Routine InvokeOnCondition(std::function<bool()> condition, Action action);
  void CancelRoutine(const Routine& routine);

  // The same as tasks that are not started yet, to be awaited in another routine.
  static Task<> InvokeEveryFrameRoutine(Action action);
  static Task<> InvokeEverySecondRoutine(Action action);
  static Task<> InvokeAfterOneFrameRoutine(int frameCount, Action action);
  static Task<> InvokeAtTheEndOfFrameRoutine(Action action);
  static Task<> InvokeAfterTimeRoutine(double timeSec, Action action);
  static Task<> InvokeOnConditionRoutine(std::function<bool()> condition, Action action);

  // Repeats a request, with pauses, until the answer is true. For data that the game can start without.
  static Task<> AskUntilItComes(std::function<Answer<bool>()> ask);

  static Wait WaitForFrames(int frameCount);  // counted from this call

  // From any thread, after at least 100 ms of real time.
  static Answer<> InvokeOnMainThread(int delayMilliSec, Action action);
  // When the player comes back to the app. Cancelling ends the wait at once, and the action still runs.
  static Answer<> InvokeOnApplicationFocused(std::stop_token cancellation, Action action);
  static Answer<> WaitForApplicationFocusEvent(std::stop_token cancellation);
};
