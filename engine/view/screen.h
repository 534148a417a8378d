#pragma once

namespace engine::Screen {

vec2 Size();                      // in pixels
Picture Capture(Rect part = {});  // all of it unless told

void SetFrameRate(int framesPerSecond);
void SetSize(int width, int height);      // 540 x 960 unless told
void SetTitle(const std::string& title);  // of the window, before it opens

// For Program and input.
void OpenWindow();
void CloseWindow();
bool HasWindow();
int FrameRate();
vec2 FromWindow(vec2 fractions);  // of its width, and of its height from the top

}  // namespace engine::Screen
