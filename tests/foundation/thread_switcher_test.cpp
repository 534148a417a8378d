/*
 * Checks that coroutines can move between a worker thread and the main thread, that results and
 * exceptions cross over, and that a stopped routine is cleaned up. The coroutines note the thread
 * they run on after each switch, and the tests compare the notes with their own thread.
 */
#include "game/foundation/thread_switcher.h"

#include "tests/foundation/foundation_test.h"

namespace {

using ThreadSwitcherTest = FoundationTest;
using Threads = std::vector<std::thread::id>;

Task<int> CountAway(int count, Threads& threads) {
  co_await ThreadSwitcher::ResumeTaskAsync();
  co_await ThreadSwitcher::ResumeTaskAsync();  // is already on a worker thread
  threads.push_back(std::this_thread::get_id());
  if (count < 0) throw std::runtime_error("cannot count");
  co_return count + 1;
}

Task<int> Count(int count, Threads& threads) {
  // CountAway ends on a worker, yet this coroutine goes on where it was waiting, on the main
  // thread. An exception from the worker surfaces here too and passes on to the caller.
  int counted = co_await CountAway(count, threads);
  threads.push_back(std::this_thread::get_id());
  co_await ThreadSwitcher::ResumeTaskAsync();
  threads.push_back(std::this_thread::get_id());
  co_await ThreadSwitcher::ResumeMainThreadAsync();
  threads.push_back(std::this_thread::get_id());
  co_return counted;
}

TEST_F(ThreadSwitcherTest, TaskGoesToAWorkerAndBack) {
  Threads threads;
  EXPECT_EQ(Finished(Begin(Count(1, threads))), 2);
  auto here = std::this_thread::get_id();
  ASSERT_EQ(threads.size(), 4u);
  EXPECT_TRUE(threads[0] != here && threads[1] == here && threads[2] != here && threads[3] == here);
  EXPECT_THROW(Finished(Begin(Count(-1, threads))), std::runtime_error);
}

// Both parameters are copies kept by the coroutine, so the use count of steps tells when the
// coroutine is gone.
Task<> WaitAway(std::shared_future<void> end, std::shared_ptr<int> steps) {
  co_await ThreadSwitcher::ResumeTaskAsync();
  end.wait();
  ++*steps;
  co_await ThreadSwitcher::ResumeMainThreadAsync();
  ++*steps;
}

TEST_F(ThreadSwitcherTest, AStoppedRoutineEndsOnTheMainThread) {
  std::promise<void> end;
  auto steps = std::make_shared<int>(0);
  auto routine = Log.StartRoutine(WaitAway(end.get_future().share(), steps));
  // The routine cannot finish before it is stopped, because its worker waits for the promise
  // below.
  Log.StopRoutine(routine);
  EXPECT_FALSE(routine);
  end.set_value();
  // Gives the worker about a second to finish and the main thread the steps it needs to drop the
  // coroutine.
  for (int i = 0; i < 1000 && steps.use_count() > 1; i++) {
    Step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // The step on the worker was still taken, but nothing after the switch back to the main thread.
  EXPECT_EQ(*steps, 1);
  EXPECT_EQ(steps.use_count(), 1);
}

}  // namespace
