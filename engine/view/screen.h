#pragma once

namespace engine::Screen {

vec2 Size();                      // in pixels
Picture Capture(Rect part = {});  // all of it unless told
void SetFrameRate(int framesPerSecond);
void SetSize(int width, int height);  // 540 x 960 unless told

// For Program.
void OpenWindow(), CloseWindow(), Present();
bool HasWindow();
int FrameRate();

}  // namespace engine::Screen
