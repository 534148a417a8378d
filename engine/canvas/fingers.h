#pragma once

namespace engine {

// Turns touches into what the elements of canvases hear: presses, clicks, drags. Only the first finger does that, so
// that a pinch presses no button.
namespace Fingers {

void Select(SceneObject* element);         // or none
void Step();                               // with the input of this frame
void Tap(vec2 point);                      // at once
std::optional<vec2> LastTap();             // where an element was clicked, unless the finger slid on the way
bool IsSecondTap(vec2 point);              // right where an element was clicked, and in quick succession
std::string WhyNot(SceneObject& element);  // what keeps a finger from clicking its middle; empty when nothing
std::optional<vec2> MiddleOf(const SceneObject& element);  // on the screen
std::string PathOf(const SceneObject& object);

}  // namespace Fingers

}  // namespace engine
