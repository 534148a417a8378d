#pragma once

#include "game/data/tables/story.h"
#include "game/foundation/singleton.h"
#include "game/ui/window_name.h"

ENUM(CameraType, Main, Menu, Phone, Gacha, Photo, Skill, Rendering)

struct CameraMove {
  bool EnablesPanZoomAfter = true;
  Action OnComplete = {};
};

class OrbitCamera;

// The one who moves and switches cameras. Fingers move the main one over the floor, or around what is in focus. What
// the game itself looks at is framed for the widest zoom.
class CameraManager : public Singleton<CameraManager> {
 public:
  // Without a cafe scene nothing happens. A new move takes the place of a running one.
  void Move(CameraAnchorType anchor, float duration, const CameraMove& move = {});
  void Move(vec3 position, float duration, const CameraMove& move = {});
  void Overlook(const std::vector<vec3>& places, float duration, const CameraMove& move = {});  // all at once
  void FocusMove(vec3 target, float duration, const CameraMove& move = {});
  void MoveToLastPanZoomCameraDisabledPosition(float duration, const CameraMove& move = {});  // with its zoom
  static vec3 GetFocusPosition(vec3 target, float distance = 45, float height = 13);
  bool IsCameraMoving() const { return static_cast<bool>(_move); }

  void EnablePanZoomCamera();
  void DisablePanZoomCamera();
  void AllowPan(bool isAllowed);
  void AllowZoom(bool isAllowed);
  void RefreshCameraValuesByCafeId();

  void EnableOrbitCamera(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit, bool isBlur);
  void DisableOrbitCamera();
  void ResetCameraRotation(float duration);
  bool IsCameraOrbiting() const;

  void SetActiveCamera(CameraType type, bool isActive);
  Camera* GetCamera(CameraType type) const;  // or none
  vec3 ScreenPointOf(vec3 place) const;      // by the main camera

 private:
  void OnAwake() override;
  void OnCurrentWindowChanged(WindowName window);
  PanZoom* Free() const;
  OrbitCamera& Orbit() const;
  void ZoomTo(float zoom, float duration);
  void Spotlight(SceneObject* target);  // dims everything else

  Tween _move, _turn, _zoom;
  vec3 _lastFreePosition{0};
  float _lastFreeZoom = 0;
  Ref<SceneObject> _spotlit;
};

// Brings the upper and the lower bound of the free camera closer together as the player zooms in.
class CameraBoundariesSetter : public Component {
 public:
  float ZoomBoundaryMultiplier = 0;  // metres for each degree
  void Refresh();                    // takes the bounds and the zoom as they are now
  void LateFrame() override;

 private:
  float _top = 0, _bottom = 0, _zoom = 0;
};

// Turns the main camera around one thing: drags turn it, pinch and wheel change the distance, all within limits.
class OrbitCamera : public Component {
 public:
  Ref<SceneObject> Target;
  void Reset(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit);
  float Distance() const { return _distance; }
  void Created() override;
  void Frame() override;
  void LateFrame() override;

 private:
  void FollowFingers();
  void Turn(vec2 drag);
  float _distance = 35, _yaw = 0, _pitch = 0, _yawLimit = 45, _pitchLimit = 45;
  float _originYaw = 0, _originPitch = 0;  // the limits count from here
  vec2 _zoomBounds{25, 35};
  std::optional<float> _spread;    // between two fingers
  bool _hasBegunOnWindow = false;  // the running gesture
};
