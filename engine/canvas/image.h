#pragma once

namespace engine {

// Without a sprite it is a plain box in its colour; one that is white waits for its sprite unseen.
struct Image : Visual {
  Picture Sprite;
  float Fill = 1;
  std::optional<Rgba> GradientTo;

  void Paint(Painter& painter) override;
  bool TakesTouches() const override { return true; }
};

}  // namespace engine
