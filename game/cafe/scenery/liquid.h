#pragma once

ENUM(LiquidUpdateMode, Normal, UnscaledTime)

// Makes its solid look like a drink in a glass: the surface sways when the glass moves, and comes to rest.
class Liquid : public Component {
 public:
  LiquidUpdateMode UpdateMode = LiquidUpdateMode::Normal;
  float MaxWobble = 0.03f;    // how much steeper the surface can get in one frame
  float WobbleSpeedMove = 1;  // swings per second
  float Recovery = 1, Thickness = 1;
  std::optional<float> FillAmount;  // share of its height; empty: a tower or a timeline fills it
  float CompensateShapeAmount = 0;  // up to 1: how far the level sinks while the glass is tipped

  void Enabled() override;
  void LateFrame() override;

 private:
  void Swing(float seconds, vec3 position, quat rotation);
  void UpdatePos(Solid& solid, float seconds, quat rotation);

  vec3 _lastPosition{0};
  quat _lastRotation{1, 0, 0, 0};
  bool _hasLastPlace = false;
  vec2 _strength{0};  // along x and z
  float _agitation = 0, _sine = 0, _time = 0.5f, _tipped = 0;
};
