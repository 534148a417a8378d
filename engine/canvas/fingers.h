#pragma once

namespace engine {

// Turns touches into presses, clicks and drags of the elements of canvases. Only the first finger counts, so that a
// pinch does not press any buttons.
namespace Fingers {

void Select(SceneObject* element);                         // or none
void Step();                                               // handles the input of this frame
void Tap(vec2 point);                                      // at once
std::optional<vec2> LastTap();                             // where an element was last clicked; none if the finger slid
bool IsSecondTap(vec2 point);                              // whether this is a quick second tap in the same place
std::string WhyNot(SceneObject& element);                  // why a finger cannot click its middle; empty if it can
std::optional<vec2> MiddleOf(const SceneObject& element);  // on the screen
std::string PathOf(const SceneObject& object);

}  // namespace Fingers

}  // namespace engine
