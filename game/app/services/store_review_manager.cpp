/*
 * Passes requests for a rating from a story event, a component or other code on to the store, and
 * logs the error if one comes back.
 */
#include "game/app/services/store_review_manager.h"

#include "game/progression/story/story_event.h"
#include "services/store.h"

FIELDS(IOSReviewRequest, Request)
ANNOUNCE(StoryEvent{"RequestReview", [] { StoreReviewManager::Instance()->RequestReview(); }});

void StoreReviewManager::RequestReview() {
  Log::Info("[StoreReview] Review Requested");
  Listen(Store::AskReview(), [](const std::string& error) {
    if (!error.empty()) Log::Warning("[StoreReview] {}", error);
  });
}

void StoreReviewManager::iOSReview() {
  // Other platforms ignore the call silently. The story event calls RequestReview directly and so
  // skips this check.
  if (Device::Platform() == "iPhone") RequestReview();
}

void IOSReviewRequest::Request() { StoreReviewManager::Instance()->iOSReview(); }
