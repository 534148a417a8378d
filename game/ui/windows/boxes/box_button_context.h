#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Shown on the home screen while its box is full. The content of its HomePart says which box.
class BoxButtonContext : public HomePartContext {
 public:
  Property<bool> IsAdActive;

  void Initialize() override;
  void ClickBoxButton();  // same as a tap on the box

 protected:
  void Refresh() override;
};
