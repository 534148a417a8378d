#pragma once

namespace engine::Screen {

vec2 Size();                      // in pixels
Picture Capture(Rect part = {});  // the whole screen by default

void SetFrameRate(int framesPerSecond);
// The resolution of painting, as a fraction of the window's pixels in each direction. The picture is then stretched to
// the window. The default is 1.
void SetFineness(float fineness);
void SetSize(int width, int height);  // the default is 540 x 960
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
