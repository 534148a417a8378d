#pragma once

// How often the window is painted: as often as the eye can tell.
namespace engine::Pace {

void Enliven();  // for the next second at full speed: a finger, a window or the camera moves
void Wait();     // until the next picture is due, or until the player does something

// What passes between two pictures is played in frames of so many seconds at most.
double LongestFrame();

}  // namespace engine::Pace
