#pragma once

// Lets its object grow as it rises.
class ScaleByYPosition : public Component {
 public:
  float MinYPosition = 0, MaxYPosition = 10;
  vec3 MinSize{1}, MaxSize{2};

  void LateFrame() override;
};

// Scales its picture to cover the view of a flat camera.
class SpriteScaler : public Component {
 public:
  Ref<Camera> TargetCamera;

  void Started() override;
  void LateFrame() override;
};
