/*
 * Runs coroutines and decides when each goes on. Start lists a run and resumes it at once; a wait
 * then files a Sleeper by frame, time, condition or frame end, and ResumeRoutines or
 * WakeAtFrameEnd resumes it when due. Depth counts the resumes and worker trips in progress. A run
 * is ended and its coroutine destroyed only when Depth is zero, so stopping a routine from within
 * just marks it as over.
 */
namespace engine {
namespace {

// Sleepers that wait for a time, earliest first. Cancelled ones are removed when they come due, or once most of the
// list is cancelled.
class Alarms {
 public:
  void Add(Held<Sleeper> sleeper) {
    // The limit starts at 64 and becomes twice the survivors plus 64, so 100 survivors put the
    // next search at 264. Erasing breaks the heap order, hence the rebuild.
    if (_heap.size() >= _nextTidy) {
      std::erase_if(_heap, [](auto& waiting) { return waiting->IsCancelled; });
      std::ranges::make_heap(_heap, IsLater);
      _nextTidy = 2 * _heap.size() + 64;
    }
    _heap.push_back(std::move(sleeper));
    std::ranges::push_heap(_heap, IsLater);
  }
  void TakeDue(double now, std::vector<Held<Sleeper>>& due) {
    while (!_heap.empty() && _heap.front()->Due <= now) {
      // Moves the earliest sleeper to the back, where it is taken or, if cancelled, dropped.
      std::ranges::pop_heap(_heap, IsLater);
      if (!_heap.back()->IsCancelled) due.push_back(std::move(_heap.back()));
      _heap.pop_back();
    }
  }

