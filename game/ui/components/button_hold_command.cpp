#include "game/ui/components/button_hold_command.h"

#include "engine/canvas/fingers.h"
#include "game/foundation/haptic_util.h"
#include "game/ui/components/click_commands.h"

FIELDS(ButtonHoldCommand, IntervalTime, ClickCount, OnRepeat)
FIELDS(ButtonHoldWithGaugeCommand, GaugeAppearHoldTime, InvokeHoldTime, OnHeld)

void HoldCommand::Created() {
  auto button = Object().Get<Button>();
  if (!button) return;
  Listen(button->OnDown, &HoldCommand::Press);
  Listen(button->OnUp, [this] { Release(); });
  Listen(button->OnDeselect, [this] { Release(); });
  if (auto click = Object().Get<ClickCommand>()) click->MutesSound = click->MutesPulse = true;  // it answers by itself
}

void HoldCommand::Press() {
  HapticUtil::PlayTap();
  StartRoutine("Hold", Hold());
}

Task<> ButtonHoldCommand::Hold() {
  size_t pace = 0;
  for (int times = 1; Fingers::WhyNot(Object()).empty(); times++) {  // until a window that it has opened covers it
    OnRepeat.Raise();
    for (float waited = 0; waited < IntervalTime.at(pace); waited += Clock::Delta()) co_await NextFrame();
    if (pace + 1 < IntervalTime.size() && times > ClickCount.at(pace)) {
      pace++;
      times = 0;
    }
  }
}

Task<> ButtonHoldWithGaugeCommand::Hold() {
  for (float held = 0; held < GaugeAppearHoldTime + InvokeHoldTime; held += Clock::Delta()) {
    ShowGauge((held - GaugeAppearHoldTime) / InvokeHoldTime);
    co_await NextFrame();
  }
  ShowGauge(0);
  if (Fingers::WhyNot(Object()).empty()) OnHeld.Raise();  // else something has covered it meanwhile
}

void ButtonHoldWithGaugeCommand::Release() {
  HoldCommand::Release();
  ShowGauge(0);
}

void ButtonHoldWithGaugeCommand::ShowGauge(float part) {
  auto gauge = Object().Find("Gauge");
  if (!gauge) return;
  gauge->SetActive(part > 0);
  if (auto image = gauge->Get<Image>()) image->Fill = part;
}
