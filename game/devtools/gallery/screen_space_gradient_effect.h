#pragma once

// Colours its picture by where on the screen it is, so that many together form one gradient. Upwards the colour runs
// through each picture; sideways each has that of its middle.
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
