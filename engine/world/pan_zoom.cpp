/*
 * Turns touches and wheel steps into movement and zoom of the camera on the same object. Each
 * frame, FollowFingers settles which fingers belong to the gesture; Grab then fixes a point of the
 * world, and Drag shifts the camera until that point is under the fingers again. When the last
 * finger lifts, the camera glides on with the speed it had.
 */
namespace engine {

FIELDS(PanZoom, CanPan, CanZoom, ZoomIn, ZoomOut, Top, Bottom, Left, Right, Floor)

float PanZoom::Zoom() const { return Eye().IsFlat ? Eye().Size : Eye().FieldOfView; }

// A wider view that something else has set narrows smoothly, instead of jumping to the limit.
void PanZoom::SetZoom(float zoom) {
  // With ZoomOut 60 and a present zoom of 80, a request for 75 gives 75, but one for 90 gives 80.
  // Including ZoomIn keeps the upper bound from falling below the lower one.
  if (ZoomIn != 0 || ZoomOut != 0) zoom = std::clamp(zoom, ZoomIn, std::max({ZoomIn, ZoomOut, Zoom()}));
  (Eye().IsFlat ? Eye().Size : Eye().FieldOfView) = zoom;
}

void PanZoom::Disabled() {
  _fingers.clear();
  _speed = vec2(0);
}

bool PanZoom::FollowFingers() {
  auto before = _fingers;
  auto touches = Input::Touches();
  for (auto& touch : touches) {
    // Later fingers join only while a gesture is going on, even if they come down on a canvas.
    bool isOwn = touch.IsFirst ? !Canvas::At(touch.Position) : !_fingers.empty();
    if (touch.Phase == TouchPhase::Began && isOwn) _fingers.push_back(touch.Finger);
    if (touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled) std::erase(_fingers, touch.Finger);
  }
  return _fingers != before;
}

void PanZoom::Frame() {
  bool isNew = FollowFingers();
  std::vector<vec2> places;
  for (auto& touch : Input::Touches())
    if (std::ranges::count(_fingers, touch.Finger)) places.push_back(touch.Position);

  float seconds = std::max(Clock::RealDelta(), 1e-3f);
  if (places.empty()) {
    // The glide fades independently of the frame rate: about 37% of the speed is left after a
    // sixth of a second.
    _speed *= std::exp(-6 * seconds);
    if (CanPan && glm::length(_speed) > 0.1f) MoveBy(_speed * seconds);
  } else {
    auto middle = std::accumulate(places.begin(), places.end(), vec2(0)) / static_cast<float>(places.size());
    float spread = places.size() == 2 ? glm::distance(places[0], places[1]) : 0;
    // When a finger comes or goes, the middle jumps. Grabbing anew keeps the camera from jumping
    // with it.
    if (isNew) Grab(middle);
    // Fingers that spread from 100 to 200 pixels halve the zoom value. After a change of fingers
    // the old spread belongs to another pair, so that frame is left out.
    if (!isNew && CanZoom && spread > 0 && _spread > 0) SetZoom(Zoom() * _spread / spread);
    _spread = spread;
    auto before = vec2(Object().Position());
    Drag(middle);
    _speed = glm::mix(_speed, (vec2(Object().Position()) - before) / seconds, 0.5f);
  }
  if (float steps = Input::Wheel(); steps != 0 && CanZoom && !Canvas::At(Input::Pointer())) {
    // Grabbing before the zoom and dragging after it keeps the same point under the pointer.
    Grab(Input::Pointer());
    SetZoom(Zoom() * std::pow(0.92f, steps));
    Drag(Input::Pointer());
  }
}

void PanZoom::Grab(vec2 screen) {
  constexpr float farthest = 300;
  auto ray = Eye().ScreenRay(screen);
  // From a height of 10 with Floor 0 and Way.y -0.5, the distance is 20. A ray that is level or
  // points away from the ground gets a point at the farthest distance instead.
  float distance = ray.Way.y == 0 ? -1 : (Floor - ray.From.y) / ray.Way.y;
  _grabbed = ray.From + ray.Way * (distance > 0 && distance < farthest ? distance : farthest);
}

// Moves the camera so that the grabbed point is under this point of the screen.
void PanZoom::Drag(vec2 screen) {
  auto ray = Eye().ScreenRay(screen);
  // The camera keeps its z, so the ray is followed to the depth of the grabbed point; a ray
  // without z never gets there.
  if (!CanPan || ray.Way.z == 0) return;
  MoveBy(vec2(_grabbed - ray.From - ray.Way * (_grabbed.z - ray.From.z) / ray.Way.z));
}

void PanZoom::MoveBy(vec2 way) { Object().SetPosition(Within(Object().Position() + vec3(way, 0))); }

vec3 PanZoom::Within(vec3 place) const {
  if (Left == 0 && Right == 0 && Bottom == 0 && Top == 0) return place;
  place.x = std::clamp(place.x, Left, std::max(Left, Right));
  place.y = std::clamp(place.y, Bottom, std::max(Bottom, Top));
  return place;
}

}  // namespace engine
