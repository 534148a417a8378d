#pragma once

// How often the window is painted: as often as the eye can tell.
namespace engine::Pace {

void Enliven();  // for the next second at full speed: a finger, a window or the camera moves
void Wait();     // until the next picture is due, or until the player does something

// For the window. Its display shows so many pictures a second; 0 if it does not tell.
void Follow(int displayRate);
// The nearest rate at which each picture stays for as many of the display's: else what moves evenly judders.
double EvenRate(double rate, int displayRate);

// What passes between two pictures is played in frames of so many seconds at most.
double LongestFrame();

}  // namespace engine::Pace
