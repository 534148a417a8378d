#pragma once

ENUM(BootTaskPhase, PreInit, Init, PostInit)

struct BootTask {
  std::string Name;                      // in full, as a failure tells it
  std::function<Task<bool>()> RunAsync;  // false: it has failed
  BootTaskPhase Phase = BootTaskPhase::PreInit;
};

// The first thing that runs: some tasks all at once, the others one after another. When all have succeeded, its scene
// goes. The first failure ends the run.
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
