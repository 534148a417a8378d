#pragma once

#include "game/logic/boxes/floor_box_logic.h"

// The jukebox: for an ad the band plays, and the menus sell for more.
class SpeedBoostLogic : public FloorBoxLogic {
 public:
  static constexpr auto MusicPreference = "IS_CHANGED_SPEED_BOOST_BGM";  // hashed; 0: the cafe keeps its own music

  explicit SpeedBoostLogic(int cafeIndex);
  int FillSeconds() const override;
  void GetReward();

 protected:
  bool CanFill() override;
  void Grant(const std::vector<Item>&) override;
};
