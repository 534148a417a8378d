#pragma once

// Colours its picture by its position on the screen, so that several pictures form one gradient. A vertical gradient
// also runs within each picture. In a horizontal one, each picture has a single colour.
class ScreenSpaceGradientEffect : public Component {
 public:
  std::vector<Rgba> Gradient{{1, 0, 0, 1}, {0, 0, 1, 1}};  // evenly from the left, or from the bottom
  bool IsVertical = false;

  void Created() override;
  void LateFrame() override;

 private:
  Rgba ColorAt(vec2 place) const;  // in the picture's own units

  Rgba _ownColor;
};
