/*
 * Drives the cafe's main camera, which is moved by the player's fingers, by animated moves or by
 * an orbit around one object. Move takes the camera from the fingers and returns it at the end
 * only if asked to. DisablePanZoomCamera remembers the place and zoom to go back to, so it has to
 * be called before a Move that should be undone later. Moving, zooming and turning are separate
 * animations, and starting one stops the previous one of its kind. The veil and the spotlight
 * around an orbited object are handled here too.
 */
#include "game/cafe/camera_manager.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/orbit_camera.h"
#include "game/cafe/scenery/whole_width.h"
#include "game/data/data_container.h"
#include "game/ui/components/fading_panel.h"
#include "game/ui/ui_navigation.h"

FIELDS(CameraManager)
FIELDS(CameraBoundariesSetter, ZoomBoundaryMultiplier)

void CameraManager::OnAwake() {
  Listen(UINavigation::OnCurrentWindowChanged, &CameraManager::OnCurrentWindowChanged);
  // Spotlight(nullptr) gives up early while the veil fades, so it is called again here to release
  // the target once the veil has gone.
  if (auto veil = Object().GetBelow<FadingPanel>(true)) Listen(veil->OnHidden, [this] { Spotlight(nullptr); });
}

void CameraManager::OnCurrentWindowChanged(WindowName window) {
  bool isFloorInHand = window == WindowName::Home || window == WindowName::UnderConstruction ||
                       window == WindowName::Photo || window == WindowName::Miniroom;
  AllowPan(isFloorInHand);
  AllowZoom(isFloorInHand);
  constexpr float wayBack = 0.5f;
  // The flag is cleared as it is read, so a visit is followed by one way back and later returns to
  // Home leave the camera alone.
  if (window == WindowName::Home && std::exchange(_isVisiting, false)) MoveToLastPanZoomCameraDisabledPosition(wayBack);
}

namespace {
// The zoom is the vertical field of view in degrees. With 60 on a screen half as wide as it is
// high, this is 2 * 0.577 * 0.5 = 0.577.
float WidthAtOneMetre(float zoom) { return 2 * std::tan(glm::radians(zoom / 2)) * Screen::Size().x / Screen::Size().y; }
// The inverse of WidthAtOneMetre: on the same screen 0.577 gives 60 again.
float ZoomForWidthAtOneMetre(float width) {
  return 2 * glm::degrees(std::atan(width / 2 * Screen::Size().y / Screen::Size().x));
}

// On a tall screen the camera steps back from the bar, or from the mice's door, so that characters near the edges stay
// in the picture.
vec3 PlaceOf(CameraAnchorType type) {
  constexpr float bar = 12;  // its z
  auto cafe = CafeSceneManager::Instance();
  auto& anchor = cafe->GetCameraAnchor(type);
  if (type == CameraAnchorType::Cafe) return anchor.Position();
  float shown = type == CameraAnchorType::WorkerDoor ? cafe->GetWorkerSpawnPosition().z : bar;
  // Follows the view direction until it reaches the z of what is shown. A tallness of 1.2 then
  // moves the camera back by a fifth of that way, and 1 leaves it at the anchor.
  vec3 wayThere = anchor.Forward() * (shown - anchor.Position().z) / anchor.Forward().z;
  return anchor.Position() - wayThere * (TallnessOfScreen() - 1);
}
}  // namespace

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
  if (CafeSceneManager::HasInstance()) Move(PlaceOf(anchor), duration, move);
}

void CameraManager::Move(vec3 position, float duration, const CameraMove& move) {
  auto camera = GetCamera(CameraType::Main);
  // OnComplete is not called in this case, so nothing essential may depend on it.
  if (!camera || SceneControl::IsCafeSceneUnloaded()) return;
  if (auto free = Free()) {
    free->SetEnabled(false);
    // Each move heads for the widest zoom. A caller that wants another one must call ZoomTo after
    // Move, as Overlook does, or this would replace it.
    ZoomTo(free->ZoomOut, duration);
  }
  _move.Stop();
  constexpr float unseen = 0.1f;
  if (glm::distance(camera->Object().Position(), position) < unseen) duration = 0;  // do not wait for an invisible move
  _move = camera->Object().MoveTo(position, duration).Curve(Ease::InOutQuad).OnEnd([this, move] {
    // Cleared before the callback, which may start another move; clearing it afterwards would lose
    // hold of that one.
    _move = {};
    if (move.OnComplete) move.OnComplete();
    if (move.EnablesPanZoomAfter) EnablePanZoomCamera();
  });
}

