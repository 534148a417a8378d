#pragma once

// Turns the pages below it, and starts over after the last: <PageTurner next="{SwipeTrigger}"/>.
class PageTurner : public Component {
 public:
  void Next();
};
