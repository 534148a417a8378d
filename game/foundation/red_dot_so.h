#pragma once

// Where red dots get their status from.
class RedDotSOBase : public Component {
 public:
  Event<> OnStatusRefreshed;  // the status may have changed

  void InvokeRefreshStatus() { OnStatusRefreshed.Raise(); }
};

// One rule for red dots, such as "a reward waits". Its source file announces it: FIELDS(SkinRedDotSO).
template <class T>
class RedDotSO : public RedDotSOBase {
 public:
  using Status = T;
  virtual T GetStatus(std::optional<int> parameter) = 0;  // of an item, or of all without a parameter
};