void CameraManager::Overlook(const std::vector<vec3>& places, float duration, const CameraMove& move) {
  constexpr float farthest = 230, margin = 8;  // within the fingers' bounds, and closer than the fog
  constexpr float floorMiddle = -4, farthestBehind = 50;
  auto free = Free();
  if (!free || places.empty() || !CafeSceneManager::HasInstance()) return;
  auto& home = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe);
  // Distance from the home anchor to the middle of the floor along the view. With the anchor at z
  // -104 and a forward z of 0.8 it is 100 / 0.8 = 125. The camera does not come closer than this.
  float nearest = (floorMiddle - home.Position().z) / home.Forward().z;
  vec3 low = places[0], high = places[0];
  for (auto& place : places) {
    low = glm::min(low, place);
    high = glm::max(high, place);
  }
  auto middle = (low + high) / 2.f;
  // Places in front of the cafe appear low in the picture, with the cafe above them, but clear of the buttons.
  float behind = std::clamp(floorMiddle - middle.z, 0.f, farthestBehind);
  // A middle at z -24 is aimed at 20 further back, at -4. One at -74 would need 70, but gets 50
  // and is aimed at -24.
  middle.z += behind;
  float view = FieldOfWholeWidth(free->ZoomOut);  // a tall screen needs a wider one than fingers can choose
  float width = high.x - low.x + 2 * margin;
  // Places 40 apart need a width of 56 with margins. If one metre away shows 0.5, that fits at
  // 112. The places are nearer than the aimed point, so behind is added on top.
  float distance = std::clamp(width / WidthAtOneMetre(view) + behind, nearest, farthest);
  // Matters when the distance was cut: a width of 115 seen from 230 needs 0.5 at one metre, and
  // the view widens if it shows less.
  view = std::max(view, ZoomForWidthAtOneMetre(width / (distance - behind)));  // and so does a grown floor
  Move(middle - home.Forward() * distance, duration, move);
  ZoomTo(view, duration);
}
void CameraManager::LookAt(vec3 place, float duration) {
  auto free = Free();
  if (!free || !CafeSceneManager::HasInstance()) return;
  auto& home = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe);
  auto way = home.Forward();
  // Steps back from the place against the view direction until the camera has the home anchor's z,
  // so the place lies in the middle of the picture.
  Move(free->Within(place - way * (place.z - home.Position().z) / way.z), duration);
}
void CameraManager::VisitUntilHome(vec3 place, float duration) {
  DisablePanZoomCamera();  // remembers where the player was
  LookAt(place, duration);
  // Makes OnCurrentWindowChanged take the camera back when the home window is next shown.
  _isVisiting = true;
}
void CameraManager::FocusMove(vec3 target, float duration, const CameraMove& move) {
  Move(GetFocusPosition(target), duration, move);
}
void CameraManager::MoveToLastPanZoomCameraDisabledPosition(float duration, const CameraMove& move) {
  Move(_lastFreePosition, duration, move);
  ZoomTo(_lastFreeZoom, duration);
}
void CameraManager::ZoomTo(float zoom, float duration) {
  // Stopped before the comparison, so that a running zoom ends even if the field of view happens
  // to be right at this moment.
  _zoom.Stop();
  auto camera = GetCamera(CameraType::Main);
  if (!camera || camera->FieldOfView == zoom) return;
  _zoom = Animate(camera->FieldOfView, zoom, duration, [camera = Ref(camera)](float step) {
            if (camera) camera->FieldOfView = step;
          }).Curve(Ease::InOutQuad);
}
// The camera goes to the lower z side of the target: (5, 0, 12) with distance 40 and height 30
// gives (5, 30, -28).
vec3 CameraManager::GetFocusPosition(vec3 target, float distance, float height) {
  return target + vec3(0, height, -distance);
}

void CameraManager::ResetCameraRotation(float duration, const Action& onComplete) {
  auto camera = GetCamera(CameraType::Main);
  // As with Move, onComplete is not called if there is nothing to turn.
  if (!camera || !CafeSceneManager::HasInstance()) return;
  _turn.Stop();
  auto home = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe).Rotation();
  _turn = camera->Object().TurnTo(home, duration).Curve(Ease::InOutQuad);
  if (onComplete) _turn.OnEnd(onComplete);
}

