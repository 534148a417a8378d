#pragma once

namespace engine {

// How a camera sees the world: from its metres to the pixels of a picture.
struct View {
  View(const Camera& camera, vec2 size);
  glm::mat4 ToTarget;                // x and y are divided by w, z is the distance from the camera
  vec3 Eye, Forward;                 // a flat camera looks from very far away
  float PixelsAt(vec3 place) const;  // of a metre there
  bool IsFlat = false;
  float PixelsPerMetre = 1;  // at the distance 1
  vec2 Size;
  bool operator==(const View&) const = default;
};

// The light of a scene on its parts.
class Shading {
 public:
  Shading(const Light* light, float focus);
  vec3 At(vec3 colour, vec3 place, vec3 normal, float distance, float glow) const;
  const Rgba& Top() const { return _top; }  // of the background
  const Rgba& Bottom() const { return _bottom; }
  bool operator==(const Shading&) const = default;

 private:
  vec3 _toSun, _lampAt, _sun, _sky, _bounce, _lamp, _fog;
  Rgba _top, _bottom;
  float _lampRadius, _fogFrom, _fogTo, _focus;
};

}  // namespace engine
