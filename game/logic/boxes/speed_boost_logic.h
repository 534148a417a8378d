#pragma once

#include "game/logic/feature_logic.h"

// The jazz box of one cafe: when it is full, the band plays and the menus sell for more.
class SpeedBoostLogic : public FeatureLogic {
 public:
  static constexpr auto MusicPreference = "IS_CHANGED_SPEED_BOOST_BGM";  // hashed; 0: the cafe keeps its own music

  Event<> OnGetReward, OnForceFilled;
  bool IsFreeAd = false;  // the next time needs no ad

  explicit SpeedBoostLogic(int cafeIndex);
  int ElapsedSecond();
  bool IsFull();
  float ElapsedRatio();
  void ForceFillSpeedBoostBox();
  void SetAsFreeAd() { IsFreeAd = true; }
  void GetReward();

 private:
  Task<> GrantAfterAd();
  void Grant();
  std::string _timerKey;
  Routine _watchingAd;  // a second tap does nothing
};
