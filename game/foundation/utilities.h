#pragma once

namespace Utilities {

Rgba ColorFromHex(const std::string& hex, float alpha = 1);  // black if the text is not a colour
double Pow(double num, int exp);                             // 1 for an exponent of 0 or less
void SetLayerAllChildren(const Names& layer, SceneObject& target);

}  // namespace Utilities
