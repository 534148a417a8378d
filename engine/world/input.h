#pragma once

namespace engine {

ENUM(TouchPhase, Began, Moved, Stationary, Ended, Cancelled)

struct Touch {
  int Finger = 0;  // the mouse's button is finger 0
  TouchPhase Phase = TouchPhase::Began;
  vec2 Position{0}, Delta{0};  // screen pixels
};

namespace Input {
std::vector<Touch> Touches();
bool WentDown(const std::string& key);  // in this frame; the phone's back key is "Escape"
void AllowManyTouches(bool isAllowed);
void Feed(const Touch& touch);  // plays a touch in the next frame
void FeedKey(const std::string& key);
void FeedWheel(float steps);
float Wheel();  // in this frame
}  // namespace Input

}  // namespace engine
