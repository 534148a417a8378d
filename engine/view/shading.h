#pragma once

#include "engine/view/atmosphere.h"

namespace engine {

namespace Lanes {
struct Corners;
struct Vectors;
}  // namespace Lanes

// How a camera sees the world: from its metres to the pixels of a picture.
struct View {
  View(const Camera& camera, vec2 size);
  glm::mat4 ToTarget;                // x and y are divided by w, z is the distance from the camera
  vec3 Eye, Forward;                 // a flat camera looks from very far away
  float PixelsAt(vec3 place) const;  // pixels per metre at that place
  bool IsFlat = false;
  float PixelsPerMetre = 1;  // at a distance of 1
  float Focus = 0;           // the distance of what it looks at; 0 if it looks at nothing in particular
  vec2 Size;
  bool operator==(const View&) const = default;
};

// The light of a scene on its parts.
class Shading {
 public:
  Shading(const Light* light, float paleFrom);
  vec3 At(vec3 colour, vec3 place, vec3 normal, float distance, float glow) const;
  Lanes::Vectors At(vec3 colour, const Lanes::Corners& corners, float glow) const;
  const Rgba& SpotColor() const { return _air.SpotColor; }
  Rgba Background(float height) const;  // from 0 at the bottom to 1
  bool IsBackgroundEven() const;        // whether it changes evenly from bottom to top
  bool operator==(const Shading&) const = default;

 private:
  vec3 Far(vec3 colour) const;
  Lanes::Vectors Weathered(vec3 colour, const Lanes::Corners& corners, float glow) const;

  AtmosphereValues _air;
  vec3 _toSun, _lampAt, _sun, _sky, _equator, _bounce, _lamp, _fog;
  vec3 _top, _middle, _bottom;
  float _lampRadius, _fogFrom, _fogTo, _paleFrom;
};

}  // namespace engine
