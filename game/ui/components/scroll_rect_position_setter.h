#pragma once

// On a scroll view: it opens at its start each time, and goes to cells of its list.
class ScrollRectPositionSetter : public Component {
 public:
  float TweenDuration = 0.5f;
  void Enabled() override { ResetPosition(); }
  void ResetPosition();
  void MoveToCell(int cellIndex);  // to the top, as far as the list allows

 private:
  void BringToTop(const SceneObject& cell);
};
