#pragma once

// Arranges its children side by side: the upper boards first, and closer together as they become more.
class Shelf : public Component {
 public:
  int Boards = 1;
  float Width = 0, Between = 0;  // of a board; height between two boards
  float Space = 0;               // minimum for each child

  void Created() override;
};
