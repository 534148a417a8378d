#pragma once

// A bar whose child "Fill" glides to each new progress. The child "AdditionalFill", if there is one, fills while the
// bar passes the stretch between the two thresholds.
class UIProgressbar : public Component {
 public:
  float TweenDuration = 0.4f;
  float FillMinWidth = 10;      // so that round ends stay whole
  float StartOffsetInUnit = 0;  // added to FillMinWidth, such as for the part behind an icon
  float AdditionalFillMin = 0.9f, AdditionalFillMax = 1;
  void UpdateProgress(float progress);  // from 0 to 1
  float CurrentProgress() const { return _progress; }

 private:
  void Show(float progress);
  float _progress = 0;  // that is shown
  Tween _way;
};
