#pragma once

namespace engine {

struct Image : Visual {
  Picture Sprite;
  float Fill = 1;
  std::optional<Rgba> GradientTo;

  void Paint(Painter& painter) override;
  bool TakesTouches() const override { return true; }
};

}  // namespace engine