// ---- fingers on the floor

PanZoom* CameraManager::Free() const {
  // Returns the component even while it is disabled, so its limits can be set at any time.
  auto camera = GetCamera(CameraType::Main);
  return camera ? camera->Object().Get<PanZoom>() : nullptr;
}
void CameraManager::EnablePanZoomCamera() {
  if (auto free = Free()) free->SetEnabled(true);
}
void CameraManager::DisablePanZoomCamera() {
  auto free = Free();
  // A second call changes nothing. Otherwise the place remembered for the way back would be
  // replaced by wherever a move has taken the camera since.
  if (!free || !free->IsEnabled()) return;
  free->SetEnabled(false);
  SetLastPanZoomCameraDisabledPosition();
}
void CameraManager::SetLastPanZoomCameraDisabledPosition(std::optional<vec3> lastPosition) {
  auto free = Free();
  if (!free) return;
  // A given place replaces only the position; the zoom is the present one in either case.
  _lastFreePosition = lastPosition.value_or(free->Object().Position());
  _lastFreeZoom = free->Zoom();
}
void CameraManager::KeepInSight(vec3 place) {
  constexpr float clearShare = 0.6f;  // of the screen's width: the home screen's buttons are beside it
  // Changes the place to return to, not the camera itself. If one metre away shows 0.5 and the
  // place is 120 ahead, 60 is visible and the reach is 18, so a remembered x of 40 becomes 18 for
  // a place at x 0.
  float reach = WidthAtOneMetre(_lastFreeZoom) * (place.z - _lastFreePosition.z) * clearShare / 2;
  // A place behind the camera gives a negative reach, which would put clamp's lower limit above
  // its upper one.
  if (reach > 0) _lastFreePosition.x = std::clamp(_lastFreePosition.x, place.x - reach, place.x + reach);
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
  DisableOrbitCamera();  // whatever was in focus has gone with its cafe
  // A move still under way would pull the camera off its new home.
  _move.Stop();
  auto& home = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe);
  free->Object().SetPosition(home.Position());
  free->Object().SetRotation(home.Rotation());
  free->ZoomIn = cafe->CameraMaxZoomIn;
  free->ZoomOut = cafe->CameraMaxZoomOut;
  free->SetZoom(cafe->CameraMaxZoomOut);
  // Has to follow the new ZoomOut, because the boundary setter copies that value as its reference.
  ResetCameraBoundary();
}

void CameraManager::SetCameraBoundary(float top, float bottom, float left, float right) {
  auto free = Free();
  if (!free) return;
  free->Top = top;
  free->Bottom = bottom;
  free->Left = left;
  free->Right = right;
  // The setter rewrites Top and Bottom in LateFrame from its own copies, so without this the old
  // bounds would return.
  if (auto bounds = free->Object().Get<CameraBoundariesSetter>()) bounds->Refresh();
}
void CameraManager::ResetCameraBoundary() {
  auto free = Free();
  auto cafe = DataContainer::Instance()->CafeDict.Find(SceneControl::CurrentCafeIndex());
  if (!free || !cafe) return;
  SetCameraBoundary(cafe->CameraBoundary_Top, cafe->CameraBoundary_Bottom, cafe->CameraBoundary_Left,
                    cafe->CameraBoundary_Right);
  free->Floor = cafe->CameraBoundary_Floor;
}
bool CameraManager::IsOutOfZoomBoundary() const {
  auto free = Free();
  // The zoom is a field of view, so ZoomIn is the lower limit.
  return free && (free->Zoom() < free->ZoomIn || free->Zoom() > free->ZoomOut);
}

void CameraBoundariesSetter::Refresh() {
  auto& free = *Object().Get<PanZoom>();
  _top = free.Top;
  _bottom = free.Bottom;
  _zoom = free.ZoomOut;
}
void CameraBoundariesSetter::LateFrame() {
  if (_zoom == 0) return;  // no cafe yet
  auto& free = *Object().Get<PanZoom>();
  // Computed from the stored bounds, so it does not add up from frame to frame. With a multiplier
  // of 2, a widest zoom of 60 and a present one of 50, a top of 100 becomes 80 and a bottom of
  // -100 becomes -80.
  float narrower = ZoomBoundaryMultiplier * (_zoom - free.Zoom());
  free.Top = _top - narrower;
  free.Bottom = _bottom + narrower;
}

