#pragma once

#include "game/ui/badge_type.h"

// Shows its object while a badge is lit: <use template="Badge" name="Badge"><BadgeSign type="Worker"/></use>.
class BadgeSign : public Component {
 public:
  BadgeType Type{};
  void Created() override;

 private:
  void Refresh();
};
