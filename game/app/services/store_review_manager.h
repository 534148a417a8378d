#pragma once

#include "game/foundation/singleton.h"

// Lets the store ask the player for stars. The game hears nothing of the answer.
class StoreReviewManager : public Singleton<StoreReviewManager> {
 public:
  void RequestReview();
  void iOSReview();  // only on that kind of phone
};

// Lets a button or a timeline ask for the same.
class IOSReviewRequest : public Component {
 public:
  void Request();
};
