#pragma once

namespace engine {

class Listener;

// Something that a routine can wait for.
struct Wait {
  enum Kind { Frames, GameTime, RealTime, FrameEnd, Condition };
  Kind What = Frames;
  double Amount = 0;
  std::function<bool()> IsDue = {};
};
inline Wait NextFrame(int frames = 1) { return {Wait::Frames, double(frames)}; }
inline Wait Seconds(double seconds) { return {Wait::GameTime, seconds}; }
inline Wait RealSeconds(double seconds) { return {Wait::RealTime, seconds}; }
inline Wait EndOfFrame() { return {Wait::FrameEnd}; }
inline Wait Until(std::function<bool()> condition) { return {Wait::Condition, 0, std::move(condition)}; }

struct TaskPromise;

// One started routine: its outermost coroutine and its state.
struct Run {
  std::coroutine_handle<> Top;
  TaskPromise* Promise = nullptr;  // of Top
  std::string Name;
  int Depth = 0;  // above 0 while its code runs
  bool IsOver = false;
  bool IsAway = false;                               // its code runs on a worker
  size_t Place = 0;                                  // in the scheduler's list
  std::vector<Action> Waiting;                       // called once, when it is over
  Action Finish;                                     // finishes at once whatever it is waiting for, if possible
  std::function<void(std::exception_ptr)> OnFailed;  // without this, a failure is logged
};

// A coroutine that is suspended until the scheduler resumes or drops it.
struct Sleeper : Counted {
  std::shared_ptr<engine::Run> Run;
  std::coroutine_handle<> Handle;
  int64_t Order = 0, Frame = 0;
  double Due = 0;
  std::function<bool()> IsDue;
  bool IsCancelled = false;
};

namespace Scheduler {
Held<Sleeper> Sleep(std::shared_ptr<Run> run, std::coroutine_handle<> handle, Wait wait);
Held<Sleeper> Sleep(std::shared_ptr<Run> run, std::coroutine_handle<> handle);  // until Wake
// Resumes it at the next step of routines, in this frame if that is still to come.
void Wake(const Held<Sleeper>& sleeper);
void ResumeWoken(const Run& run);  // the same, but at once
// Runs it up to its first wait.
void Start(std::coroutine_handle<> top, TaskPromise& promise, const std::shared_ptr<Run>& run);
void Stop(const std::shared_ptr<Run>& run);
void StopAll();
// A coroutine may continue on a worker thread. There it must not await anything except its return to the main thread.
// At its end it returns by itself. If it is stopped meanwhile, that takes effect when it returns.
void GoToWorker(std::shared_ptr<Run> run, std::coroutine_handle<> handle);
void ComeBack(std::shared_ptr<Run> run, std::coroutine_handle<> next);
}  // namespace Scheduler

// A routine that was started. If it was stopped, it counts as ended.
class Routine {
 public:
  Routine() = default;
  explicit Routine(std::shared_ptr<Run> run) : _run(std::move(run)) {}
  explicit operator bool() const { return _run && !_run->IsOver; }
  const std::shared_ptr<Run>& State() const { return _run; }
  bool operator==(const Routine&) const = default;

