/*
 * Finds the touchable object that a ray hits first. Enabled boxes list themselves in s_boxes, and
 * Pick measures the ray against each that is not over and whose layer is allowed.
 */
namespace engine {

FIELDS(TouchBox, Center, Size)

namespace {

Static<std::vector<TouchBox*>> s_boxes;

// How far along the ray it hits the box, as a multiple of the ray's direction.
std::optional<float> Meet(const TouchBox& box, const Ray& ray) {
  // The direction is carried into the box's space without being normalized, so distances stay
  // comparable between objects of different scale.
  auto from = box.Object().ToLocal(ray.From), way = box.Object().ToLocal(ray.From + ray.Way) - from;
  // Starting at 0 leaves out what is behind the ray, and a ray from inside the box meets it at 0.
  float enter = 0, leave = std::numeric_limits<float>::infinity();
  for (int axis = 0; axis < 3; axis++) {
    float low = box.Center[axis] - box.Size[axis] / 2 - from[axis], high = low + box.Size[axis];
    if (way[axis] == 0) {
      if (low > 0 || high < 0) return {};
      continue;
    }
    // A negative direction swaps the two sides. For sides at 2 and 3 and a way of -1, this gives
    // -3 and -2, so leave falls below enter and the box is missed.
    auto [near, far] = std::minmax({low / way[axis], high / way[axis]});
    enter = std::max(enter, near);
    leave = std::min(leave, far);
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace

void TouchBox::Enabled() { s_boxes->push_back(this); }
void TouchBox::Disabled() { std::erase(*s_boxes, this); }

SceneObject* TouchBox::Pick(const Ray& ray, const Names& layers) {
  SceneObject* nearest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (auto box : *s_boxes) {
    if (box->IsOver() || !layers.Allows(box->Object().EffectiveLayer())) continue;
    auto distance = Meet(*box, ray);
    if (!distance || *distance >= least) continue;
    nearest = &box->Object();
    least = *distance;
  }
  return nearest;
}

}  // namespace engine
