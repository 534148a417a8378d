#pragma once

namespace engine::Pixels {

// Scales a part of a picture of red, green, blue and alpha smoothly, whether it grows or shrinks.
std::string Scale(const std::string& pixels, int width, int height, const Rect& part, int newWidth, int newHeight);
std::string TurnOver(const std::string& pixels, int width);  // the last row first

}  // namespace engine::Pixels
