#pragma once

// What the camera and the pages of the feed have in common.
namespace PhotoActions {

bool IsFeedFull();
void TellFeedIsFull();

void Share(Listener& owner, const Picture& photo);  // counts for missions, or tells that it has failed
void CelebrateLike();                               // a heart rises, and it counts for missions

}  // namespace PhotoActions
