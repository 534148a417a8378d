/*
 * After each frame, measures how far the object has moved and turned since the last one and turns
 * that into a strength of sway along two axes. The strength fades by itself and is multiplied by
 * one shared sine, and the products go into the solid's own material. The fill level is then
 * worked out from how far the glass is tipped.
 */
#include "game/cafe/scenery/liquid.h"

#include <numbers>

#include "game/cafe/scenery/material_values.h"

FIELDS(Liquid, UpdateMode, MaxWobble, WobbleSpeedMove, Recovery, Thickness, FillAmount, CompensateShapeAmount)

namespace {
// Radians a second about each axis.
vec3 GetAngularVelocity(quat previous, quat current, float seconds) {
  constexpr float unturned = 1023.5f / 1024;
  auto turn = current * glm::inverse(previous);
  // Near no turn the sine below approaches zero and cannot be divided by. Turns under about 3.6
  // degrees in one frame therefore count as none.
  if (std::abs(turn.w) > unturned) return vec3(0);
  float angle = std::acos(std::abs(turn.w));
  // The vector part is as long as the sine of half the angle, so this yields the axis times the
  // full angle per second. The sign of w picks the shorter way round.
  return vec3(turn.x, turn.y, turn.z) * (std::copysign(2.f, turn.w) * angle / (std::sin(angle) * seconds));
}

float Share(float amount) { return std::clamp(amount, 0.f, 1.f); }
}  // namespace

void Liquid::Enabled() { _hasLastPlace = false; }  // so that placing it does not shake it

void Liquid::LateFrame() {
  auto solid = Object().Get<Solid>();
  if (!solid) return;
  float seconds = UpdateMode == LiquidUpdateMode::Normal ? Clock::Delta() : Clock::RealDelta();
  auto position = Object().Position();
  auto rotation = Object().Rotation();
  // The first frame after enabling only records the place. Swing divides by the seconds, so a
  // stopped clock must skip it.
  if (std::exchange(_hasLastPlace, true) && seconds > 0) Swing(seconds, position, rotation);
  _lastPosition = position;
  _lastRotation = rotation;
  auto& values = OwnMaterialOf(*solid).Values;
  values["_WobbleX"] = vec4(_strength.x * _sine);
  values["_WobbleZ"] = vec4(_strength.y * _sine);
  UpdatePos(*solid, seconds, rotation);
}

void Liquid::Swing(float seconds, vec3 position, quat rotation) {
  constexpr float quickest = 10, ofRising = 0.2f, calm = 0.002f;
  _time += seconds;
  _strength *= 1 - Share(seconds * Recovery);
  float wave = std::sin(2 * std::numbers::pi_v<float> * WobbleSpeedMove * _time);
  // The sine follows the wave faster the more the glass was shaken in the previous frame, since
  // _agitation is renewed only below.
  _sine = std::lerp(_sine, wave, Share(seconds * std::min(std::max(_agitation, Thickness), quickest)));
  auto velocity = (_lastPosition - position) / seconds, turning = GetAngularVelocity(_lastRotation, rotation, seconds);
  _agitation = glm::length(velocity) + glm::length(turning);
  vec2 push = vec2(velocity.x + turning.z, velocity.z + turning.x) + (ofRising * velocity.y + turning.y);
  // The clamp limits what one frame adds, not the total: with MaxWobble 0.03, a push of 2 adds
  // 0.03 instead of 0.06.
  _strength += glm::clamp(MaxWobble * push, -MaxWobble, MaxWobble);
  if (_agitation < calm && glm::length(_strength) < calm) _strength = vec2(0);  // a still surface is not shaded again
}

void Liquid::UpdatePos(Solid& solid, float seconds, quat rotation) {
  if (!FillAmount) return;
  constexpr float settling = 10;
  // 0 while upright or upside down, 1 while lying on its side.
  float tipped = 1 - std::abs((rotation * vec3(0, 1, 0)).y);
  _tipped = seconds > 0 ? std::lerp(_tipped, tipped, Share(seconds * settling)) : tipped;
  // Fully tipped with an amount of 1, the level halves: 0.8 becomes 0.4.
  float fill = *FillAmount * (1 - Share(_tipped * CompensateShapeAmount) / 2);
  OwnMaterialOf(solid).Values["_FillAmount"] = vec4(fill * solid.Size.y);
}
