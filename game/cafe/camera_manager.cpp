#include "game/cafe/camera_manager.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/data/data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(CameraManager)
FIELDS(CameraBoundariesSetter, ZoomBoundaryMultiplier)
FIELDS(OrbitCamera)

void CameraManager::OnAwake() { Listen(UINavigation::OnCurrentWindowChanged, &CameraManager::OnCurrentWindowChanged); }

void CameraManager::OnCurrentWindowChanged(WindowName window) {
  bool isFloorInHand = window == WindowName::Home || window == WindowName::UnderConstruction ||
                       window == WindowName::Photo || window == WindowName::Miniroom;
  AllowPan(isFloorInHand);
  AllowZoom(isFloorInHand);
}

Camera* CameraManager::GetCamera(CameraType type) const {
  auto holder = Object().Find(EnumName(type));
  return holder ? holder->Get<Camera>() : nullptr;
}
void CameraManager::SetActiveCamera(CameraType type, bool isActive) {
  if (auto camera = GetCamera(type)) camera->Object().SetActive(isActive);
}
vec3 CameraManager::ScreenPointOf(vec3 place) const {
  auto camera = GetCamera(CameraType::Main);
  return camera ? camera->WorldToScreen(place) : vec3(0);
}

// ---- moves

void CameraManager::Move(CameraAnchorType anchor, float duration, const CameraMove& move) {
  if (CafeSceneManager::HasInstance())
    Move(CafeSceneManager::Instance()->GetCameraAnchor(anchor).Position(), duration, move);
}

void CameraManager::Move(vec3 position, float duration, const CameraMove& move) {
  auto camera = GetCamera(CameraType::Main);
  if (!camera || SceneControl::IsCafeSceneUnloaded()) return;
  if (auto free = Free()) {
    free->SetEnabled(false);
    ZoomTo(free->ZoomOut, duration);
  }
  _move.Stop();
  constexpr float unseen = 0.1f;
  if (glm::distance(camera->Object().Position(), position) < unseen) duration = 0;  // nobody waits for it
  _move = camera->Object().MoveTo(position, duration).Curve(Ease::InOutQuad).OnEnd([this, move] {
    _move = {};
    if (move.OnComplete) move.OnComplete();
    if (move.EnablesPanZoomAfter) EnablePanZoomCamera();
  });
}

void CameraManager::Overlook(const std::vector<vec3>& places, float duration, const CameraMove& move) {
  constexpr float nearest = 118, farthest = 190, margin = 8;  // within the bounds of fingers, before the fog
  auto camera = GetCamera(CameraType::Main);
  auto free = Free();
  if (!camera || !free || places.empty()) return;
  vec3 low = places[0], high = places[0];
  for (auto& place : places) {
    low = glm::min(low, place);
    high = glm::max(high, place);
  }
  auto screen = Screen::Size();
  float widthAtOneMetre = 2 * std::tan(glm::radians(free->ZoomOut / 2)) * screen.x / screen.y;
  float distance = std::clamp((high.x - low.x + 2 * margin) / widthAtOneMetre, nearest, farthest);
  Move((low + high) / 2.f - camera->Object().Forward() * distance, duration, move);
}
void CameraManager::FocusMove(vec3 target, float duration, const CameraMove& move) {
  Move(GetFocusPosition(target), duration, move);
}
void CameraManager::MoveToLastPanZoomCameraDisabledPosition(float duration, const CameraMove& move) {
  Move(_lastFreePosition, duration, move);
  ZoomTo(_lastFreeZoom, duration);
}
void CameraManager::ZoomTo(float zoom, float duration) {
  _zoom.Stop();
  auto free = Free();
  if (!free || free->Zoom() == zoom) return;
  _zoom = Animate(free->Zoom(), zoom, duration, [free = Ref(free)](float step) {
            if (free) free->SetZoom(step);
          }).Curve(Ease::InOutQuad);
}
vec3 CameraManager::GetFocusPosition(vec3 target, float distance, float height) {
  return target + vec3(0, height, -distance);
}

