#pragma once

// The simulated player's finger. Each touch answers whether it has met something.
namespace Finger {

// Paths are those of scripts.
bool Press(const std::string& path);
// A button in the cell of a list that shows this view-model.
bool PressIn(const Context& cell, const std::string& button);
// Any free spot of a thing on the floor.
bool TapOnFloor(SceneObject& thing);
bool TouchAnywhere();
bool PressBackKey();
bool Type(const std::string& field, const std::string& text);

// Within this, what lies out of sight, in a list or on the floor, is swiped into view first and then tapped: that goes
// on over the next seconds. A test that only borrows the finger has no time for it, and sees the list jump.
void WithSwipes(const Action& touch);
bool IsSwiping();
void MoveOn(double seconds);  // with the swipe, if there is one

}  // namespace Finger
