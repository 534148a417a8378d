#pragma once

namespace engine {

class Painter;

// Base of all that is painted.
struct Visual : Component {
  Rgba Color;
  int Order = 0;
  std::vector<Material> Materials;
  virtual void Paint(Painter& painter) {}  // on a canvas: inside the panel of its object
  virtual bool TakesTouches() const { return false; }  // on a canvas: what lies behind it gets none

  // The colour and the effects of its materials, with the alpha of the groups around it.
  float Value(const std::string& name, float missing = 0) const;
};

}  // namespace engine
