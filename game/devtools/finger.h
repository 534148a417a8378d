#pragma once

// The simulated player's finger. Each function returns whether the touch has met something.
namespace Finger {

// Paths are written as in a PlayScript.
bool Press(const std::string& path);
// A button in the cell of a list that shows this view-model.
bool PressIn(const Context& cell, const std::string& button);
// Taps any free spot of an object on the floor.
bool TapOnFloor(SceneObject& thing);
bool TouchAnywhere();
bool PressBackKey();
bool Type(const std::string& field, const std::string& text);

// Touches within this swipe their target into view first, in a list or on the floor. The tap then follows over the next
// seconds. Tests that only borrow the finger have no time for that, and let the list jump instead.
void WithSwipes(const Action& touch);
bool IsSwiping();
void MoveOn(double seconds);  // continues the swipe, if there is one

}  // namespace Finger
