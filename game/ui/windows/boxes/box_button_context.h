#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Stands on the home screen while its box is full. The content of its HomePart tells which box that is.
class BoxButtonContext : public HomePartContext {
 public:
  Property<bool> IsAdActive;

  void Initialize() override;
  void ClickBoxButton();  // as a tap on the box

 protected:
  void Refresh() override;
};
