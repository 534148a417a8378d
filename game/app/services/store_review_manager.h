#pragma once

#include "game/foundation/singleton.h"

// Lets the store ask the player for a rating. The game does not learn the result.
class StoreReviewManager : public Singleton<StoreReviewManager> {
 public:
  void RequestReview();
  void iOSReview();  // only on an iPhone
};

// Lets a button or a timeline ask for the same.
class IOSReviewRequest : public Component {
 public:
  void Request();
};
