#pragma once

namespace engine {

void OnMain(Action action);  // from any thread: runs on the main thread in the next frame

// The state that all copies of an answer share.
class AnswerState : public std::enable_shared_from_this<AnswerState> {
 public:
  virtual ~AnswerState();
  bool IsDone() const { return _isDone; }

  // From any thread: true for the one caller that may give the result.
  bool Claim() { return !_isClaimed.exchange(true); }
  void Done();  // from that thread, once the error or value is set

  void Then(Action action);  // runs when the answer is announced; if that has happened, in the next frame
  void Wake(const Held<Sleeper>& sleeper);  // resumes it when the answer is told
  void Finish();                            // finishes it at once, listeners included

  std::exception_ptr Error;
  bool IsSeen = false;  // somebody has read its result or error
  std::vector<Action> Finishers;

 private:
  void Tell();
  std::atomic<bool> _isClaimed = false, _isDone = false;
  bool _isTold = false;
  std::vector<Action> _listeners;
  std::vector<Held<Sleeper>> _sleepers;
};

// A result that arrives later, exactly once. A function that returns an answer has already started its work.
template <class T = void>
class Answer {
  struct State : AnswerState {
    std::optional<std::conditional_t<std::is_void_v<T>, std::monostate, T>> Value;
  };

 public:
  using ResultType = T;
  Answer() : _state(std::make_shared<State>()) {}

  template <class U = T>
    requires(!std::is_void_v<T>)
  void Give(U&& value) const {
    if (!_state->Claim()) return;
    _state->Value.emplace(std::forward<U>(value));
    _state->Done();
  }
  void Give() const
    requires std::is_void_v<T>
  {
    if (_state->Claim()) _state->Done();
  }
  void Fail(std::exception_ptr error) const {
    if (!_state->Claim()) return;
    _state->Error = std::move(error);
    _state->Done();
  }
  void Fail(const std::string& text) const { Fail(std::make_exception_ptr(std::runtime_error(text))); }
  template <class F>
  void GiveResultOf(F&& f) const {  // or its exception, if it throws
    try {
      if constexpr (std::is_void_v<T>) {
        f();
        Give();
      } else {
        Give(f());
      }
    } catch (...) {
      Fail(std::current_exception());
    }
  }

  // Its state.
  bool IsDone() const { return _state->IsDone(); }
  bool HasFailed() const { return Error() != nullptr; }
  std::exception_ptr Error() const {
    _state->IsSeen = true;
    return IsDone() ? _state->Error : nullptr;
  }
  // The result of a done answer; throws its error.
  T Get() const {
    _state->IsSeen = true;
    if (!IsDone()) throw std::logic_error("the answer has not come yet");
    if (_state->Error) std::rethrow_exception(_state->Error);
    if constexpr (!std::is_void_v<T>) return *_state->Value;
  }
  // Finishes it at once; throws its error.
  T Wait() const {
    _state->Finish();
    return Get();
  }
  void OnWait(Action finish) const { _state->Finishers.push_back(std::move(finish)); }  // how its maker finishes it
  template <class F>
  void GiveOnWait(F f) const {  // finishes it with the result of f
    OnWait([state = _state.get(), f = std::move(f)]() mutable {
      Answer(std::static_pointer_cast<State>(state->shared_from_this())).GiveResultOf(f);
    });
  }

  AnswerState& Shared() const { return *_state; }
  bool operator==(const Answer& other) const { return _state == other._state; }

 private:
  explicit Answer(std::shared_ptr<State> state) : _state(std::move(state)) {}
  std::shared_ptr<State> _state;
};

// An answer that is already there.
template <class T>
Answer<T> Given(T value) {
  Answer<T> answer;
  answer.Give(std::move(value));
  return answer;
}
inline Answer<> Given() {
  Answer<> answer;
  answer.Give();
  return answer;
}

template <class T>
struct AnswerAwaiter : SleepingAwaiter {
  Answer<T> What;
  AnswerAwaiter(std::shared_ptr<engine::Run> run, Answer<T> what) : SleepingAwaiter(std::move(run)), What(what) {}
  bool await_ready() { return What.IsDone() && !Run->IsOver; }
  void await_suspend(std::coroutine_handle<> handle) {
    Asleep = Scheduler::Sleep(Run, handle);
    if (Run->IsOver) return;
    Run->Finish = [what = What] { what.Shared().Finish(); };
    What.Shared().Wake(Asleep);
  }
  T await_resume() {
    Run->Finish = nullptr;
    return What.Get();
  }
};

template <class T>
Task<> GiveWhenDone(Task<T> task, Answer<T> answer) {
  if constexpr (std::is_void_v<T>) {
    co_await std::move(task);
    answer.Give();
  } else {
    answer.Give(co_await std::move(task));
  }
}

// Starts a task without an owner, so nothing can stop it. Only for services, which last as long as the program.
template <class T>
Answer<T> Begin(Task<T> task) {
  Answer<T> answer;
  auto run = std::make_shared<Run>();
  run->OnFailed = [answer](std::exception_ptr error) { answer.Fail(std::move(error)); };
  answer.OnWait([weak = std::weak_ptr(run)] {
    for (auto run = weak.lock(); run && !run->IsOver;) {
      if (!run->Finish) throw std::logic_error("this answer takes time and cannot be finished at once");
      std::exchange(run->Finish, nullptr)();
      Scheduler::ResumeWoken(*run);
    }
  });
  auto top = GiveWhenDone(std::move(task), answer).Release();
  Scheduler::Start(top, top.promise(), run);
  return answer;
}

void RunOnWorker(Action action);

// Runs f on a worker thread; its result comes back to this one.
template <class F>
auto OnWorker(F f) -> Answer<std::invoke_result_t<F>> {
  Answer<std::invoke_result_t<F>> answer;
  auto end = std::make_shared<std::promise<void>>();
  answer.OnWait([done = end->get_future().share()] { done.wait(); });
  RunOnWorker([f = std::move(f), answer, end]() mutable {
    answer.GiveResultOf(f);
    end->set_value();
  });
  return answer;
}

}  // namespace engine

template <class T>
struct std::hash<engine::Answer<T>> {
  size_t operator()(const engine::Answer<T>& answer) const { return std::hash<void*>()(&answer.Shared()); }
};
