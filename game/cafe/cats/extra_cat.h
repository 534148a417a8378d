#pragma once

#include "game/cafe/cats/cat.h"

// A cat that passes by and may stop at the showcase for a snack.
class ExtraCat : public Cat {
 protected:
  void OnInitialized() override;

 private:
  std::optional<float> ShowcasePlace() const;  // where it stops, if it does
  Task<> LookAtShowcase(float place, bool isToRight);
};
