#pragma once

// How often the window is painted: only as often as the eye can notice.
namespace engine::Pace {

void Enliven();  // paint at full speed for the next second, since a finger, a window or the camera is moving
void Wait();     // until the next frame is due, or the player does something

// For the window: how many frames its display shows per second; 0 if unknown.
void Follow(int displayRate);
// The nearest rate at which every frame stays on the display for the same number of refreshes. Otherwise even movements
// would judder.
double EvenRate(double rate, int displayRate);

// The time between two painted frames is played in steps of at most this many seconds.
double LongestFrame();

}  // namespace engine::Pace
