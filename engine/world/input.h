#pragma once

namespace engine {

ENUM(TouchPhase, Began, Moved, Stationary, Ended, Cancelled)

struct Touch {
  int Finger = 0;  // the mouse's button is finger 0
  TouchPhase Phase = TouchPhase::Began;
  vec2 Position{0}, Delta{0};  // screen pixels
  bool IsFirst = false;  // no other finger was down when it came; the gesture belongs to whatever is under this one
};

// On the keyboard: a key that went down, or a text that was typed.
struct Stroke {
  std::string Key;  // "Left", "A"
  bool IsControl = false, IsShift = false;
  std::string Text = {};
};

// The player's input in this frame. Fed input is played in the next frame, with at most one phase per finger and frame.
namespace Input {
// Fingers and mouse.
std::vector<Touch> Touches();
vec2 Pointer();  // where the mouse or the last touch is
float Wheel();   // its steps, forward above 0

// Keys.
const std::vector<Stroke>& Strokes();   // in their order
bool WentDown(const std::string& key);  // the phone's back key is "Escape"
void ShowKeyboard(bool isShown);        // the phone's on-screen keyboard

// For the window, scripts and tests.
void Feed(const Touch& touch);
void Feed(const Stroke& stroke);
void FeedKey(const std::string& key);
void FeedText(const std::string& text);
void FeedWheel(float steps);
void FeedPointer(vec2 position);
}  // namespace Input

}  // namespace engine
