#pragma once

namespace engine {

// Without a sprite it is a plain box in its colour. A white one stays invisible until it has a sprite.
struct Image : Visual {
  Picture Sprite;
  float Fill = 1;
  std::optional<Rgba> GradientTo;

  void Paint(Painter& painter) override;
  bool TakesTouches() const override { return true; }
};

}  // namespace engine
