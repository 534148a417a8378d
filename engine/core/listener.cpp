/*
 * Keeps the event handlers, routines and tweens that a listener has begun in one block, made on
 * first use, so that EndAll or the destructor can end them together. Keep prunes the lists only
 * now and then, so they may hold ended items in between. The stop methods walk a copy or a list
 * they have taken out, since stopping may run code that comes back to this listener.
 */
namespace engine {

struct Listener::Holdings {
  std::vector<Held<Handler>> Handlers;
  std::vector<std::shared_ptr<Run>> Runs;
  std::vector<Tween> Tweens;
};

namespace {
// Adds to the list, and now and then removes the items that have ended.
template <class T, class F>
void Keep(std::vector<T>& list, T item, F isOver) {
  // Prunes only at sizes 8, 16, 32 and so on, which keeps the cost per addition low. With 16 items
  // of which 10 have ended, 6 remain and the new one makes 7.
  if (list.size() >= 8 && std::has_single_bit(list.size())) std::erase_if(list, isOver);
  list.push_back(std::move(item));
}
}  // namespace

Listener::Listener() = default;
// A copy starts with no holdings; handlers, routines and tweens stay with the object that began
// them.
Listener::Listener(const Listener&) {}
Listener::~Listener() { EndAll(); }

void Listener::Hold(Held<Handler> handler) {
  if (!_holdings) _holdings = std::make_unique<Holdings>();
  Keep(_holdings->Handlers, std::move(handler), [](auto& held) { return held->IsOver; });
}

Tween Listener::HoldTween(Tween tween) {
  if (!_holdings) _holdings = std::make_unique<Holdings>();
  Keep(_holdings->Tweens, tween, [](auto& held) { return !held; });
  return tween;
}

Routine Listener::StartRoutine(const std::string& name, Task<> task) {
  // Unnamed routines skip this, or each new one would stop all the others.
  if (!name.empty()) StopRoutine(name);
  if (!_holdings) _holdings = std::make_unique<Holdings>();
  auto run = std::make_shared<Run>();
  run->Name = name;
  // Kept before the start, because the task runs at once up to its first wait and may already ask
  // this listener to stop it.
  Keep(_holdings->Runs, run, [](auto& held) { return held->IsOver; });
  auto top = task.Release();
  Scheduler::Start(top, top.promise(), run);
  return Routine(run);
}

void Listener::StopRoutine(const Routine& routine) { Scheduler::Stop(routine.State()); }

void Listener::StopRoutine(const std::string& name) {
  if (!_holdings) return;
  for (auto& run : std::vector(_holdings->Runs))
    if (run->Name == name) Scheduler::Stop(run);
}

void Listener::StopRoutines() {
  if (!_holdings) return;
  for (auto& run : std::exchange(_holdings->Runs, {})) Scheduler::Stop(run);
}

void Listener::StopTweens() {
  if (!_holdings) return;
  for (auto& tween : std::exchange(_holdings->Tweens, {})) tween.Stop();
}

void Listener::EndAll() {
  if (!_holdings) return;
  // With the block taken out, anything begun while the loops run goes into a new block instead of
  // the lists being walked.
  auto holdings = std::move(_holdings);
  for (auto& handler : holdings->Handlers) handler->End();
  for (auto& run : holdings->Runs) Scheduler::Stop(run);
  for (auto& tween : holdings->Tweens) tween.Stop();
}

namespace {
Task<> RunAfter(Wait wait, Action action) {
  co_await wait;
  action();
}
Task<> RunEverySecond(Action action) {
  // Begun at 10, it aims for 11, 12 and so on. If it wakes at 11.02, the next wait is 0.98
  // seconds.
  for (double next = Clock::Time() + 1;; next += 1) {
    Log::Guard("EverySecond", action);
    co_await Seconds(next - Clock::Time());  // late frames do not add up
  }
}
}  // namespace

Routine Listener::After(Wait wait, Action action) { return StartRoutine(RunAfter(std::move(wait), std::move(action))); }
Routine Listener::EverySecond(Action action) { return StartRoutine(RunEverySecond(std::move(action))); }

}  // namespace engine
