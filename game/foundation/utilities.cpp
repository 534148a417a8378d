/*
 * Small helpers for colours, powers and object trees.
 */
#include "game/foundation/utilities.h"

Rgba Utilities::ColorFromHex(const std::string& hex, float alpha) {
  Rgba color = Rgba::Parse(hex).value_or(Rgba{0, 0, 0});
  color.A = alpha;
  return color;
}

double Utilities::Pow(double num, int exp) {
  double result = 1;
  // Squares num once per binary digit of exp: for 5, binary 101, the result takes num and num to
  // the 4th.
  for (; exp > 0; exp /= 2, num *= num)
    if (exp % 2) result *= num;
  return result;
}

void Utilities::SetLayerAllChildren(const Names& layer, SceneObject& target) {
  target.Layer = layer;
  for (auto& child : target.Children()) SetLayerAllChildren(layer, *child);
}
