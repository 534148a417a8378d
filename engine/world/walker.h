#pragma once

namespace engine {

// Makes its object walk over the ground. Every walk ends: if the goal is out of reach, it leads to the nearest
// reachable place.
struct Walker : Component {
  float Speed = 3.5f, Acceleration = 8, TurnSpeed = 120, StopDistance = 0;
  Names Areas;
  bool CrossesLinks = true;  // if false, it waits at a link until EndLink
  vec3 Velocity{0};

  // Telling it where to go.
  void GoTo(vec3 goal);
  void Halt();
  void Resume();
  void Warp(vec3 place);
  void SetPath(std::vector<vec3> path);
  void EndLink();

  // Asking where it is.
  float Remaining() const;
  std::vector<vec3> Path() const;  // from where it is
  bool IsOnGround() const;
  GroundLink* Link() const;  // the link at which it is waiting, or which it is crossing

  // While it is disabled, others may move its object.
  void Enabled() override;
  void Disabled() override;
  void Animate() override;

 private:
  bool IsUnderWay() const { return _next < _path.size(); }
  void Follow(std::vector<PathCorner> path);
  vec3 Advance(vec3 place, float distance);
  void Face(vec3 way, float seconds);

  std::vector<PathCorner> _path;
  size_t _next = 0;  // corner
  bool _isHalted = false;
  Ref<GroundLink> _link;
  vec3 _goal{0}, _place{0};  // the goal as given; the last place that it reached by itself
  Names _pathAreas;
};

}  // namespace engine
