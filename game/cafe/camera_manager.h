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

// Moves and switches cameras. Fingers move the main camera over the floor, or around the object in focus. When the game
// itself moves the camera, the view is framed for the widest zoom, or wider if free spots would not fit.
class CameraManager : public Singleton<CameraManager> {
 public:
  // ---- moves. They do nothing without a cafe scene. A new move replaces a running one
  void Move(CameraAnchorType anchor, float duration, const CameraMove& move = {});
  void Move(vec3 position, float duration, const CameraMove& move = {});
  void Overlook(const std::vector<vec3>& places, float duration, const CameraMove& move = {});  // shows all places
  void LookAt(vec3 place, float duration);          // within the fingers' bounds, so that the cafe keeps its size
  void VisitUntilHome(vec3 place, float duration);  // looks there, and returns once the home screen is on top again
  void FocusMove(vec3 target, float duration, const CameraMove& move = {});
  void ResetCameraRotation(float duration, const Action& onComplete = {});
  static vec3 GetFocusPosition(vec3 target, float distance = 45, float height = 13);
  bool IsCameraMoving() const { return static_cast<bool>(_move); }

  // ---- fingers on the floor
  void EnablePanZoomCamera();
  void DisablePanZoomCamera();                                                       // remembers where the player was
  void SetLastPanZoomCameraDisabledPosition(std::optional<vec3> lastPosition = {});  // by default, where it is
  void KeepInSight(vec3 place);  // moves the remembered view sideways until that place is clear of the edges
  void MoveToLastPanZoomCameraDisabledPosition(float duration, const CameraMove& move = {});  // with its zoom
  void AllowPan(bool isAllowed);
  void AllowZoom(bool isAllowed);

  // ---- bounds of the free camera
  void RefreshCameraValuesByCafeId();  // the cafe's own view, zoom and boundary
  void SetCameraBoundary(float top, float bottom, float left, float right);
  void ResetCameraBoundary();
  bool IsOutOfZoomBoundary() const;

  // ---- orbiting an object
  void EnableOrbitCamera(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit, bool isBlur);
  void EnableOrbitCamera();  // around the last target again
  void DisableOrbitCamera();
  void RotateOrbitCamera(quat rotation);
  void LockOrbitCamera(bool isLocked);  // fingers cannot turn it
  void RefreshOrbitCameraDistance();
  void SetCameraVolumeEnabled(bool isEnabled);  // pales what is far away, and dims everything but the target, if any
  void Spotlight(SceneObject* target);          // shows it in front of everything else, which is dimmed; null ends this
  bool IsCameraOrbiting() const;
  OrbitCamera& Orbit() const;

  // ---- all cameras
  void SetActiveCamera(CameraType type, bool isActive);
  Camera* GetCamera(CameraType type) const;  // or null
  vec3 ScreenPointOf(vec3 place) const;      // as seen by the main camera

 private:
  void OnAwake() override;
  void LateFrame() override;
  void OnCurrentWindowChanged(WindowName window);
  PanZoom* Free() const;
  void ZoomTo(float zoom, float duration);

  Tween _move, _turn, _zoom;
  vec3 _lastFreePosition{0};
  float _lastFreeZoom = 0;
  bool _isVisiting = false;
  Ref<SceneObject> _spotlit;
};

// Brings the upper and the lower bound of the free camera closer together as the player zooms in.
class CameraBoundariesSetter : public Component {
 public:
  float ZoomBoundaryMultiplier = 0;  // metres for each degree
  void Refresh();                    // takes the current bounds as those of the widest zoom
  void LateFrame() override;

 private:
  float _top = 0, _bottom = 0, _zoom = 0;
};
