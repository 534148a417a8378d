#pragma once

#include "game/cafe/cats/cat.h"

// Passes by, and may stop at a showcase for something to take along.
class ExtraCat : public Cat {
 protected:
  void OnInitialized() override;

 private:
  std::optional<float> ShowcasePlace() const;  // where it stops, if it does
  Task<> LookAtShowcase(float place, bool isToRight);
};
