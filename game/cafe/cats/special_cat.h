#pragma once

#include "game/cafe/cats/cat.h"

// A cat that acts in stories.
class SpecialCat : public Cat {
 public:
  void MoveToSeat();  // the middle one, or left and right if there are two cats
  bool IsReachTarget() const;

 protected:
  void OnInitialized() override;
  bool LeavesPastAnother() const override { return _seat == CatSeat::Left; }

 private:
  CatSeat _seat = CatSeat::FarLeft;
};
