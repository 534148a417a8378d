#pragma once

namespace Utilities {

Rgba ColorFromHex(const std::string& hex, float alpha = 1);  // black for a text that is no colour
double Pow(double num, int exp);                             // 1 for an exponent of 0 or less
void SetLayerAllChildren(const Names& layer, SceneObject& target);

}  // namespace Utilities
