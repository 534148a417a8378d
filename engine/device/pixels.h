#pragma once

namespace engine::Pixels {

// Scales a part of a picture of red, green, blue and alpha smoothly, whether it grows or shrinks.
std::string Scale(const std::string& pixels, int width, int height, const Rect& part, int newWidth, int newHeight);
// Clear pixels take the colour beside them: a card that scales the picture would darken its rims.
void SpreadColours(std::string& pixels, int width);
std::string TurnOver(const std::string& pixels, int width);  // the last row first

}  // namespace engine::Pixels
