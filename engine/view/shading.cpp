#include "engine/view/shading.h"

namespace engine {

View::View(const Camera& camera, vec2 size) : IsFlat(camera.IsFlat), Size(size) {
  auto& object = camera.Object();
  auto turn = object.Rotation();
  auto place = object.Position();
  Forward = turn * vec3(0, 0, 1);
  Eye = IsFlat ? place - Forward * 10000.f : place;
  PixelsPerMetre =
      size.y / 2 / (IsFlat ? std::max(camera.Size, 0.001f) : std::tan(glm::radians(camera.FieldOfView) / 2));
  auto fromCamera =
      glm::mat4(PixelsPerMetre, 0, 0, 0, 0, PixelsPerMetre, 0, 0, 0, 0, 1, 0, size.x / 2, size.y / 2, 0, 1);
  if (!IsFlat) {  // what is far away shrinks towards the middle
    fromCamera[2] = vec4(size / 2.f, 1, 1);
    fromCamera[3] = vec4(0);
  }
  ToTarget = fromCamera * glm::mat4_cast(glm::inverse(turn)) * glm::translate(glm::mat4(1), -place);
}

float View::PixelsAt(vec3 place) const {
  return IsFlat ? PixelsPerMetre : PixelsPerMetre / std::max(1.f, glm::dot(place - Eye, Forward));
}

static vec3 Parts(const Rgba& colour) { return {colour.R, colour.G, colour.B}; }

Shading::Shading(const Light* light, float focus) : _focus(focus) {
  static const Light evening = [] {  // of a scene that brings no light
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
  if (!light) light = &evening;
  _toSun = glm::normalize(light->ToSun + vec3(0, 1e-6f, 0));
  _lampAt = light->LampAt;
  _sun = Parts(light->Sun);
  _sky = Parts(light->Sky);
  _bounce = Parts(light->Bounce);
  _lamp = Parts(light->Lamp) * light->LampPower;
  _fog = Parts(light->Fog);
  _top = light->Top;
  _bottom = light->Bottom;
  _lampRadius = std::max(light->LampRadius, 0.001f);
  _fogFrom = light->FogFrom;
  _fogTo = std::max(light->FogTo, _fogFrom + 0.001f);
}

vec3 Shading::At(vec3 colour, vec3 place, vec3 normal, float distance, float glow) const {
  auto light = _sky * (0.5f + 0.5f * normal.y) + _bounce * (0.5f - 0.5f * normal.y) +
               _sun * std::max(0.f, glm::dot(normal, _toSun));
  float lamp = std::max(0.f, 1 - glm::distance(place, _lampAt) / _lampRadius);
  light += _lamp * lamp * lamp;
  light *= 0.8f + 0.2f * std::clamp(place.y / 6, 0.f, 1.f);  // darker towards the ground
  colour *= glm::mix(light, vec3(1), glow);
  float fog = std::clamp((distance - _fogFrom) / (_fogTo - _fogFrom), 0.f, 0.85f) * (1 - 0.7f * glow);
  if (_focus > 0) fog = std::max(fog, std::clamp(distance / _focus - 1, 0.f, 0.5f));
  return glm::mix(colour, _fog, fog);
}

}  // namespace engine
