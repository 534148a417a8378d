#pragma once

// Turns the pages below it, and begins anew after the last: <PageTurner next="{SwipeTrigger}"/>.
class PageTurner : public Component {
 public:
  void Next();
};
