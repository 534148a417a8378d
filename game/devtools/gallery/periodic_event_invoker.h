#pragma once

// Raises an event at a fixed interval of game time, at most once a frame.
class PeriodicEventInvoker : public Component {
 public:
  float IntervalSec = 1;
  Event<> IntervalEvent;

  void ResetCoolTime() { _cooltimeSec = IntervalSec; }
  void Enabled() override { ResetCoolTime(); }
  void Frame() override;

 private:
  float _cooltimeSec = 0;  // left until the next event
};
