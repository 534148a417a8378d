#pragma once

#include "game/logic/feature_logic.h"

// Mentors and those whom they teach.
class MentoringLogic : public FeatureLogic {
 public:
  int GetRegisterMentorCount() { return 0; }
};
