#pragma once

#include "game/foundation/singleton.h"

// Lets the store ask the player for stars. The game hears nothing of the answer.
class StoreReviewManager : public Singleton<StoreReviewManager> {
 public:
  void RequestReview();
};
