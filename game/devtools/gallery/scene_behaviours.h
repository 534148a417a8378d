#pragma once

// Small behaviours for objects of scenes and windows.

// Keeps its object parallel to the picture of the main camera.
class AlwaysFaceCamera : public Component {
 public:
  void LateFrame() override;
};

// Turns its element so that its top points at a place of the world.
class RotationTowardSetter : public Component {
 public:
  vec3 Position{0};
  void LateFrame() override;
};

// Lets its element float up and down over a place of its canvas.
class MoveRectTransformLocalPositionSetter : public Component {
 public:
  vec3 Position{0};
  float MoveDistance = 30;
  float Duration = 0.8f;  // of one way
  void Enabled() override { Changed(); }
  void Changed() override;
};
