#pragma once

namespace engine {

using glm::vec2, glm::vec3, glm::vec4, glm::ivec2, glm::quat;
using Json = nlohmann::ordered_json;
using Action = std::function<void()>;
using TimeSpan = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

struct Rgba {
  float R = 1, G = 1, B = 1, A = 1;
  static std::optional<Rgba> Parse(const std::string& text);  // #RGB, #RRGGBB, #RRGGBBAA or a named colour
  static void Define(const std::string& name, const Rgba& colour);
  bool operator==(const Rgba&) const = default;
};

struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;
  bool Contains(vec2 point) const {
    return point.x >= X && point.y >= Y && point.x < X + Width && point.y < Y + Height;
  }
  bool operator==(const Rect&) const = default;
};

// A set of layers or walking areas, written as "Menu Gacha". As a filter, an empty set means all.
class Names {
 public:
  Names() = default;
  Names(const char* names) : Names(std::string(names)) {}
  Names(const std::string& names);
  void Add(const Names& names) { _bits |= names._bits; }
  void Remove(const Names& names) { _bits &= ~names._bits; }
  bool Has(const Names& names) const { return names._bits && (_bits & names._bits) == names._bits; }
  bool Allows(const Names& names) const { return !_bits || (_bits & names._bits); }
  bool IsEmpty() const { return !_bits; }
  std::string Text() const;
  bool operator==(const Names&) const = default;

 private:
  uint64_t _bits = 0;
};

}  // namespace engine
