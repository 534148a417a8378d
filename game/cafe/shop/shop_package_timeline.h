#pragma once

#include "game/ui/ui_window.h"

// A small scene that shows a product in a window, with the settings for its camera. It stays on the window's element
// "Stage".
class ShopPackageTimeline : public Component {
 public:
  vec3 CameraPosition{0, 16, -90};
  vec3 CameraRotation{10, 0, 0};
  float CameraFieldOfView = 20;

  void ShowIn(UIWindow& window, Camera& camera);
  void LateFrame() override;

 private:
  Ref<UIWindow> _window;
  Ref<SceneObject> _stage;
  Ref<Camera> _camera;
};

// The barista at work, or asleep during the break after a hire by an ad.
class BaristaPromotionPackageTimeline : public ShopPackageTimeline {
 public:
  Timeline BreakTimeline, WorkTimeline;

  void Enabled() override;

 private:
  void Play();

  std::optional<bool> _isInBreak;
};

namespace ObjectFactory {

// Shows the product's scene until the window closes, replacing the previous one. Returns false if it has none.
bool CreateShopPackageTimelinePrefab(int packageIndex, WindowName window);

}  // namespace ObjectFactory
