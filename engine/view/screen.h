#pragma once

namespace engine::Screen {

vec2 Size();                      // in pixels
Picture Capture(Rect part = {});  // all of it unless told

void SetFrameRate(int framesPerSecond);
// The share of the window's pixels, each way, that is painted; the picture is stretched to the rest. 1 unless told.
void SetFineness(float fineness);
void SetSize(int width, int height);  // 540 x 960 unless told
// Of the window, before it opens.
void SetTitle(const std::string& title);
void SetIcon(const Picture& icon);

// For Program and input.
void OpenWindow();
void CloseWindow();
bool HasWindow();
int FrameRate();
float Fineness();
vec2 FromWindow(vec2 fractions);  // of its width, and of its height from the top

}  // namespace engine::Screen
