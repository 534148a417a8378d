/*
 * Places scene objects in the world and starts the tweens that move, turn and scale them. A point
 * leaves an object's space by scale, then rotation, then Origin plus LocalPosition, once per
 * ancestor up to the root; ToLocal undoes this from the root down. The setters turn a world value
 * into the local one that yields it. Each tween passes Start a step that calls these setters with
 * the fraction it is given.
 */
#include <glm/gtx/matrix_decompose.hpp>
#include <glm/gtx/spline.hpp>

namespace engine {

quat FromDegrees(vec3 degrees) {
  auto angles = glm::radians(degrees);
  return glm::angleAxis(angles.y, vec3(0, 1, 0)) * glm::angleAxis(angles.x, vec3(1, 0, 0)) *
         glm::angleAxis(angles.z, vec3(0, 0, 1));
}

vec3 ToDegrees(quat rotation) {
  auto m = glm::mat3_cast(rotation);  // columns; m = Y * X * Z
  float sineX = std::clamp(-m[2][1], -1.f, 1.f);
  vec3 angles(std::asin(sineX), 0, 0);
  if (std::abs(sineX) < 0.99999f) {
    angles.y = std::atan2(m[2][0], m[2][2]);
    angles.z = std::atan2(m[0][1], m[1][1]);
  } else {
    // When x is 90 or -90, y and z turn about the same axis, so z stays 0 and y takes both: (90,
    // 30, 10) comes back as (90, 20, 0).
    angles.y = std::atan2(-m[0][2], m[0][0]);
  }
  auto degrees = glm::degrees(angles);
  // -30 becomes 330, but rounding noise such as -0.00001 stays, as it would otherwise turn into
  // nearly 360.
  for (int i = 0; i < 3; i++)
    if (degrees[i] < -1e-4f) degrees[i] += 360;
  return degrees;
}

SceneObject& Transform::Whole() { return static_cast<SceneObject&>(*this); }
const Transform* Transform::Above() const { return static_cast<const SceneObject*>(this)->Parent(); }

vec3 Transform::ToWorld(vec3 local) const {
  for (auto place = this; place; place = place->Above())
    local = place->Origin + place->LocalPosition + place->LocalRotation * (local * place->LocalScale);
  return local;
}

vec3 Transform::ToLocal(vec3 world) const {
  if (auto above = Above()) world = above->ToLocal(world);
  auto turned = glm::inverse(LocalRotation) * (world - Origin - LocalPosition);
  // A scale of 0 has no inverse; that axis answers 0 instead of dividing by zero.
  for (int i = 0; i < 3; i++) turned[i] = LocalScale[i] == 0 ? 0 : turned[i] / LocalScale[i];
  return turned;
}

glm::mat4 Transform::LocalMatrix() const {
  auto matrix = glm::mat4_cast(LocalRotation);
  // Scaling the columns applies the scale before the rotation, in the same order as ToWorld.
  for (int i = 0; i < 3; i++) matrix[i] *= LocalScale[i];
  matrix[3] = vec4(Origin + LocalPosition, 1);
  return matrix;
}

glm::mat4 Transform::Matrix() const {
  auto above = Above();
  return above ? above->Matrix() * LocalMatrix() : LocalMatrix();
}

vec3 Transform::Position() const { return ToWorld(vec3(0)); }
quat Transform::Rotation() const {
  auto above = Above();
  return above ? above->Rotation() * LocalRotation : LocalRotation;
}
vec3 Transform::Forward() const { return Rotation() * vec3(0, 0, 1); }
vec3 Transform::Up() const { return Rotation() * vec3(0, 1, 0); }

void Transform::SetPosition(vec3 position) {
  auto above = Above();
  // Origin is subtracted because ToWorld adds it again. With a parent at x 10 of scale 2 and an
  // Origin of 1, the world's 16 is 3 in the parent, so LocalPosition becomes 2.
  LocalPosition = (above ? above->ToLocal(position) : position) - Origin;
}

void Transform::SetRotation(quat rotation) {
  auto above = Above();
  LocalRotation = above ? glm::inverse(above->Rotation()) * rotation : rotation;
}

void Transform::LookAt(vec3 target) {
  auto way = target - Position();
  // A target at its own place gives no direction, so the rotation stays as it is.
  if (glm::length(way) < 1e-5f) return;
  way = glm::normalize(way);
  // The length on the ground. Straight up or down it is 0, and the turn about y is then set to 0.
  // A positive x tips forward downwards, hence the minus before way.y.
  float flat = std::hypot(way.x, way.z);
  SetRotation(
      FromDegrees(glm::degrees(vec3(std::atan2(-way.y, flat), flat < 1e-5f ? 0 : std::atan2(way.x, way.z), 0))));
}

Tween Transform::Start(double seconds, std::function<void(float)> step) {
  // The steps hold a bare this, so each tween needs this check on the object.
  return Tween::Start(seconds, std::move(step), [self = Ref<SceneObject>(&Whole())] { return bool(self); });
}

// A mover reads its start value only when it begins, after any delay.
template <class T, class Get, class Set>
static std::function<void(float)> Mover(T to, Get get, Set set) {
  return [=, from = std::optional<T>()](float fraction) mutable {
    if (!from) from = get();
    if constexpr (std::is_same_v<T, quat>)
      set(glm::slerp(*from, to, fraction));
    else
      set(glm::mix(*from, to, fraction));
  };
}

Tween Transform::MoveTo(vec3 position, double seconds) {
  return Start(seconds, Mover(position, [this] { return Position(); }, [this](vec3 place) { SetPosition(place); }));
}
Tween Transform::MoveLocalTo(vec3 position, double seconds) {
  return Start(seconds,
               Mover(position, [this] { return LocalPosition; }, [this](vec3 place) { LocalPosition = place; }));
}
Tween Transform::TurnTo(quat rotation, double seconds) {
  return Start(seconds, Mover(rotation, [this] { return Rotation(); }, [this](quat turn) { SetRotation(turn); }));
}
Tween Transform::ScaleTo(vec3 scale, double seconds) {
  return Start(seconds, Mover(scale, [this] { return LocalScale; }, [this](vec3 size) { LocalScale = size; }));
}

Tween Transform::Punch(vec3 scale, double seconds, int swings, float spring) {
  return Start(seconds, [=, this, rest = std::optional<vec3>()](float fraction) mutable {
    if (!rest) rest = LocalScale;
    float swing = std::sin(fraction * static_cast<float>(swings) * std::numbers::pi_v<float>);
    if (swing < 0) swing *= spring;  // how far it swings back
    // With 2 swings, a quarter of the way gives the full sine times 0.75, and three quarters gives
    // -spring times 0.25. The end restores the exact start scale.
    LocalScale = fraction >= 1 ? *rest : *rest + scale * swing * (1 - fraction);
  });
}

namespace {
// Leads through all its points.
class SmoothCurve {
 public:
  void Add(vec3 point) {
    float way = _points.empty() ? 0 : glm::distance(_points.back().Place, point);
    // A point equal to the last one is dropped, since a segment of length 0 would make PlaceAt and
    // DirectionAt divide by zero.
    if (_points.empty() || way > 0) _points.push_back({point, Length() + way});
  }
  float Length() const { return _points.empty() ? 0 : _points.back().At; }
  vec3 PlaceAt(float distance) const {
    if (distance >= Length()) return _points.back().Place;
    size_t next = 1;
    while (_points[next].At < distance) next++;
    auto &from = _points[next - 1], &to = _points[next];
    float way = to.At - from.At;
    // The directions are per unit of distance, while hermite runs from 0 to 1 over the segment, so
    // they are multiplied by its length.
    return glm::hermite(from.Place, DirectionAt(next - 1) * way, to.Place, DirectionAt(next) * way,
                        (distance - from.At) / way);
  }

 private:
  struct Point {
    vec3 Place;
    float At;  // its distance from the first one
  };
  vec3 DirectionAt(size_t point) const {
    // The neighbours on both sides give the direction; at either end the point itself stands in
    // for the missing one.
    auto &before = _points[std::max<size_t>(point, 1) - 1], &after = _points[std::min(point + 1, _points.size() - 1)];
    return (after.Place - before.Place) / (after.At - before.At);
  }
  std::vector<Point> _points;
};
}  // namespace

Tween Transform::MoveAlong(std::vector<vec3> curve, double seconds, bool looksAhead) {
  return Start(seconds, [=, this, way = std::optional<SmoothCurve>()](float fraction) mutable {
    constexpr float ahead = 0.1f;
    if (!way) {
      way.emplace().Add(Position());
      for (auto point : curve) way->Add(point);
    }
    float distance = fraction * way->Length();
    // This runs before the move, so it looks from the previous step's place. At the end nothing
    // lies ahead, and the last rotation stays.
    if (looksAhead && fraction < 1) LookAt(way->PlaceAt(distance + ahead));
    SetPosition(way->PlaceAt(distance));
  });
}

}  // namespace engine
