#pragma once

// On a scroll view: it opens at its start each time, and goes to cells of its list.
class ScrollRectPositionSetter : public Component {
 public:
  float TweenDuration = 0.5f;
  void Enabled() override { ResetPosition(); }
  void ResetPosition(), MoveToCell(int cellIndex);
};

// On a cell of a list: brings it to the top of the scroll view around it.
class ScrollToCell : public Component {
 public:
  float TweenDuration = 0.5f;
  void MoveToCell(bool isWanted);
};
