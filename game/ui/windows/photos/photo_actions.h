#pragma once

// Shared by the camera and the pages of the feed.
namespace PhotoActions {

bool IsFeedFull();
void TellFeedIsFull();

void Share(Listener& owner, const Picture& photo);  // counts for missions; a toast reports a failure
void LetHeartRise();                                // over a photo that the player likes

}  // namespace PhotoActions
