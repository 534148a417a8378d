/*
 * Steps the engine frame by frame and compares how often a shared counter has been called by
 * CoroutineHelper, the callback distributor and the periodic invoker. CountsOf notes the running
 * total after each frame, so the position of a rise in the expected list tells the frame in which
 * an action ran.
 */
#include "game/foundation/coroutine_helper.h"

#include "game/devtools/gallery/periodic_event_invoker.h"
#include "game/foundation/components/app_event_detector.h"
#include "game/foundation/components/callback_distributor_by_frame.h"
#include "tests/foundation/foundation_test.h"

namespace {

struct CoroutineHelperTest : FoundationTest {
  int Count = 0;
  Action Counter = [this] { Count++; };
  std::vector<int> CountsOf(int frames, double seconds = 0.1) {
    std::vector<int> counts;
    for (int i = 0; i < frames; i++) {
      Step(1, seconds);
      counts.push_back(Count);
    }
    return counts;
  }
  using Counts = std::vector<int>;
};

TEST_F(CoroutineHelperTest, RunsActionsLater) {
  auto helper = CoroutineHelper::Instance();
  helper->InvokeAfterFrames(0, Counter);
  EXPECT_EQ(Count, 1);
  helper->InvokeAfterOneFrame(Counter);
  helper->InvokeAfterFrames(2, Counter);
  helper->InvokeAfterTime(0.25, Counter);
  // The call with 0 frames has already run at once. Frames one and two bring the next two actions,
  // and 0.25 seconds are over in the third frame of 0.1.
  EXPECT_EQ(CountsOf(4), (Counts{2, 3, 4, 4}));
  helper->InvokeAtTheEndOfFrame(Counter);
  helper->InvokeOnCondition([this] { return Count == 5; }, Counter);
  // The end of the first frame makes the count 5, which the condition sees in the second.
  EXPECT_EQ(CountsOf(2), (Counts{5, 6}));
}

TEST_F(CoroutineHelperTest, RunsActionsUntilCancelled) {
  auto helper = CoroutineHelper::Instance();
  auto everySecond = helper->InvokeEverySecond(Counter);
  EXPECT_EQ(Count, 1);
  EXPECT_EQ(CountsOf(5, 0.5), (Counts{1, 2, 2, 3, 3}));
  Clock::SetScale(0);
  // With the clock scaled to 0 even 20 seconds bring no call.
  EXPECT_EQ(CountsOf(2, 10), (Counts{3, 3}));
  Clock::SetScale(1);
  helper->CancelRoutine(everySecond);
  helper->CancelRoutine({});
  auto everyFrame = helper->InvokeEveryFrame(Counter);
  // The count was 3: the first call comes at once and makes it 4, then each frame adds one.
  EXPECT_EQ(CountsOf(2), (Counts{5, 6}));
  helper->CancelRoutine(everyFrame);
  EXPECT_EQ(CountsOf(1), (Counts{6}));
}

TEST_F(CoroutineHelperTest, ComesToTheMainThread) {
  std::thread([&] { CoroutineHelper::InvokeOnMainThread(0, Counter); }).join();
  EXPECT_EQ(CountsOf(4, 0.04), (Counts{0, 0, 0, 1}));
  // The exception must not escape from Step; it is kept in the answer and thrown again by Get.
  auto failed = CoroutineHelper::InvokeOnMainThread(0, [] { throw std::runtime_error("no"); });
  Step(3);
  EXPECT_TRUE(failed.HasFailed());
  EXPECT_THROW(failed.Get(), std::runtime_error);
}

TEST_F(CoroutineHelperTest, WaitsForThePlayerToComeBack) {
  std::stop_source cancellation;
  CoroutineHelper::InvokeOnApplicationFocused(cancellation.get_token(), Counter);
  Program::OnFocused.Raise(false);
  Step();
  EXPECT_EQ(Count, 0);
  Program::OnFocused.Raise(true);
  Step();
  EXPECT_EQ(Count, 1);
  EXPECT_FALSE(Scenes::FindFirst<AppEventDetector>());

  CoroutineHelper::InvokeOnApplicationFocused(cancellation.get_token(), Counter);
  // A stop request ends the wait but still runs the action, so the count goes from 1 to 2.
  cancellation.request_stop();
  Step();
  EXPECT_EQ(Count, 2);
}

TEST_F(CoroutineHelperTest, DistributorSpreadsCallbacksOverFrames) {
  auto distributor = CallbackDistributorByFrame::Instance();
  distributor->SetProcessableCountInAFrame(2);
  distributor->EnqueueRequest([] { throw std::runtime_error("no"); });
  for (int i = 0; i < 4; i++) distributor->EnqueueRequest(Counter);
  // The throwing callback uses one of the two places in its frame and does not hold up the rest:
  // the counters run one, two and one per frame.
  EXPECT_EQ(CountsOf(5), (Counts{0, 1, 3, 4, 4}));
  Step(60);
  EXPECT_FALSE(CallbackDistributorByFrame::HasInstance());
  CallbackDistributorByFrame::Instance()->EnqueueRequest(Counter);
  Step(3);
  EXPECT_EQ(Count, 5);
}

TEST_F(CoroutineHelperTest, InvokerKeepsItsInterval) {
  auto& invoker = AddObject<PeriodicEventInvoker>();
  Log.Listen(invoker.IntervalEvent, Counter);
  EXPECT_EQ(CountsOf(6, 0.4), (Counts{0, 0, 1, 1, 1, 2}));
  Step(2, 0.4);
  invoker.SetEnabled(false);
  invoker.SetEnabled(true);
  // Enabling starts the interval afresh. Had the two frames before it counted, the first of these
  // three would already raise the event.
  EXPECT_EQ(CountsOf(3, 0.4), (Counts{2, 2, 3}));
}

}  // namespace
