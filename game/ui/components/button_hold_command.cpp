/*
 * Runs a routine from press to release that raises the command at shrinking intervals. With a
 * delay, a tap that ends before the routine has answered is served by the click instead.
 */
#include "game/ui/components/button_hold_command.h"

#include "engine/canvas/fingers.h"
#include "game/foundation/haptic_util.h"
#include "game/ui/components/click_commands.h"

FIELDS(ButtonHoldCommand, IntervalTime, ClickCount, CanRepeat, Delay, OnRepeat)

void HoldCommand::Created() {
  auto button = Object().Get<Button>();
  if (!button) return;
  Listen(button->OnDown, &HoldCommand::Press);
  Listen(button->OnUp, [this] { Release(); });
  Listen(button->OnDeselect, [this] { Release(); });
  if (auto click = Object().Get<ClickCommand>()) click->MutesSound = click->MutesPulse = true;  // has its own feedback
}

void HoldCommand::Press() {
  HapticUtil::PlayTap();
  StartRoutine("Hold", Hold());
}

void ButtonHoldCommand::Created() {
  HoldCommand::Created();
  auto button = Object().Get<Button>();
  if (!button || Delay <= 0) return;
  Listen(button->OnClick, &ButtonHoldCommand::Click);
  // Undoes part of the base's muting, so it must come after the base call.
  if (auto click = Object().Get<ClickCommand>()) click->MutesSound = false;
}

void ButtonHoldCommand::Click() {
  if (!_hasAnswered) OnRepeat.Raise();
}

Task<> ButtonHoldCommand::Hold() {
  _hasAnswered = false;
  if (Delay > 0) co_await Seconds(Delay);
  _hasAnswered = true;
  size_t pace = 0;
  bool isFirst = true;
  for (int times = 1; Fingers::WhyNot(Object()).empty(); times++) {  // until a window that it opened covers it
    if (!std::exchange(isFirst, false) && !CanRepeat) co_return;
    OnRepeat.Raise();
    for (float waited = 0; waited < IntervalTime.at(pace); waited += Clock::Delta()) co_await NextFrame();
    // With the default values, three calls are followed by 0.15 seconds each, five by 0.1, and the
    // rest by 0.06. ClickCount needs an entry for each interval but the last, or at() throws.
    if (pace + 1 < IntervalTime.size() && times > ClickCount.at(pace)) {
      pace++;
      times = 0;
    }
  }
}
