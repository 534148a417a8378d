#include "game/ui/components/button_hold_command.h"

#include "engine/canvas/fingers.h"
#include "game/foundation/haptic_util.h"

FIELDS(ButtonHoldCommand, OnRepeat)

namespace {

struct Pace {
  float Seconds;  // between two calls
  int Times;
};
constexpr Pace s_paces[] = {{0.15f, 3}, {0.1f, 5}, {0.06f, 0}};  // the last one stays

}  // namespace

void ButtonHoldCommand::Created() {
  auto button = Object().Get<Button>();
  if (!button) return;
  Listen(button->OnDown, &ButtonHoldCommand::Press);
  Listen(button->OnUp, &ButtonHoldCommand::Release);
  Listen(button->OnDeselect, &ButtonHoldCommand::Release);
}

void ButtonHoldCommand::Press() {
  HapticUtil::PlayEmphasis(0.32f, 0.32f);
  StartRoutine("Hold", Repeat());
}

void ButtonHoldCommand::Release() { StopRoutine("Hold"); }

Task<> ButtonHoldCommand::Repeat() {
  auto pace = std::begin(s_paces);
  for (int times = 1; Fingers::WhyNot(Object()).empty(); times++) {  // until a window that it has opened covers it
    OnRepeat.Raise();
    for (float waited = 0; waited < pace->Seconds; waited += Clock::Delta()) co_await NextFrame();
    if (times == pace->Times) pace++, times = 0;
  }
}
