/*
 * Splits a text such as "IsOpen:true" into a name and a value and sets it on the animator as 1 or
 * 0. Malformed text is logged and changes nothing.
 */
#include "game/cafe/scenery/animator_event_bool_setter.h"

FIELDS(AnimatorEventBoolSetter, TargetAnimator, SetBoolParameter)

void AnimatorEventBoolSetter::SetBoolParameter(std::string parameterAndValue) {
  if (!TargetAnimator) {
    Log::Warning("[AnimatorEventBoolSetter] {} has no target animator", Object().Name);
    return;
  }
  // Neither "IsOpen" nor "A:B:true" has one clear split, so both are refused.
  if (std::ranges::count(parameterAndValue, ':') != 1) {
    Log::Warning("[AnimatorEventBoolSetter] expected ParameterName:Value, not {}", parameterAndValue);
    return;
  }
  auto colon = parameterAndValue.find(':');
  auto value = parameterAndValue.substr(colon + 1);
  // Accepts "True" as well. Spaces are kept, so "IsOpen: true" is refused.
  std::ranges::transform(value, value.begin(), [](unsigned char letter) { return std::tolower(letter); });
  if (value == "true" || value == "false")
    TargetAnimator->Set(parameterAndValue.substr(0, colon), value == "true" ? 1 : 0);
  else
    Log::Warning("[AnimatorEventBoolSetter] the value is no bool: {}", value);
}
