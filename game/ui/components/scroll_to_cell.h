#pragma once

// On a cell of a list: brings it to the top of the scroll view around it.
class ScrollToCell : public Component {
 public:
  float TweenDuration = 0.5f;
  void MoveToCell(bool isWanted);

 private:
  void Move();
};
