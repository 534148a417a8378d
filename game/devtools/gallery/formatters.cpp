/*
 * Calculates values for layouts and publishes each through the component's Value property. Most of
 * the components work in Changed, from their own fields alone. Those that depend on time or on a
 * moving camera work every second or every frame instead, and the duration text is also renewed
 * when the language changes.
 */
#include "game/devtools/gallery/formatters.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"

FIELDS(DateTimeNowObject, IsBackendTime, IsUniversalTime, Value)
FIELDS(DateTimeObject, Type, DateTimeString, Value)
FIELDS(DateTimeDiffOperation, First, Second, Value)
FIELDS(CooldownOperation, IgnoresTimeScale, TargetValue, Value)
FIELDS(DurationFormatter, Argument, Unit, Value)
FIELDS(FloorToNearestOperation, Argument, ToNearest, Value)
FIELDS(StringCollapseFormatter, TargetText, MaxStringSize, CollapseSign, Value)
FIELDS(WorldToViewportConverter, Position, Value)
FIELDS(PositionClampToScreenPointFormatter, Position, Margin, Value)
FIELDS(IsWorldPositionInsideFrustum, Position, Value)

namespace {

vec3 ViewportPoint(const Camera& camera, vec3 place) { return camera.WorldToScreen(place) / vec3(Screen::Size(), 1); }

// In UTF-8, the bytes after the first of a character have the form 10xxxxxx. An é has two bytes
// but counts once.
bool BeginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

}  // namespace

// ---- times

void DateTimeNowObject::Enabled() {
  EverySecond([this] {
    if (IsBackendTime)
      Value.Set(IsUniversalTime ? ServerClock::DateTimeUtcNow() : ServerClock::DateTimeLocalNow());
    else
      Value.Set(IsUniversalTime ? Clock::UtcNow() : Clock::LocalNow());
  });
}

void DateTimeObject::Changed() {
  auto& format = DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss;
  switch (Type) {
    case FixedTime::Local:
      Value.Set(DateTimeUtil::ParseExactLocalString(DateTimeString, format));
      break;
    case FixedTime::Utc:
      Value.Set(DateTimeUtil::ParseExactUtcString(DateTimeString, format));
      break;
    case FixedTime::Min:
      Value.Set({});
      break;
    case FixedTime::Max:
      Value.Set(DateTime::Of(9999, 12, 31, 23, 59, 59));
      break;
  }
}

void DateTimeDiffOperation::Changed() { Value.Set(std::chrono::duration<float>(First - Second).count()); }

// Goes through TargetValue for its lower limit, so the countdown rests at 0 instead of becoming
// negative.
void CooldownOperation::Frame() { TargetValue(Value.Get() - (IgnoresTimeScale ? Clock::RealDelta() : Clock::Delta())); }

void DurationFormatter::Enabled() {
  Listen(Localization::OnChanged, &DurationFormatter::Changed);
  Changed();
}

void DurationFormatter::Changed() { Value.Set(Countdown::TextOf(static_cast<int64_t>(Argument), Unit)); }

// ---- numbers and texts

void FloorToNearestOperation::Changed() {
  // Rounds down below zero too: -7 with a step of 5 gives floor(-1.4) = -2, hence -10. A step of 0
  // gives 0 and avoids the division.
  Value.Set(ToNearest == 0 ? 0 : ToNearest * static_cast<int>(std::floor(Argument / ToNearest)));
}

void StringCollapseFormatter::Changed() {
  int count = 0;
  // Stops at the first byte of the first character too many, so no character is cut in half. With
  // a limit of 3, "abcd" stops at d and becomes "abc" plus the sign, while "abc" stays whole.
  auto end =
      std::ranges::find_if(TargetText, [&](char byte) { return BeginsCharacter(byte) && ++count > MaxStringSize; });
  Value.Set(end == TargetText.end() ? TargetText : std::string(TargetText.begin(), end) + CollapseSign);
}

// ---- places

void WorldToViewportConverter::Changed() {
  if (auto camera = Camera::Main()) Value.Set(ViewportPoint(*camera, Position));
}

void PositionClampToScreenPointFormatter::LateFrame() {
  auto camera = Camera::Main();
  if (!camera) return;
  auto point = camera->WorldToScreen(Position);
  // Only x and y are clamped. The depth is kept, so that the point returns to the world at its
  // former distance from the camera.
  Value.Set(camera->ScreenToWorld({glm::clamp(vec2(point), Margin, Screen::Size() - Margin), point.z}));
}

void IsWorldPositionInsideFrustum::LateFrame() {
  auto camera = Camera::Main();
  if (!camera) return;
  auto point = ViewportPoint(*camera, Position);
  // The depth is needed as well, because a point behind the camera can also project to between 0
  // and 1.
  Value.Set(point.x >= 0 && point.x <= 1 && point.y >= 0 && point.y <= 1 && point.z >= 0);
}