// ---- orbiting an object

OrbitCamera& CameraManager::Orbit() const {
  // Needs a main camera. The orbit is added on first use and starts disabled, so that asking for
  // it does not take over the camera.
  auto& camera = GetCamera(CameraType::Main)->Object();
  if (auto orbit = camera.Get<OrbitCamera>()) return *orbit;
  auto& orbit = camera.Add<OrbitCamera>();
  orbit.SetEnabled(false);
  return orbit;
}
void CameraManager::EnableOrbitCamera(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit,
                                      bool isBlur) {
  if (!GetCamera(CameraType::Main)) return;
  _move.Stop();
  if (auto free = Free()) ZoomTo(free->ZoomOut, 0.5f);
  Orbit().Reset(target, zoomBounds, yawLimit, pitchLimit);
  EnableOrbitCamera();
  RefreshOrbitCameraDistance();
  // Comes last, because it looks for a target only while the orbit is enabled.
  SetCameraVolumeEnabled(isBlur);
}
void CameraManager::EnableOrbitCamera() {
  if (GetCamera(CameraType::Main)) Orbit().SetEnabled(true);
}
void CameraManager::RotateOrbitCamera(quat rotation) { Orbit().Move(rotation); }
void CameraManager::LockOrbitCamera(bool isLocked) { Orbit().LockRotate(isLocked); }
void CameraManager::RefreshOrbitCameraDistance() { Orbit().ClampDistance(); }

void CameraManager::SetCameraVolumeEnabled(bool isEnabled) {
  auto camera = GetCamera(CameraType::Main);
  if (!camera) return;
  auto target = isEnabled && IsCameraOrbiting() ? Orbit().Target.Get() : nullptr;
  Spotlight(target);
  if (!target) {
    constexpr float toFloor = 0.8f;  // of the way to its middle
    bool isSoft = isEnabled && CafeSceneManager::HasInstance();
    camera->Focus = 0;
    // An anchor at z -100 gives 80.
    camera->PaleFrom = isSoft ? -toFloor * PlaceOf(CameraAnchorType::Cafe).z : 0;
    return;
  }
  auto veil = Object().GetBelow<FadingPanel>(true);
  After(Until([=] { return !veil->InTransition(); }), [=, this] {  // below it, nobody sees that all turns pale at once
    // The orbit may have ended or the veil may have gone during the wait, and a focus set then
    // would stay on a free camera.
    if (veil->IsShown() && IsCameraOrbiting()) camera->Focus = Orbit().Distance();
  });
}
void CameraManager::Spotlight(SceneObject* target) {
  if (auto veil = Object().GetBelow<FadingPanel>(true)) {
    veil->SetActive(target);
    if (!target && veil->InTransition()) return;  // the last target stays bright until the veil has gone
  }
  // Released before the new one is set: if both are the same object, the reverse order would take
  // it out of the spotlight. It gets the default layer, not the one it had before.
  if (_spotlit) _spotlit->Layer = {};
  _spotlit = target;
  if (target) target->Layer = Names("Spotlight");
  if (auto camera = Object().Find("Spotlight")) camera->SetActive(target);
}
// The spotlight's camera copies the view of the main camera.
void CameraManager::LateFrame() {
  auto spotlight = _spotlit ? Object().Find("Spotlight") : nullptr;
  auto main = spotlight ? GetCamera(CameraType::Main) : nullptr;
  if (!main) return;
  spotlight->SetPosition(main->Object().Position());
  spotlight->SetRotation(main->Object().Rotation());
  spotlight->Get<Camera>()->FieldOfView = main->FieldOfView;
}
void CameraManager::DisableOrbitCamera() {
  // Checked first, because Orbit needs a camera and would add the component just to switch it off.
  // The veil and the focus are put away even if nothing was orbiting.
  if (IsCameraOrbiting()) Orbit().SetEnabled(false);
  SetCameraVolumeEnabled(false);
}
bool CameraManager::IsCameraOrbiting() const {
  auto camera = GetCamera(CameraType::Main);
  // Looks the component up directly instead of through Orbit, so that the question does not create
  // one.
  auto orbit = camera ? camera->Object().Get<OrbitCamera>() : nullptr;
  return orbit && orbit->IsEnabled();
}
