/*
 * Turns a camera into a matrix from metres to pixels, and works out the colours of lit surfaces
 * and of the background. The Shading constructor copies the light and its Atmosphere into fields
 * once, and the other methods only calculate from them. At gathers light by the normal, weathers
 * the colour and lays fog over it; the version for a single place runs the same code and takes the
 * first lane.
 */
#include "engine/view/shading.h"

#include "engine/view/lanes.h"

namespace engine {

using namespace Lanes;

View::View(const Camera& camera, vec2 size) : IsFlat(camera.IsFlat), Focus(camera.Focus), Size(size) {
  auto& object = camera.Object();
  auto turn = object.Rotation();
  auto place = object.Position();
  Forward = turn * vec3(0, 0, 1);
  Eye = IsFlat ? place - Forward * 10000.f : place;
  // Half the height in pixels over half the height in metres: a flat Size of 5 in a picture 960
  // high gives 480 / 5 = 96.
  PixelsPerMetre =
      size.y / 2 / (IsFlat ? std::max(camera.Size, 0.001f) : std::tan(glm::radians(camera.FieldOfView) / 2));
  auto fromCamera =
      glm::mat4(PixelsPerMetre, 0, 0, 0, 0, PixelsPerMetre, 0, 0, 0, 0, 1, 0, size.x / 2, size.y / 2, 0, 1);
  if (!IsFlat) {  // distant things shrink towards the middle
    // Now w equals z, so the division gives PixelsPerMetre * x / z + size.x / 2, while z stays the
    // distance.
    fromCamera[2] = vec4(size / 2.f, 1, 1);
    fromCamera[3] = vec4(0);
  }
  ToTarget = fromCamera * glm::mat4_cast(glm::inverse(turn)) * glm::translate(glm::mat4(1), -place);
}

float View::PixelsAt(vec3 place) const {
  return IsFlat ? PixelsPerMetre : PixelsPerMetre / std::max(1.f, glm::dot(place - Eye, Forward));
}

namespace {
vec3 Parts(const Rgba& colour) { return {colour.R, colour.G, colour.B}; }

// Lays a colour over the average of two others.
vec3 Between(vec3 one, vec3 other, const Rgba& over) { return glm::mix((one + other) / 2.f, Parts(over), over.A); }

// How far a value lies between two bounds, from 0 to 1. If the bounds are equal, 1.
Floats Share(Floats value, float from, float to) {
  // The bounds may also run downwards: 2 between 5 and 1 gives 0.75.
  return from == to ? Floats(1) : Clamp((value - from) / (to - from), 0, 1);
}
}  // namespace

Shading::Shading(const Light* light, float paleFrom) : _paleFrom(paleFrom) {
  static const Light evening = [] {  // for a scene without a light of its own
    Light light;
    light.ToSun = {-0.5f, 1, -0.7f};
    light.Sun = {0.6f, 0.55f, 0.45f};
    light.Sky = {0.68f, 0.72f, 0.8f};
    light.Bounce = {0.69f, 0.58f, 0.52f};
    light.Lamp = {0, 0, 0};
    light.LampRadius = 1;
    light.Fog = light.Top = light.Bottom = {0.31f, 0.41f, 0.54f};
    light.FogFrom = 1e6f;
    light.FogTo = 2e6f;
    return light;
  }();
  // Asked before the evening light steps in, so only a light of the scene brings an Atmosphere.
  if (auto air = light ? light->Object().Get<Atmosphere>() : nullptr) _air = *air;
  if (!light) light = &evening;
  // The tiny step up gives a ToSun of zero a direction, as a zero vector cannot be normalized.
  _toSun = glm::normalize(light->ToSun + vec3(0, 1e-6f, 0));
  _lampAt = light->LampAt;
  _sun = Parts(light->Sun);
  _sky = Parts(light->Sky);
  _bounce = Parts(light->Bounce);
  _equator = Between(_sky, _bounce, _air.Equator);
  _lamp = Parts(light->Lamp) * light->LampPower;
  _fog = Far(Parts(light->Fog));
  _top = Parts(light->Top);
  _bottom = Parts(light->Bottom);
  _middle = Between(_top, _bottom, _air.Middle);
  _lampRadius = std::max(light->LampRadius, 0.001f);
  _fogFrom = light->FogFrom;
  _fogTo = std::max(light->FogTo, _fogFrom + 0.001f);
}

vec3 Shading::Far(vec3 colour) const { return colour * Parts(_air.FarMult) + Parts(_air.FarAdd); }

Rgba Shading::Background(float height) const {
  bool isAbove = height > 0.5f;
  // 0 at the middle and 1 at either end; a height of 0.75 with an exponent of 2 gives 0.25.
  float fromMiddle = std::pow(std::abs(2 * height - 1), isAbove ? _air.MiddleMix.x : _air.MiddleMix.y);
  auto colour = Far(glm::mix(_middle, isAbove ? _top : _bottom, fromMiddle));
  return {colour.r, colour.g, colour.b};
}

// With no colour laid over it, the middle is the average of top and bottom, and exponents of 1
// keep both halves straight.
bool Shading::IsBackgroundEven() const { return _air.Middle.A == 0 && _air.MiddleMix == vec2(1); }

// Glowing things are warm, so weather does not change them.
Vectors Shading::Weathered(vec3 colour, const Corners& corners, float glow) const {
  auto& place = corners.Place;
  Vectors weathered = colour;
  if (_air.Frost > 0) {
    const vec3 frost(0.93f, 0.97f, 1);
    auto& reach = _air.FrostReach;
    Floats settled = Share(corners.Normal.Y, reach.x, reach.y) * Share(place.Z, reach.z, reach.w);
    weathered = Mix(weathered, frost, _air.Frost * settled);
  }
  if (auto& ends = _air.Gradient; ends.size() == 4) {
    Floats far = Share(place.Z, _air.MinZ, _air.MaxZ);
    // The first two colours belong to MinY and the last two to MaxY; each pair runs from MinZ to
    // MaxZ.
    weathered = weathered * Mix(Mix(Parts(ends[0]), Parts(ends[1]), far), Mix(Parts(ends[2]), Parts(ends[3]), far),
                                Share(place.Y, _air.MinY, _air.MaxY));
  }
  return Mix(weathered * Parts(_air.Tint), colour, glow);
}

[[gnu::flatten]] Vectors Shading::At(vec3 colour, const Corners& corners, float glow) const {
  auto& [place, normal, distance] = corners;
  // A normal that points up gets the sky, one that points down the bounce, and a level one the
  // equator. The sun is added to that.
  auto light = Mix(_equator, _sky, Max(normal.Y, 0)) + Vectors(_bounce - _equator) * Max(-normal.Y, 0) +
               Vectors(_sun) * Max(Dot(normal, _toSun), 0);
  // Squared below, so halfway to the radius a quarter of the lamp is left.
  Floats lamp = Max(1 - Length(place - _lampAt) / _lampRadius, 0);
  light = light + Vectors(_lamp) * (lamp * lamp);
  light = light * (0.8f + 0.2f * Clamp(place.Y / 6, 0, 1));  // darker towards the ground
  // Fog hides at most 85 percent, and a full glow lets through only 30 percent of that fog.
  Floats fog = Clamp((distance - _fogFrom) / (_fogTo - _fogFrom), 0, 0.85f) * (1 - 0.7f * glow);
  if (_paleFrom > 0) fog = Max(fog, Clamp(distance / _paleFrom - 1, 0, 0.5f));
  return Mix(Weathered(colour, corners, glow) * Mix(light, vec3(1), glow), _fog, fog);
}

vec3 Shading::At(vec3 colour, vec3 place, vec3 normal, float distance, float glow) const {
  return At(colour, {place, normal, distance}, glow)[0];
}

}  // namespace engine
