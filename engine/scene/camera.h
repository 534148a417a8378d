#pragma once

namespace engine {

struct Ray {
  vec3 From{0}, Way{0, 0, 1};
};

struct Camera : Component {
  float FieldOfView = 60, Size = 5;  // Size: half the height, when flat
  float Focus = 0;  // the distance of what it looks at: whatever hides that vanishes, all behind is paler; 0: neither
  float PaleFrom = 0;  // without a focus, the distance from which things are paler; 0: none are
  bool IsFlat = false;
  int Order = 0;
  Names Sees;  // layers

  // On the screen, z is the distance from the camera.
  vec3 WorldToScreen(vec3 point) const;
  vec3 ScreenToWorld(vec3 point) const;
  Ray ScreenRay(vec2 point) const;

  Picture Shoot(int width, int height) const;
  static Camera* Main();  // the enabled one tagged "Main"

  void Enabled() override;
  void Disabled() override;
  static const std::vector<Camera*>& All();  // the enabled ones, by Order
};

}  // namespace engine