 private:
  std::shared_ptr<Run> _run;
};

// Awaiting a wait, task, routine, answer or tween. A sleeper is not woken once its coroutine is gone.
struct SleepingAwaiter {
  std::shared_ptr<engine::Run> Run;
  Held<Sleeper> Asleep;
  SleepingAwaiter(std::shared_ptr<engine::Run> run) : Run(std::move(run)) {}
  SleepingAwaiter(SleepingAwaiter&&) = default;
  ~SleepingAwaiter() {
    if (Asleep) Asleep->IsCancelled = true;
  }
  void await_resume() {}
};

struct WaitAwaiter : SleepingAwaiter {
  Wait What;
  WaitAwaiter(std::shared_ptr<engine::Run> run, Wait what) : SleepingAwaiter(std::move(run)), What(std::move(what)) {}
  bool await_ready() { return false; }
  void await_suspend(std::coroutine_handle<> handle) { Asleep = Scheduler::Sleep(Run, handle, std::move(What)); }
};

// For anything that announces its end once: it has `source.WhenOver(action)`, and `bool(source)` is true while it runs.
template <class Source>
struct EndAwaiter : SleepingAwaiter {
  Source What;
  EndAwaiter(std::shared_ptr<engine::Run> run, Source what) : SleepingAwaiter(std::move(run)), What(std::move(what)) {}
  bool await_ready() { return !What && !Run->IsOver; }
  void await_suspend(std::coroutine_handle<> handle) {
    Asleep = Scheduler::Sleep(Run, handle);
    if (Run->IsOver) return;
    WhenOver(What, [asleep = Asleep] { Scheduler::Wake(asleep); });
  }
};
inline void WhenOver(const Routine& routine, Action action) { routine.State()->Waiting.push_back(std::move(action)); }

template <class T>
class Answer;
template <class T>
struct AnswerAwaiter;
class Tween;

struct TaskPromise {
  std::shared_ptr<engine::Run> Run;
  std::coroutine_handle<> Continuation;
  std::exception_ptr Error;

  std::suspend_always initial_suspend() noexcept { return {}; }
  struct End {
    bool await_ready() noexcept { return false; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> handle) noexcept {
      TaskPromise& promise = handle.promise();
      if (promise.Run->IsAway) {
        Scheduler::ComeBack(promise.Run, promise.Continuation);
        return std::noop_coroutine();
      }
      if (promise.Continuation && !promise.Run->IsOver) return promise.Continuation;
      return std::noop_coroutine();  // a stopped routine does not continue
    }
    void await_resume() noexcept {}
  };
  End final_suspend() noexcept { return {}; }
  void unhandled_exception() { Error = std::current_exception(); }

  template <class A>
  decltype(auto) await_transform(A&& what);
};

// A coroutine. It runs when it is awaited, or through StartRoutine. Pass its arguments by value.
template <class T = void>
class [[nodiscard]] Task {
 public:
  struct promise_type : TaskPromise {
    std::optional<T> Value;
    Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    template <class U>
    void return_value(U&& value) {
      Value.emplace(std::forward<U>(value));
    }
    T Take() { return std::move(*Value); }
  };
  explicit Task(std::coroutine_handle<promise_type> handle) : _handle(handle) {}
  Task(Task&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Task() {
    if (_handle) _handle.destroy();
  }
  std::coroutine_handle<promise_type> Release() { return std::exchange(_handle, {}); }
  std::coroutine_handle<promise_type> Handle() const { return _handle; }

 private:
  std::coroutine_handle<promise_type> _handle;
};

template <>
struct Task<void>::promise_type : TaskPromise {
  Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
  void return_void() {}
  void Take() {}
};

template <class T>
struct TaskAwaiter {
  std::shared_ptr<engine::Run> Run;
  Task<T> What;
  bool await_ready() { return false; }
  std::coroutine_handle<> await_suspend(std::coroutine_handle<> handle) {
    if (Run->IsOver) return std::noop_coroutine();
    auto& promise = What.Handle().promise();
    promise.Run = Run;
    promise.Continuation = handle;
    return What.Handle();
  }
  T await_resume() {
    auto& promise = What.Handle().promise();
    if (promise.Error) std::rethrow_exception(promise.Error);
    return promise.Take();
  }
};

template <class A>
decltype(auto) TaskPromise::await_transform(A&& what) {
  using What = std::remove_cvref_t<A>;
  if constexpr (std::is_same_v<What, Wait>)
    return WaitAwaiter(Run, std::forward<A>(what));
  else if constexpr (requires { typename What::promise_type; })
    return TaskAwaiter<decltype(what.Handle().promise().Take())>{Run, std::move(what)};
  else if constexpr (requires { typename What::ResultType; })
    return AnswerAwaiter<typename What::ResultType>(Run, what);
  else if constexpr (requires { what.AwaiterIn(Run); })
    return what.AwaiterIn(Run);
  else
    return EndAwaiter<What>(Run, what);
}

}  // namespace engine
