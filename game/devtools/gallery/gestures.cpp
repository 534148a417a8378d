/*
 * Turns touches on an object into two gestures: a double click, and a hold that fills a gauge
 * before it fires.
 */
#include "game/devtools/gallery/gestures.h"

#include "engine/canvas/fingers.h"

FIELDS(DoubleClickCommand, OnDoubleClick)
FIELDS(ButtonHoldWithGaugeCommand, GaugeAppearHoldTime, InvokeHoldTime, OnHeld)

void DoubleClickCommand::Created() {
  auto element = Object().Get<Touchable>();
  if (!element) return;
  Listen(element->OnClick, [this](const Pointer& pointer) {
    if (pointer.Clicks == 2) OnDoubleClick.Raise();
  });
}

Task<> ButtonHoldWithGaugeCommand::Hold() {
  // With the defaults this runs for 1.25 s. The share is negative during the first 0.25 s, which
  // keeps the gauge hidden, and 0.5 at 0.75 s.
  for (float held = 0; held < GaugeAppearHoldTime + InvokeHoldTime; held += Clock::Delta()) {
    ShowGauge((held - GaugeAppearHoldTime) / InvokeHoldTime);
    co_await NextFrame();
  }
  ShowGauge(0);
  if (Fingers::WhyNot(Object()).empty()) OnHeld.Raise();  // unless something covers it by now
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
