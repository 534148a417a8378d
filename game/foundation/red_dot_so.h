#pragma once

// Where red dots get their status from. The sources stand beside the RedDotController in its scene.
class RedDotSOBase : public Component {
 public:
  Event<> OnStatusRefreshed;  // the status may have changed

  void InvokeRefreshStatus() { OnStatusRefreshed.Raise(); }
};

// One rule for a red dot, such as "a reward waits".
template <class T>
class RedDotSO : public RedDotSOBase {
 public:
  using Status = T;
  virtual T GetStatus(std::optional<int> parameter) = 0;  // of an item, or without a parameter of all
};