 private:
  // Standard heaps keep the greatest item in front, so comparing by the later time puts the
  // earliest there.
  static bool IsLater(const Held<Sleeper>& a, const Held<Sleeper>& b) { return a->Due > b->Due; }
  std::vector<Held<Sleeper>> _heap;
  size_t _nextTidy = 64;
};

struct Schedule {
  Alarms Frames, GameTime, RealTime;
  std::vector<Held<Sleeper>> Conditions, FrameEnds, Woken;
  std::vector<std::shared_ptr<Run>> Runs;
  int64_t NextOrder = 0;
};
// Never freed: coroutines may still end while the program shuts down.
Schedule& The() {
  static auto& schedule = *new Schedule();
  return schedule;
}

constexpr double Rounding = 1e-6;  // so that ten steps of 0.1 make a full second

void End(const std::shared_ptr<Run>& run) {
  auto& runs = The().Runs;
  // Place is the run's own index, so no search is needed: the last run takes over its slot.
  std::swap(runs[run->Place], runs.back());
  runs[run->Place]->Place = run->Place;
  runs.pop_back();
  // The promise lives in the coroutine's frame, so the error is read before destroy frees it.
  auto error = run->Promise->Error;
  bool wasStopped = std::exchange(run->IsOver, true);
  std::exchange(run->Top, {}).destroy();
  run->Finish = nullptr;
  // OnFailed hears of an error even if the run was stopped; the log leaves out errors of stopped
  // runs.
  if (error && run->OnFailed)
    run->OnFailed(error);
  else if (error && !wasStopped)
    Log::Error("[Routine] {}{}", run->Name.empty() ? "" : run->Name + ": ", Log::TextOf(error));
  run->OnFailed = nullptr;
  // Comes last, when the run is off the list and its coroutine is gone, so these actions find it
  // fully ended.
  for (auto& action : std::exchange(run->Waiting, {})) action();
}

void Resume(const std::shared_ptr<Run>& run, std::coroutine_handle<> handle) {
  ++run->Depth;
  handle.resume();
  // A nested resume leaves the ending to the outermost one, since a coroutine must not be
  // destroyed while it executes.
  if (--run->Depth == 0 && (run->IsOver || run->Top.done())) End(run);
}

void Resume(const Held<Sleeper>& sleeper) {
  if (sleeper->IsCancelled || sleeper->Run->IsOver) return;
  auto run = sleeper->Run;  // the sleeper may be destroyed when the coroutine goes on
  // Marks the sleeper as used, so waking it again does nothing.
  sleeper->IsCancelled = true;
  Resume(run, sleeper->Handle);
}

// True when it is due; a condition that throws ends its routine.
bool IsDue(const Held<Sleeper>& sleeper) {
  if (!sleeper->IsDue) return true;
  try {
    return sleeper->IsDue();
  } catch (...) {
    Log::Caught("Routine");
    Scheduler::Stop(sleeper->Run);
    return false;
  }
}

}  // namespace

namespace Scheduler {

Held<Sleeper> Sleep(std::shared_ptr<Run> run, std::coroutine_handle<> handle) {
  Held<Sleeper> sleeper(new Sleeper());
  // The sleeper of a stopped run is cancelled from birth, so it is neither filed nor resumed.
  sleeper->IsCancelled = run->IsOver;
  sleeper->Run = std::move(run);
  sleeper->Handle = handle;
  // Lets ResumeRoutines resume sleepers from different lists in the order in which they went to
  // sleep.
  sleeper->Order = The().NextOrder++;
  sleeper->Frame = Clock::Frame();
  return sleeper;
}

Held<Sleeper> Sleep(std::shared_ptr<Run> run, std::coroutine_handle<> handle, Wait wait) {
  auto sleeper = Sleep(std::move(run), handle);
  if (sleeper->IsCancelled) return sleeper;
  auto& schedule = The();
  bool isTime = wait.What == Wait::GameTime || wait.What == Wait::RealTime;
  if (wait.What == Wait::FrameEnd) {
    schedule.FrameEnds.push_back(sleeper);
  } else if (wait.What == Wait::Condition) {
    sleeper->IsDue = std::move(wait.IsDue);
    schedule.Conditions.push_back(sleeper);
  } else if (isTime && wait.Amount > Rounding) {
    auto isGameTime = wait.What == Wait::GameTime;
    sleeper->Due = (isGameTime ? Clock::Time() : Clock::RealTime()) + wait.Amount - Rounding;
    (isGameTime ? schedule.GameTime : schedule.RealTime).Add(sleeper);
  } else {
    // Waits at least one frame, also for a time of about zero. At frame 40, an amount of 3 frames
    // is due at 43 and an amount of 0 at 41.
    sleeper->Due = static_cast<double>(sleeper->Frame) + (isTime ? 1 : std::max(wait.Amount, 1.0));
    schedule.Frames.Add(sleeper);
  }
  return sleeper;
}

void Wake(const Held<Sleeper>& sleeper) {
  if (!sleeper->IsCancelled) The().Woken.push_back(sleeper);
}

// Resumes the woken sleepers of one run now and leaves the others in their order. They are moved
// out first, because a resumed coroutine may wake more and change the list.
void ResumeWoken(const Run& run) {
  auto& woken = The().Woken;
  auto rest = std::ranges::stable_partition(woken, [&](auto& sleeper) { return sleeper->Run.get() != &run; });
  std::vector<Held<Sleeper>> due(rest.begin(), rest.end());
  woken.erase(rest.begin(), rest.end());
  for (auto& sleeper : due) Resume(sleeper);
}

void Start(std::coroutine_handle<> top, TaskPromise& promise, const std::shared_ptr<Run>& run) {
  run->Top = top;
  run->Promise = &promise;
  promise.Run = run;
  run->Place = The().Runs.size();
  // Listed before the first resume, because the task may finish at once and End needs its place in
  // the list.
  The().Runs.push_back(run);
  Resume(run, top);
}

void Stop(const std::shared_ptr<Run>& run) {
  if (!run || std::exchange(run->IsOver, true)) return;
  if (run->Depth == 0) End(run);  // otherwise it ends once the coroutine suspends again
}

void StopAll() {
  // Walks a copy, since End reorders and shortens the list.
  for (auto& run : std::vector(The().Runs)) Stop(run);
}

void GoToWorker(std::shared_ptr<Run> run, std::coroutine_handle<> handle) {
  run->IsAway = true;
  ++run->Depth;  // keeps its coroutines alive until the call returns
  RunOnWorker([handle] { handle.resume(); });
}

void ComeBack(std::shared_ptr<Run> run, std::coroutine_handle<> next) {
  // Undoes GoToWorker on the main thread. A run that was stopped while away does not go on; it
  // ends here once its depth is zero.
  OnMain([run, next] {
    run->IsAway = false;
    --run->Depth;
    if (next && !run->IsOver)
      Resume(run, next);
    else if (run->Depth == 0)
      End(run);
  });
}

}  // namespace Scheduler

void FrameSteps::ResumeRoutines() {
  auto& schedule = The();
  std::vector<Held<Sleeper>> due;
  schedule.Frames.TakeDue(static_cast<double>(Clock::Frame()), due);
  schedule.GameTime.TakeDue(Clock::Time(), due);
  schedule.RealTime.TakeDue(Clock::RealTime(), due);
  std::vector<Held<Sleeper>> waiting;
  // A condition is first tested in a later frame than the one in which its wait began.
  for (auto& sleeper : std::exchange(schedule.Conditions, {}))
    if (!sleeper->IsCancelled) (sleeper->Frame < Clock::Frame() ? due : waiting).push_back(sleeper);
  std::ranges::sort(due, {}, [](auto& sleeper) { return sleeper->Order; });
  for (auto& sleeper : due) {
    // A routine resumed earlier in this loop may have stopped this one.
    if (sleeper->IsCancelled || sleeper->Run->IsOver) continue;
    if (IsDue(sleeper))
      Resume(sleeper);
    else if (!sleeper->IsCancelled)
      waiting.push_back(sleeper);
  }
  // Conditions filed during the loop are already in the list, so the older ones go in front of
  // them.
  schedule.Conditions.insert(schedule.Conditions.begin(), waiting.begin(), waiting.end());
  // Resumed routines may wake others, so this repeats until nobody is left, all within this frame.
  while (!schedule.Woken.empty())
    for (auto& sleeper : std::exchange(schedule.Woken, {})) Resume(sleeper);
}

void FrameSteps::WakeAtFrameEnd() {
  // The list is taken out first, so a routine that waits for the frame end again is resumed in the
  // next frame, not in this loop.
  for (auto& sleeper : std::exchange(The().FrameEnds, {})) Resume(sleeper);
}

}  // namespace engine
