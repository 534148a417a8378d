/*
 * Moves an object along a path of corners, a step per Animate. GoTo and SetPath hand their corners
 * to Follow, which works out how much of the way remains after each; Animate picks a speed from
 * that, and Advance uses up corners and notes the link that starts at the one just passed. _next
 * is the corner ahead, and the walk is over when it runs past the last.
 */
#include "engine/world/ground_mesh.h"

namespace engine {

FIELDS(Walker, Speed, Acceleration, TurnSpeed, StopDistance, Areas, CrossesLinks)

void Walker::GoTo(vec3 goal) {
  // It is already on its way there.
  if (IsUnderWay() && goal == _goal && Areas == _pathAreas && Object().Position() == _place) return;
  _goal = goal;
  _pathAreas = Areas;
  if (!_link || !CrossesLinks || !IsUnderWay()) {
    Follow(WalkableGround().FindPath(Object().Position(), goal, Areas));
    return;
  }
  auto link = _link;  // it crosses this link first
  // While a link is being crossed, the next corner is its far end. The new path starts there, so
  // the walker does not turn round halfway.
  auto end = _path[_next];
  auto path = WalkableGround().FindPath(end.Place, goal, Areas);
  path.insert(path.begin(), end);
  Follow(std::move(path));
  // Follow has cleared the link, but the crossing is still going on.
  _link = link;
}

void Walker::Follow(std::vector<PathCorner> path) {
  _path = std::move(path);
  _next = 0;
  _link = nullptr;
  // It adds up from the goal backwards: corners at 0, 3 and 7 metres, with a Rest of 0 at the
  // last, get 7, 4 and 0.
  for (size_t i = _path.size(); i-- > 1;)
    _path[i - 1].Rest = _path[i].Rest + glm::distance(_path[i - 1].Place, _path[i].Place);
}

void Walker::SetPath(std::vector<vec3> places) {
  std::vector<PathCorner> path;
  for (size_t i = 0; i < places.size(); i++) {
    auto link = i + 1 < places.size() ? WalkableGround().LinkBetween(places[i], places[i + 1]) : nullptr;
    path.push_back({places[i], Ground::AreaAt(places[i], GroundMesh::LinkReach).value_or(Names()), link});
  }
  _goal = places.empty() ? vec3(0) : places.back();
  Follow(std::move(path));
}

// The path is kept, and a new goal does not lift the halt; only Resume does.
void Walker::Halt() { _isHalted = true; }
void Walker::Resume() { _isHalted = false; }
void Walker::EndLink() { _link = nullptr; }
GroundLink* Walker::Link() const { return _link.Get(); }

void Walker::Warp(vec3 place) {
  auto ground = WalkableGround().Nearest(place, GroundMesh::LinkReach);
  Object().SetPosition(ground ? ground->Place : place);
  Velocity = vec3(0);
  Follow({});
}

float Walker::Remaining() const {
  return IsUnderWay() ? glm::distance(Object().Position(), _path[_next].Place) + _path[_next].Rest : 0;
}

std::vector<vec3> Walker::Path() const {
  std::vector<vec3> path{Object().Position()};
  for (size_t i = _next; i < _path.size(); i++) path.push_back(_path[i].Place);
  return path;
}

bool Walker::IsOnGround() const {
  constexpr float distance = 1;
  return IsEnabled() && WalkableGround().Nearest(Object().Position(), distance);
}

void Walker::Enabled() {
  auto place = Object().Position();
  auto isNear = [&](vec3 other) { return glm::distance(place, other) < GroundMesh::LinkReach; };
  // If it was put down near where it stopped or near its next corner, the old path still fits.
  // Otherwise it needs a new one to the same end.
  if (IsUnderWay() && !isNear(_place) && !isNear(_path[_next].Place))
    Follow(WalkableGround().FindPath(place, _path.back().Place, Areas));
}

void Walker::Disabled() { Velocity = vec3(0); }

void Walker::Animate() {
  float seconds = Clock::Delta(), left = Remaining() - StopDistance;
  bool isWaiting = _isHalted || (_link && !CrossesLinks);
  if (isWaiting || !IsUnderWay() || left <= 0) Velocity = vec3(0);
  // When no time passes, Velocity is kept, so a walker goes on at its old speed afterwards.
  if (isWaiting || !IsUnderWay() || left <= 0 || seconds <= 0) return;
  // A fraction of its speed, and how many metres past its stopping point it may go.
  constexpr float slowest = 0.1f, within = 0.01f;
  float speed = std::min(glm::length(Velocity) + Acceleration * seconds, Speed);
  // This is the highest speed from which it can still brake in time: with an Acceleration of 8 and
  // 1 metre left, 4 metres per second. The lower limit keeps it from creeping towards its stopping
  // point without arriving.
  speed = std::min(speed, std::max(std::sqrt(2 * Acceleration * left), Speed * slowest));
  auto from = Object().Position(), place = Advance(from, std::min(speed * seconds, left + within));
  Object().SetPosition(place);
  // Read back from the object, so that the exact comparison in GoTo notices only moves made by
  // others.
  _place = Object().Position();
  Velocity = (place - from) / seconds;
  Face(place - from, seconds);
}

vec3 Walker::Advance(vec3 place, float distance) {
  while (IsUnderWay()) {
    auto& corner = _path[_next];
    float length = glm::distance(place, corner.Place);
    if (length > distance) return place + (corner.Place - place) * (distance / length);
    distance -= length;
    place = corner.Place;
    // A corner without a link clears the last one, which is how a crossing ends. If the walker has
    // to wait at a link, the rest of this step is dropped.
    _link = corner.Link;
    _next++;
    if (_link && !CrossesLinks) break;
  }
  return place;
}

void Walker::Face(vec3 way, float seconds) {
  if (TurnSpeed <= 0 || std::hypot(way.x, way.z) < 1e-4f) return;
  float now = ToDegrees(Object().Rotation()).y, wanted = glm::degrees(std::atan2(way.x, way.z));
  // The remainder picks the shorter way round: from 350 to 10 degrees it turns by 20, not by -340.
  float most = TurnSpeed * seconds, turn = std::remainder(wanted - now, 360.f);
  Object().SetRotation(FromDegrees({0, now + std::clamp(turn, -most, most), 0}));
}

}  // namespace engine
