#pragma once

ENUM(BootTaskPhase, PreInit, Init, PostInit)

struct BootTask {
  std::string Name;                      // the full name, for error messages
  std::function<Task<bool>()> RunAsync;  // false if it has failed
  BootTaskPhase Phase = BootTaskPhase::PreInit;
};

// Runs first: some tasks in parallel, the others one after another. When all have succeeded, its scene is unloaded. The
// first failure stops it.
class Boot : public Component {
 public:
  static bool IsSequentialTaskSortedByPhase(const std::vector<BootTask>& tasks);

  void Started() override { StartRoutine("Boot", RunTasksAsync()); }

 protected:
  virtual std::vector<BootTask> GetOrderlessTasks() = 0;
  virtual std::vector<BootTask> GetSequentialTasks() = 0;
  virtual void OnBootFailed(const std::exception& error);

 private:
  Task<> RunTasksAsync();
};
