#pragma once

namespace engine {

// Walks its object over the ground. Every walk ends: a goal out of reach becomes the nearest one in reach.
struct Walker : Component {
  float Speed = 3.5f, Acceleration = 8, TurnSpeed = 120, StopDistance = 0;
  Names Areas;
  bool CrossesLinks = true;  // else it stands at a link until EndLink
  vec3 Velocity{0};

  void GoTo(vec3 goal), Halt(), Resume(), Warp(vec3 place), SetPath(std::vector<vec3> path), EndLink();
  float Remaining() const;
  std::vector<vec3> Path() const;
  bool IsOnGround() const, IsAhead(const Names& areas, float distance) const;
  GroundLink* Link() const;  // where it stands or crosses

  void Animate() override;

 private:
  struct Corner {
    vec3 Place;
    Ref<GroundLink> Link;  // that begins here
  };
  std::vector<Corner> _path;
  size_t _next = 0;
  bool _isHalted = false;
  Ref<GroundLink> _link;
  float _speed = 0;
};

}  // namespace engine
