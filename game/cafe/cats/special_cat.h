#pragma once

#include "game/cafe/cats/cat.h"

// A cat of the stories: it does what they say.
class SpecialCat : public Cat {
 public:
  void MoveToSeat();  // the middle; two cats sit left and right
  bool IsReachTarget() const;
  void WearStoryClothes();

 protected:
  void OnInitialized() override;

 private:
  CatSeat _seat = CatSeat::FarLeft;
};
