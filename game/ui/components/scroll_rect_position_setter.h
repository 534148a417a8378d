#pragma once

// For a scroll view: returns it to its start, and scrolls to cells of its list.
class ScrollRectPositionSetter : public Component {
 public:
  float TweenDuration = 0.5f;
  void Enabled() override { ResetPosition(); }
  void ResetPosition();
  void MoveToCell(int cellIndex);  // to the top, as far as the list allows

 private:
  void BringToTop(const SceneObject& cell);
};
