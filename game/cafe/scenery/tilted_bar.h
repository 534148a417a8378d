#pragma once

// Tilts the bar while its object is active.
class TiltedBar : public Component {
 public:
  void Enabled() override { Turn(Degrees); }
  void Disabled() override { Turn(0); }

 private:
  static constexpr float Degrees = 2.5f;
  void Turn(float degrees);
};