void CameraManager::ResetCameraRotation(float duration) {
  auto camera = GetCamera(CameraType::Main);
  if (!camera || !CafeSceneManager::HasInstance()) return;
  _turn.Stop();
  auto home = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe).Rotation();
  _turn = camera->Object().TurnTo(home, duration).Curve(Ease::InOutQuad);
}

// ---- fingers on the floor

PanZoom* CameraManager::Free() const {
  auto camera = GetCamera(CameraType::Main);
  return camera ? camera->Object().Get<PanZoom>() : nullptr;
}
void CameraManager::EnablePanZoomCamera() {
  if (auto free = Free()) free->SetEnabled(true);
}
void CameraManager::DisablePanZoomCamera() {
  auto free = Free();
  if (!free || !free->IsEnabled()) return;
  free->SetEnabled(false);
  _lastFreePosition = free->Object().Position();
  _lastFreeZoom = free->Zoom();
}
void CameraManager::AllowPan(bool isAllowed) {
  if (auto free = Free()) free->CanPan = isAllowed;
}
void CameraManager::AllowZoom(bool isAllowed) {
  if (auto free = Free()) free->CanZoom = isAllowed;
}

void CameraManager::RefreshCameraValuesByCafeId() {
  auto free = Free();
  auto cafe = DataContainer::Instance()->CafeDict.Find(SceneControl::CurrentCafeIndex());
  if (!free || !cafe || !CafeSceneManager::HasInstance()) return;
  auto& home = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe);
  free->Object().SetPosition(home.Position());
  free->Object().SetRotation(home.Rotation());
  free->ZoomIn = cafe->CameraMaxZoomIn;
  free->ZoomOut = cafe->CameraMaxZoomOut;
  free->Top = cafe->CameraBoundary_Top;
  free->Bottom = cafe->CameraBoundary_Bottom;
  free->Left = cafe->CameraBoundary_Left;
  free->Right = cafe->CameraBoundary_Right;
  free->Floor = cafe->CameraBoundary_Floor;
  free->SetZoom(cafe->CameraMaxZoomOut);
  if (auto bounds = free->Object().Get<CameraBoundariesSetter>()) bounds->Refresh();
}

void CameraBoundariesSetter::Refresh() {
  auto& free = *Object().Get<PanZoom>();
  _top = free.Top;
  _bottom = free.Bottom;
  _zoom = free.Zoom();
}
void CameraBoundariesSetter::LateFrame() {
  if (_zoom == 0) return;  // no cafe yet
  auto& free = *Object().Get<PanZoom>();
  float narrower = ZoomBoundaryMultiplier * (_zoom - free.Zoom());
  free.Top = _top - narrower;
  free.Bottom = _bottom + narrower;
}

// ---- around a thing

OrbitCamera& CameraManager::Orbit() const {
  auto& camera = GetCamera(CameraType::Main)->Object();
  auto orbit = camera.Get<OrbitCamera>();
  return orbit ? *orbit : camera.Add<OrbitCamera>();
}
void CameraManager::EnableOrbitCamera(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit,
                                      bool isBlur) {
  auto camera = GetCamera(CameraType::Main);
  if (!camera) return;
  _move.Stop();
  if (auto free = Free()) ZoomTo(free->ZoomOut, 0.5f);
  Orbit().Reset(target, zoomBounds, yawLimit, pitchLimit);
  Orbit().SetEnabled(true);
  camera->Focus = isBlur ? Orbit().Distance() : 0;
  Spotlight(isBlur ? &target : nullptr);
}
void CameraManager::Spotlight(SceneObject* target) {
  if (_spotlit) _spotlit->Layer = {};
  _spotlit = target;
  if (target) target->Layer = Names("Spotlight");
  for (auto part : {"Veil", "Spotlight"})
    if (auto object = Object().Find(part)) object->SetActive(target);
}
void CameraManager::DisableOrbitCamera() {
  if (!IsCameraOrbiting()) return;
  Orbit().SetEnabled(false);
  GetCamera(CameraType::Main)->Focus = 0;
  Spotlight(nullptr);
}
bool CameraManager::IsCameraOrbiting() const {
  auto camera = GetCamera(CameraType::Main);
  auto orbit = camera ? camera->Object().Get<OrbitCamera>() : nullptr;
  return orbit && orbit->IsEnabled();
}

