/*
 * Converts between world points and screen pixels, and keeps the enabled cameras in a list. Both
 * directions share PixelsPerMetre, so ScreenToWorld undoes WorldToScreen.
 */
namespace engine {
namespace {

Static<std::vector<Camera*>> s_cameras;

// Pixels per metre at a distance of 1. For flat cameras, at any distance.
float PixelsPerMetre(const Camera& camera) {
  // On a screen 1080 high, a flat camera of Size 5 gets 540 / 5 = 108 pixels per metre.
  float halfHeight = Screen::Size().y / 2;
  return camera.IsFlat ? halfHeight / camera.Size : halfHeight / std::tan(glm::radians(camera.FieldOfView) / 2);
}

}  // namespace

vec3 Camera::WorldToScreen(vec3 point) const {
  auto seen = glm::inverse(Object().Rotation()) * (point - Object().Position());
  float scale = PixelsPerMetre(*this);
  // Keeps a point at the camera's own depth from dividing by zero.
  if (!IsFlat) scale /= std::abs(seen.z) < 1e-4f ? 1e-4f : seen.z;
  return vec3(Screen::Size() / 2.f + vec2(seen) * scale, seen.z);
}

vec3 Camera::ScreenToWorld(vec3 point) const {
  auto place = (vec2(point) - Screen::Size() / 2.f) / PixelsPerMetre(*this);
  if (!IsFlat) place *= point.z;
  return Object().Position() + Object().Rotation() * vec3(place, point.z);
}

Ray Camera::ScreenRay(vec2 point) const {
  // Rays of a flat camera are parallel and start at different points; otherwise all start at the
  // camera.
  auto from = IsFlat ? ScreenToWorld(vec3(point, 0)) : Object().Position();
  return {from, glm::normalize(ScreenToWorld(vec3(point, 1)) - from)};
}

Camera* Camera::Main() {
  auto main = std::ranges::find(All(), "Main", [](auto camera) { return camera->Object().Tag; });
  return main == All().end() ? nullptr : *main;
}

const std::vector<Camera*>& Camera::All() {
  auto& cameras = *s_cameras;
  std::erase_if(cameras, [](auto camera) { return camera->IsOver(); });  // it is disabled only after drawing
  // Stable, so cameras of equal Order stay in the order they were enabled.
  if (!std::ranges::is_sorted(cameras, {}, &Camera::Order)) std::ranges::stable_sort(cameras, {}, &Camera::Order);
  return cameras;
}

void Camera::Enabled() { s_cameras->push_back(this); }
void Camera::Disabled() { std::erase(*s_cameras, this); }

FIELDS(Camera, FieldOfView, Size, Focus, PaleFrom, IsFlat, Order, Sees)

}  // namespace engine
