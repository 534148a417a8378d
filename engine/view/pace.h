#pragma once

// How often the window is painted: as often as the eye can tell.
namespace engine::Pace {

void Enliven();  // for the next second at full speed: a finger, a window or the camera moves
void Wait();     // until the next picture is due, or until the player does something

// For the window. Its display shows so many pictures a second; 0 if it does not tell.
void Follow(int displayRate);
// Rates are told for a display of 60. On another one, this is the nearest at which pictures are evenly apart.
double EvenRate(double rate, int displayRate);

// What passes between two pictures is played in frames of so many seconds at most.
double LongestFrame();

}  // namespace engine::Pace
