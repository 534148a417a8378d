#pragma once

// What the camera and the pages of the feed have in common.
namespace PhotoActions {

bool IsFeedFull();
void TellFeedIsFull();

void Share(Listener& owner, const Picture& photo);  // counts for missions, or tells that it has failed
void LetHeartRise();                                // over a photo that the player likes

}  // namespace PhotoActions