namespace {
float Signed(float degrees) { return degrees > 180 ? degrees - 360 : degrees; }
}  // namespace

void OrbitCamera::Created() {
  auto degrees = ToDegrees(Object().Rotation());
  _originYaw = Signed(degrees.y);
  _originPitch = Signed(degrees.x);
}

void OrbitCamera::Reset(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit) {
  Target = &target;
  auto degrees = ToDegrees(Object().Rotation());
  _yaw = Signed(degrees.y);
  _pitch = Signed(degrees.x);
  _yawLimit = yawLimit;
  _pitchLimit = pitchLimit;
  _zoomBounds = zoomBounds;
  _distance = std::clamp(glm::distance(Object().Position(), target.Position()), zoomBounds.x, zoomBounds.y);
}

void OrbitCamera::Turn(vec2 drag) {
  constexpr float degreesPerScreen = 360;
  drag *= degreesPerScreen / Screen::Size().y;
  _yaw = std::clamp(_yaw + drag.x, _originYaw - _yawLimit, _originYaw + _yawLimit);
  _pitch = std::clamp(_pitch - drag.y, std::max(0.f, _originPitch - _pitchLimit), _originPitch + _pitchLimit);
}

void OrbitCamera::FollowFingers() {
  constexpr float zoomPerPixel = 0.1f, zoomPerWheel = 3;
  auto touches = Input::Touches();
  for (auto& touch : touches)
    if (touch.Phase == TouchPhase::Began)
      _hasBegunOnWindow = Canvas::At(touch.Position) || (touches.size() > 1 && _hasBegunOnWindow);
  std::optional<float> spread;
  if (touches.size() == 2) spread = glm::distance(touches[0].Position, touches[1].Position);
  float nearer = !Canvas::At(Input::Pointer()) ? Input::Wheel() * zoomPerWheel : 0;
  if (!_hasBegunOnWindow) {
    if (touches.size() == 1 && touches[0].Phase == TouchPhase::Moved) Turn(touches[0].Delta);
    if (spread && _spread) nearer += (*spread - *_spread) * zoomPerPixel;
  }
  _spread = spread;
  if (nearer == 0) return;
  _distance = std::clamp(_distance - nearer, _zoomBounds.x, _zoomBounds.y);
  auto& focus = Object().Get<Camera>()->Focus;  // what lies farther away is paler
  if (focus > 0) focus = _distance;
}

void OrbitCamera::Frame() {
  constexpr float damping = 2;
  const vec3 height(0, 1, 0);
  if (!Target) return;
  if (!UINavigation::ContainsWindow(WindowName::Brewing)) FollowFingers();
  auto rotation = FromDegrees({_pitch, _yaw, 0});
  auto position = Target->Position() + height + rotation * vec3(0, 0, -_distance);
  float share = std::clamp(Clock::Delta() * damping, 0.f, 1.f);
  Object().SetRotation(glm::slerp(Object().Rotation(), rotation, share));
  Object().SetPosition(glm::mix(Object().Position(), position, share));
}

// The camera of the spotlight sees with the same eye.
void OrbitCamera::LateFrame() {
  auto spotlight = Object().Parent()->Find("Spotlight");
  if (!spotlight) return;
  spotlight->SetPosition(Object().Position());
  spotlight->SetRotation(Object().Rotation());
  spotlight->Get<Camera>()->FieldOfView = Object().Get<Camera>()->FieldOfView;
}
