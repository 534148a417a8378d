#pragma once

#include "game/ui/components/countdown.h"

// Values that a layout calculates from its view-model. Each component offers a Value to the other attributes of its
// object, so they can be chained:
//   <text text="{DurationFormatter.Value}">
//     <CooldownOperation targetValue="{Seconds}"/>
//     <DurationFormatter argument="{CooldownOperation.Value}" unit="MS"/>
//   </text>

// ---- times

// The current time, refreshed every second.
class DateTimeNowObject : public Component {
 public:
  bool IsBackendTime = true;  // else the device's
  bool IsUniversalTime = true;
  Property<DateTime> Value;
  void Enabled() override;
};

ENUM(FixedTime, Local, Utc, Min, Max)

class DateTimeObject : public Component {
 public:
  FixedTime Type{};
  std::string DateTimeString;  // yyyyMMddHHmmss
  Property<DateTime> Value;
  void Changed() override;
};

// The seconds from Second to First.
class DateTimeDiffOperation : public Component {
 public:
  DateTime First, Second;
  Property<float> Value;
  void Changed() override;
};

// Counts seconds down to 0. Starts again with each new target, and whenever its object becomes active.
class CooldownOperation : public Component {
 public:
  bool IgnoresTimeScale = false;
  Property<float> Value;
  void TargetValue(float seconds) { Value.Set(std::max(seconds, 0.f)); }
  void Frame() override;
};

class DurationFormatter : public Component {
 public:
  float Argument = 0;  // seconds
  DurationUnit Unit{};
  Property<std::string> Value;
  void Enabled() override;
  void Changed() override;
};

// ---- numbers and texts

// The largest multiple of a step that is not above the argument.
class FloorToNearestOperation : public Component {
 public:
  float Argument = 0;
  int ToNearest = 1;
  Property<int> Value;
  void Changed() override;
};

// Cuts a text that has too many characters.
class StringCollapseFormatter : public Component {
 public:
  std::string TargetText;
  int MaxStringSize = 12;
  std::string CollapseSign = "…";
  Property<std::string> Value;
  void Changed() override;
};

// ---- positions in the world, as the main camera sees them. Without a camera, the values stay

// From 0 to 1 across the screen, at the moment when the position is set.
class WorldToViewportConverter : public Component {
 public:
  vec3 Position{0};
  Property<vec3> Value;
  void Started() override { Changed(); }  // the scene's camera may be created later
  void Changed() override;
};

// The nearest visible position, with a margin to the edges of the screen.
class PositionClampToScreenPointFormatter : public Component {
 public:
  vec3 Position{0};
  vec2 Margin{0};  // pixels
  Property<vec3> Value;
  void LateFrame() override;
};

class IsWorldPositionInsideFrustum : public Component {
 public:
  vec3 Position{0};
  Property<bool> Value;
  void LateFrame() override;
};
