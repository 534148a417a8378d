#pragma once

namespace engine::Pixels {

// Scales a part of a picture of red, green, blue and alpha smoothly, whether it grows or shrinks.
std::string Scale(const std::string& pixels, int width, int height, const Rect& part, int newWidth, int newHeight);
// Gives transparent pixels the colour next to them. Otherwise a graphics card that scales the picture would darken its
// edges.
void SpreadColours(std::string& pixels, int width);
std::string TurnOver(const std::string& pixels, int width);  // flips the picture, so that the last row comes first

}  // namespace engine::Pixels
