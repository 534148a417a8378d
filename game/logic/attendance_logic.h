#pragma once

#include "game/logic/feature_logic.h"

// The daily stamps.
class AttendanceLogic : public FeatureLogic {
 public:
  bool HasGrantableReward() { return false; }
  bool HasGrantableRewardForConsecutiveAttendanceCompletion() { return false; }
  bool HasGrantableRewardForConsecutiveAttendanceStampCompletion() { return false; }
  void CheckIfReturnUser() {}
};
