#pragma once

namespace engine {

class Painter;

// Base of everything that is painted.
struct Visual : Component {
  Rgba Color;
  int Order = 0;
  std::vector<Material> Materials;
  virtual void Paint(Painter& painter) {}              // on a canvas: inside the panel of its object
  virtual bool TakesTouches() const { return false; }  // on a canvas: elements behind it get no touches

  Rgba Tint() const;                                              // its colour times those of its materials
  float Value(const std::string& name, float missing = 0) const;  // of an effect, such as _Grayscale
  virtual Rect Bounds() const;  // the area it fills: its panel, or outside a canvas, 100 units per metre
};

}  // namespace engine
