#pragma once

// Lets its object grow as it rises.
class ScaleByYPosition : public Component {
 public:
  float MinYPosition = 0, MaxYPosition = 10;
  vec3 MinSize{1}, MaxSize{2};

  void LateFrame() override;
};

// Lets its picture cover what a flat camera sees.
class SpriteScaler : public Component {
 public:
  Ref<Camera> TargetCamera;

  void Started() override;
  void LateFrame() override;
};
