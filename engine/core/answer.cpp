/*
 * Runs work on four threads, brings actions back to the main thread and announces answers there.
 * Done may come from a worker: it only marks the answer and posts Tell, which wakes the sleepers
 * and then calls the listeners. Finish does this at once instead. The lists of an answer have no
 * lock, unlike the posted actions.
 */
#include "engine/core/lockstep.h"

namespace engine {
namespace {

struct Posted {
  std::mutex Lock;
  std::vector<Action> Actions;
};
Posted& ThePosted() {
  static auto& posted = *new Posted();  // workers may outlive all other static objects
  return posted;
}

class Workers {
 public:
  Workers() {
    for (int i = 0; i < 4; i++) _threads.emplace_back([this] { Work(); });
  }
  ~Workers() {
    {
      std::lock_guard guard(_lock);
      _isEnding = true;
    }
    _hasWork.notify_all();
    for (auto& thread : _threads) thread.join();
  }
  void Add(Action action) {
    {
      std::lock_guard guard(_lock);
      _actions.push_back(std::move(action));
    }
    _hasWork.notify_one();
  }
  void WaitUntilIdle() {
    std::unique_lock guard(_lock);
    // An empty queue is not enough, since a worker takes its action out before running it.
    _hasFinished.wait(guard, [this] { return _actions.empty() && _busy == 0; });
  }

 private:
  void Work() {
    for (std::unique_lock guard(_lock);;) {
      _hasWork.wait(guard, [this] { return _isEnding || !_actions.empty(); });
      if (_actions.empty()) return;  // work that has begun is finished before the program ends
      auto action = std::move(_actions.front());
      _actions.pop_front();
      _busy++;
      guard.unlock();
      action();
      // Frees what the action holds while the lock is open and before the thread counts as idle.
      action = nullptr;
      guard.lock();
      _busy--;
      _hasFinished.notify_all();
    }
  }
  std::mutex _lock;
  std::condition_variable _hasWork, _hasFinished;
  std::deque<Action> _actions;
  std::vector<std::thread> _threads;
  int _busy = 0;  // threads
  bool _isEnding = false;
};

}  // namespace

void RunOnWorker(Action action) {
  static Workers workers;
  workers.Add(std::move(action));
  if (Lockstep::IsOn()) workers.WaitUntilIdle();
}

void OnMain(Action action) {
  std::lock_guard guard(ThePosted().Lock);
  ThePosted().Actions.push_back(std::move(action));
}

void FrameSteps::RunPosted() {
  std::vector<Action> actions;
  {
    std::lock_guard guard(ThePosted().Lock);
    // The swap lets actions run without the lock, so they can post others, which wait for the next
    // call.
    actions.swap(ThePosted().Actions);
  }
  for (auto& action : actions) Log::Guard("Posted", action);
}

AnswerState::~AnswerState() {
  if (Error && !IsSeen) Log::Error("[Answer] {}", Log::TextOf(Error));
  // This may run while the handler that held the answer is being destroyed, so its listeners are freed later.
  if (!_listeners.empty()) OnMain([listeners = std::move(_listeners)] {});
}

void AnswerState::Done() {
  _isDone = true;
  // Holding itself keeps the state alive until it has been told.
  OnMain([self = shared_from_this()] { self->Tell(); });
}

void AnswerState::Tell() {
  // After Finish, the Tell that Done has posted still arrives and must do nothing.
  if (std::exchange(_isTold, true)) return;
  Finishers.clear();
  for (auto& sleeper : std::exchange(_sleepers, {})) Scheduler::Wake(sleeper);
  for (auto& listener : std::exchange(_listeners, {})) Log::Guard("Answer", listener);
}

void AnswerState::Then(Action action) {
  if (_isTold)
    OnMain(std::move(action));
  else
    _listeners.push_back(std::move(action));
}

void AnswerState::Wake(const Held<Sleeper>& sleeper) {
  if (_isTold)
    Scheduler::Wake(sleeper);
  else
    _sleepers.push_back(sleeper);
}

void AnswerState::Finish() {
  // Taking the list out first lets a finisher change Finishers without disturbing the loop.
  for (auto& finish : std::exchange(Finishers, {}))
    if (!_isDone) finish();
  if (!_isDone) throw std::logic_error("this answer takes time and cannot be finished at once");
  Tell();
}

}  // namespace engine
