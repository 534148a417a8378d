#pragma once

// The simulated player's finger. Each touch answers whether it has met something. What lies out of sight, in a list or
// on the floor, is swiped into view first and then tapped; that takes some seconds, in which nothing else is touched.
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

// Goes on with a swipe. False: there is none, and the finger is free.
bool MoveOn(double seconds);

}  // namespace Finger
