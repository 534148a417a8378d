#pragma once

#include "game/logic/feature_logic.h"

// What mice and cats say.
class SpeechBubbleLogic : public FeatureLogic {
 public:
  void RemoveTermBubbles() {}
};
