/*
 * Starts the orderless tasks, awaits the sequential ones in turn and then collects the results of
 * the first group. Check turns a result of false into an exception, so failed and throwing tasks
 * both end in the one handler that calls OnBootFailed.
 */
#include "game/app/start/boot.h"

#include "game/app/scenes/scene_name.h"

namespace {

// "A.B.Load" gives "Load". Without a dot, rfind returns npos, and adding 1 wraps to 0, which keeps
// the whole name.
std::string ShortNameOf(const BootTask& task) { return task.Name.substr(task.Name.rfind('.') + 1); }

Task<bool> RunLogged(BootTask task) {
  bool isDone = co_await task.RunAsync();
  if (isDone) Log::Info("[Boot] {} task completed.", ShortNameOf(task));
  co_return isDone;
}

void Check(bool isDone, const BootTask& task) {
  if (!isDone) throw std::runtime_error(fmt::format("Task({}) failed.", task.Name));
}

}  // namespace

bool Boot::IsSequentialTaskSortedByPhase(const std::vector<BootTask>& tasks) {
  // Finds the first task with a later phase than its successor: for PreInit, PostInit, Init it
  // names the PostInit task. Equal neighbours and an empty list pass.
  auto early = std::ranges::adjacent_find(tasks, std::greater(), &BootTask::Phase);
  if (early != tasks.end()) Log::Error("[Boot] {} is not sorted by phase.", ShortNameOf(*early));
  return early == tasks.end();
}

Task<> Boot::RunTasksAsync() {
  try {
    auto orderless = GetOrderlessTasks();
    auto sequential = GetSequentialTasks();
    std::vector<Answer<bool>> pending;
    for (auto& task : orderless) pending.push_back(Begin(RunLogged(task)));
    for (auto& task : sequential) Check(co_await RunLogged(task), task);
    // pending[i] belongs to orderless[i]. A parallel task that fails early is noticed only here,
    // after the sequential ones.
    for (size_t i = 0; i < pending.size(); i++) Check(co_await pending[i], orderless[i]);
    Log::Info("[Boot] All tasks done.");
    Scenes::Unload(SceneName::Boot);
  } catch (const std::exception& error) {
    OnBootFailed(error);
  }
}

void Boot::OnBootFailed(const std::exception& error) { Log::Error("[Boot] Exception occurred: {}", error.what()); }
