/*
 * Runs coroutines through a program that is stepped by hand, and checks when they go on, stop,
 * fail and hand back results. Tests start tasks with Owner.StartRoutine or Begin, Step moves time
 * on, and the tasks leave their marks in Notes, which Step returns and empties. What happens
 * without a step is read from Notes itself.
 */
#include <gtest/gtest.h>

namespace {

// Steps a program without content, and notes the order of events.
struct Routines : testing::Test {
  std::string Notes;
  Listener Owner;
  Routines() { Program::Start("", testing::TempDir() + "routines"); }
  ~Routines() override {
    Owner.EndAll();
    Program::Reset();
  }
  void Note(const std::string& text) { Notes += text + " "; }
  std::string Step(double seconds = 0.1, int times = 1) {
    for (int i = 0; i < times; i++) Program::Step(seconds);
    return std::exchange(Notes, "");
  }

  // Takes its name by value, as the caller's text may be gone when the task goes on.
  Task<> Wait(std::string name, engine::Wait wait) {
    co_await wait;
    Note(name);
  }
  Task<int> Number(double seconds) {
    co_await Seconds(seconds);
    co_return 7;
  }
  Task<> Sum() {
    int first = co_await Number(0.1);
    // Begin runs the task on its own and gives an answer to wait for, unlike the plain co_await
    // above.
    auto other = Begin(Number(0.1));
    Note(std::to_string(first + co_await other));
  }
  Task<> Failing() {
    co_await NextFrame();
    throw std::runtime_error("spilt");
  }
  Task<> StopsItself(std::string name) {
    co_await NextFrame();
    Note("stopping");
    // Stopping does not cut the running code short: it goes on to its next co_await and never
    // returns from there.
    Owner.StopRoutine(name);
    Note("stopped");
    co_await Wait("never", NextFrame());
    Note("never");
  }
  Task<> Restarts(int count) {
    Note(std::to_string(count));
    co_await NextFrame();
    if (count < 3) Owner.StartRoutine("State", Restarts(count + 1));
  }
};

TEST_F(Routines, WaitsEndInTheOrderInWhichTheyBegan) {
  Owner.StartRoutine(Wait("second", Seconds(0.1)));
  Owner.StartRoutine(Wait("frame", NextFrame()));
  Owner.StartRoutine(Wait("real", RealSeconds(0.05)));
  Owner.StartRoutine(Wait("true", Until([] { return true; })));
  // Even a wait of no time ends only in a step, not at the call.
  Owner.StartRoutine(Wait("none", Seconds(0)));
  Owner.StartRoutine(Wait("end", EndOfFrame()));
  EXPECT_EQ(Notes, "");
  EXPECT_EQ(Step(), "second frame real true none end ");
  EXPECT_EQ(Step(), "");
}

TEST_F(Routines, StoppingTheClockHoldsOnlyWaitsInGameTime) {
  Clock::SetScale(0);
  Owner.StartRoutine(Wait("game", Seconds(0.1)));
  Owner.StartRoutine(Wait("real", RealSeconds(0.1)));
  EXPECT_EQ(Step(0.1, 3), "real ");
  Clock::SetScale(1);
  EXPECT_EQ(Step(), "game ");
}

TEST_F(Routines, ResultsOfTasksAndAnswersComeBack) {
  Owner.StartRoutine(Sum());
  EXPECT_EQ(Step(0.1, 4), "14 ");
}

TEST_F(Routines, AFailureEndsItsRoutineAlone) {
  std::vector<std::string> errors;
  Listener log;
  log.Listen(Log::OnWritten, [&](LogLevel, std::string text) { errors.push_back(text); });
  auto failing = Owner.StartRoutine("Failing", Failing());
  Owner.StartRoutine(Wait("next", NextFrame(2)));
  // This failure is kept for whoever asks, so the log holds just the one of the routine, and Get
  // throws it.
  auto answer = Begin(Failing());
  EXPECT_EQ(Step(0.1, 2), "next ");
  EXPECT_FALSE(failing);
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_NE(errors[0].find("Failing: spilt"), std::string::npos);
  EXPECT_THROW(answer.Get(), std::runtime_error);
}

TEST_F(Routines, OneMayStopOrRestartItselfWhileItRuns) {
  Owner.StartRoutine("Self", StopsItself("Self"));
  EXPECT_EQ(Step(0.1, 4), "stopping stopped ");
  Owner.StartRoutine("State", Restarts(1));
  EXPECT_EQ(Step(0.1, 4), "1 2 3 ");
}

Task<> After(Routines* test, Routine first) {
  co_await first;
  test->Note("after");
}
TEST_F(Routines, AStoppedRoutineCountsAsEnded) {
  auto first = Owner.StartRoutine(Wait("first", Seconds(5)));
  Owner.StartRoutine(After(this, first));
  Step();
  Owner.StopRoutine(first);
  EXPECT_EQ(Step(), "after ");
}

TEST_F(Routines, EverySecondRunsOnTimeAtAnyFrameRate) {
  int count = 0;
  Owner.EverySecond([&] { count++; });
  EXPECT_EQ(count, 1);
  // 200 steps of 0.3 make 60 seconds, so 60 calls join the first. Were each second counted from
  // the frame of the last call, it would take 1.2 seconds and only 50 would come.
  Step(0.3, 200);
  EXPECT_EQ(count, 61);
}

TEST_F(Routines, AnswersReachOnlyLiveListenersInTheNextStep) {
  Answer<int> answer;
  auto gone = std::make_unique<Listener>();
  gone->Listen(answer, [&] { Note("gone"); });
  Owner.Listen(answer, [&](int value) { Note(std::to_string(value)); });
  gone = nullptr;
  answer.Give(3);
  // An answer is given once; the second value is ignored.
  answer.Give(4);
  EXPECT_EQ(Notes, "");
  EXPECT_EQ(Step(), "3 ");
  Owner.Listen(answer, [&] { Note("late"); });
  EXPECT_EQ(Notes, "");
  EXPECT_EQ(Step(), "late ");
}

Task<int> OnWorkerThenOne() {
  co_return 1 + co_await OnWorker([] { return 41; });
}
TEST_F(Routines, WaitFinishesAtOnceWithListeners) {
  auto answer = Begin(OnWorkerThenOne());
  Owner.Listen(answer, [&](int value) { Note(std::to_string(value)); });
  EXPECT_EQ(answer.Wait(), 42);
  EXPECT_EQ(Notes, "42 ");
  // Number waits for steps, which cannot come while Wait blocks, so it throws instead of hanging.
  EXPECT_THROW(Begin(Number(1)).Wait(), std::logic_error);
}

}  // namespace
