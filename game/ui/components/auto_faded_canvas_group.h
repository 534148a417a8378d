#pragma once

// Shows its element for a while, then fades it out: whenever it is activated, or on a touch anywhere.
class AutoFadedCanvasGroup : public Component {
 public:
  float DurationSec = 5, TransitionTimeSec = 1;  // the transition time applies to both fades
  bool IgnoreTimeScale = false;
  bool ShowsOnTouch = false;
  bool StaysOnTouch = true;  // a touch also prolongs it while it is visible

  void Enabled() override;
  void Frame() override;
  void Refresh();  // shows it again, starting from its current alpha

 private:
  float _lifetimeSec = 0;
};
