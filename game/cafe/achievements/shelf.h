#pragma once

// Sets what it holds side by side on its boards: closer as it becomes more, and the upper boards first.
class Shelf : public Component {
 public:
  int Boards = 1;
  float Width = 0, Between = 0;  // of a board, and from one down to the next
  float Space = 0;               // that each thing needs at least

  void Created() override;
};
