#pragma once

// Moves a task to a worker and back:
//   co_await ThreadSwitcher::ResumeTaskAsync();        // from here on, do not touch the game, and await only
//   co_await ThreadSwitcher::ResumeMainThreadAsync();  // the way back. A task that ends returns automatically.
// OnWorker does the same for a single function.
struct ThreadSwitcherTask {
  struct Awaiter {
    std::shared_ptr<engine::Run> Run;
    bool await_ready() const { return Run->IsAway; }
    void await_suspend(std::coroutine_handle<> handle) { Scheduler::GoToWorker(Run, handle); }
    void await_resume() const {}
  };
  Awaiter AwaiterIn(std::shared_ptr<engine::Run> run) const { return {std::move(run)}; }
};

struct ThreadSwitcherMain {
  struct Awaiter {
    std::shared_ptr<engine::Run> Run;
    bool await_ready() const { return !Run->IsAway; }
    void await_suspend(std::coroutine_handle<> handle) { Scheduler::ComeBack(Run, handle); }
    void await_resume() const {}
  };
  Awaiter AwaiterIn(std::shared_ptr<engine::Run> run) const { return {std::move(run)}; }
};

namespace ThreadSwitcher {
inline ThreadSwitcherTask ResumeTaskAsync() { return {}; }
inline ThreadSwitcherMain ResumeMainThreadAsync() { return {}; }
}  // namespace ThreadSwitcher
