#include "engine/world/ground_mesh.h"

namespace engine {
namespace {

// <PersonalSpace radius="1.5"/>, next to a Walker: other walkers stay out of this circle. A moving walker steps aside
// or slows down, but never stops, and does neither near its goal, so it always arrives, and hardly later. If two stand
// too close to each other, they make room.
class PersonalSpace : public Component {
 public:
  float Radius = 1;

  void Enabled() override { s_crowd->All.push_back(this); }
  void Disabled() override { std::erase(s_crowd->All, this); }
  void LateFrame() override;

 private:
  struct Crowd {
    std::vector<PersonalSpace*> All;
    int64_t Frame = -1;  // the frame in which they last made room
  };
  static inline Static<Crowd> s_crowd;
};
FIELDS(PersonalSpace, Radius)

constexpr float Foresight = 3;       // how many metres before touching a walker reacts
constexpr float HomeStretch = 2;     // the last metres before the goal
constexpr float SideStep = 0.8f;     // of a walker's speed
constexpr float LongestStep = 1.5f;  // metres in one frame
constexpr float Oncoming = -0.5f;    // the cosine between two ways that meet head-on
constexpr float Storey = 3;          // metres; anyone this much higher or lower is not in the way

// Plain numbers, for speed: every pair of neighbours is checked in every frame.
struct Body {
  Walker* Mover = nullptr;
  float X = 0, Y = 0, Z = 0, Radius = 0;
  bool IsWalking = false;
  float AheadX = 0, AheadZ = 0, Remaining = 0;
  float PushX = 0, PushZ = 0;
};

std::optional<Body> BodyOf(const PersonalSpace& space) {
  auto walker = space.Object().Get<Walker>();
  if (!walker || !walker->IsEnabled() || walker->Link()) return {};  // it is being led
  auto place = space.Object().Position();
  Body body{.Mover = walker, .X = place.x, .Y = place.y, .Z = place.z, .Radius = space.Radius};
  float speed = std::hypot(walker->Velocity.x, walker->Velocity.z);
  body.Remaining = walker->Remaining();
  body.IsWalking = speed > 0;
  if (body.IsWalking) {
    body.AheadX = walker->Velocity.x / speed;
    body.AheadZ = walker->Velocity.z / speed;
  }
  return body;
}

// `side` decides which way to go when the positions do not: it is 1 for one of the two and -1 for the other.
void Swerve(Body& body, const Body& other, float side) {
  float x = other.X - body.X, z = other.Z - body.Z, room = body.Radius + other.Radius;
  float ahead = x * body.AheadX + z * body.AheadZ, right = x * body.AheadZ - z * body.AheadX;
  if (body.Remaining < HomeStretch || ahead > body.Remaining + other.Radius || std::abs(right) >= room) return;
  bool goesAlong = other.IsWalking && body.AheadX * other.AheadX + body.AheadZ * other.AheadZ > 0;
  float touching = std::sqrt(room * room - right * right);
  if (ahead < -touching || ahead > touching + (goesAlong ? 0 : Foresight)) return;
  constexpr float deadAhead = 0.01f;
  float away = std::abs(right) > deadAhead ? -std::copysign(1.f, right) : goesAlong ? side : 1;
  float push = away * (room - std::abs(right)) * (other.IsWalking ? 0.5f : 1);
  body.PushX += push * body.AheadZ;
  body.PushZ -= push * body.AheadX;
}

// When two are about to collide, the one with the other more directly ahead lets it go first.
void HangBack(Body& body, const Body& other) {
  if (!other.IsWalking || body.Remaining < HomeStretch) return;
  float x = other.X - body.X, z = other.Z - body.Z;
  float ahead = x * body.AheadX + z * body.AheadZ, aheadOfOther = -x * other.AheadX - z * other.AheadZ;
  float overlap = body.Radius + other.Radius - std::sqrt(x * x + z * z);
  bool isOncoming = body.AheadX * other.AheadX + body.AheadZ * other.AheadZ < Oncoming;
  if (overlap <= 0 || isOncoming || ahead <= std::max(0.f, aheadOfOther)) return;
  body.PushX -= overlap * body.AheadX;
  body.PushZ -= overlap * body.AheadZ;
}

void StandBack(Body& body, const Body& other, float side) {
  if (other.IsWalking) return;
  float x = body.X - other.X, z = body.Z - other.Z, distance = std::sqrt(x * x + z * z);
  constexpr float tolerated = 0.05f;
  float overlap = body.Radius + other.Radius - distance;
  if (overlap < tolerated) return;
  float push = overlap / 2;
  body.PushX += push * (distance > tolerated ? x / distance : side);
  body.PushZ += push * (distance > tolerated ? z / distance : side);
}

void Avoid(Body& body, const Body& other, float side) {
  if (body.IsWalking) {
    Swerve(body, other, side);
    HangBack(body, other);
  } else {
    StandBack(body, other, side);
  }
}

void Step(const Body& body) {
  float length = std::hypot(body.PushX, body.PushZ);
  if (length == 0) return;
  auto& walker = *body.Mover;
  float share = std::min({length, walker.Speed * SideStep * Clock::Delta(), LongestStep}) / length;
  vec3 place(body.X + body.PushX * share, body.Y, body.Z + body.PushZ * share);
  constexpr float uneven = 0.3f;
  auto ground = WalkableGround().Nearest(place, length * share + uneven);  // at an edge, it slides along
  constexpr float rounding = 1e-3f;
  // A walker that cuts a corner is not moved back onto the ground, because that could undo its whole step.
  if (!ground || std::hypot(ground->Place.x - body.X, ground->Place.z - body.Z) > length * share + rounding) return;
  if (body.IsWalking && body.Remaining > 0 && !WalkableGround().IsInSight(*ground, walker.Path()[1]))
    return;  // from there, its path would lead through something
  if (!body.IsWalking && body.Remaining > 0 && body.Remaining <= walker.StopDistance)
    walker.SetPath({});  // it has arrived, and does not push back
  walker.Object().SetPosition(ground->Place);
}

void PersonalSpace::LateFrame() {
  if (std::exchange(s_crowd->Frame, Clock::Frame()) == Clock::Frame() || Clock::Delta() <= 0) return;
  std::vector<Body> bodies;
  float widest = 0;
  for (auto space : s_crowd->All)
    if (auto body = space->IsOver() ? std::nullopt : BodyOf(*space)) {
      bodies.push_back(*body);
      widest = std::max(widest, body->Radius);
    }
  std::ranges::stable_sort(bodies, {}, &Body::X);
  Body* end = bodies.data() + bodies.size();
  for (Body* left = bodies.data(); left != end; left++) {
    float reach = left->Radius + widest + Foresight;
    for (Body* right = left + 1; right != end && right->X - left->X < reach; right++) {
      if (std::abs(right->Z - left->Z) >= reach || std::abs(right->Y - left->Y) >= Storey) continue;
      Avoid(*left, *right, -1);
      Avoid(*right, *left, 1);
    }
  }
  for (auto& body : bodies) Step(body);
}

}  // namespace
}  // namespace engine
