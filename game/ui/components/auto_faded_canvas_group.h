#pragma once

// Shows its element for a while, then fades it out: each time that it gets active, or at touches anywhere.
class AutoFadedCanvasGroup : public Component {
 public:
  float DurationSec = 5, TransitionTimeSec = 1;  // the second one counts at both ends
  bool IgnoreTimeScale = false;
  bool ShowsOnTouch = false;
  bool StaysOnTouch = true;  // then also while it is there

  void Enabled() override;
  void Frame() override;
  void Refresh();  // shows it anew, from however faint it is

 private:
  float _lifetimeSec = 0;
};
