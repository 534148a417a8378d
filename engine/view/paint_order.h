#pragma once

namespace engine {

// Something that is painted as a whole: a thing in the world, or a part of one.
struct Layered {
  vec3 Low{std::numeric_limits<float>::max()}, High{std::numeric_limits<float>::lowest()};  // its box
  vec2 Left{std::numeric_limits<float>::max()},
      Right{std::numeric_limits<float>::lowest()};  // its corners on the screen
  int Order = 0;

  void Add(vec3 low, vec3 high) {
    Low = glm::min(Low, low);
    High = glm::max(High, high);
  }
  void AddSeen(vec2 left, vec2 right) {
    Left = glm::min(Left, left);
    Right = glm::max(Right, right);
  }
  bool operator==(const Layered&) const = default;
  vec3 Middle() const { return (Low + High) / 2.f; }
};

// From back to front, so that nothing is painted over something that hides it. Things with an order above 0 come after
// all that are lower. One below 0 only decides between things that overlap, or that hide one another in a ring.
std::vector<int> PaintOrder(std::span<const Layered> all, vec3 eye);

}  // namespace engine
