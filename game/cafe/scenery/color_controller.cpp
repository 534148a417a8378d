#include "game/cafe/scenery/color_controller.h"

#include "game/cafe/scenery/whim.h"
#include "game/foundation/color_mix.h"

FIELDS(ColorDataList, Sun, Sky, Bounce, Lamp, Fog, Top, Bottom, LampPower, FogFrom, FogTo, IsRainy)
FIELDS(ColorController, ColorDataLists, Rain, ChangeIntervalRange, TransitionDuration, AutoTransition,
       NextEnvironmentSetting, SetAutoTransition)

bool ColorController::IsRaining() {
  auto weather = Scenes::FindFirst<ColorController>();
  return weather && !weather->ColorDataLists.empty() && weather->ColorDataLists[weather->_currentIndex].IsRainy;
}

void ColorController::Started() {
  if (ColorDataLists.empty()) {
    Log::Error("Color data list is empty!");
    return;
  }
  for (auto light : Scenes::FindAll<Light>())
    if (light->Object().InScene() == Object().InScene()) _light = light;
  auto& light = *_light;
  _written = {light.Sun, light.Sky,    light.Bounce,    light.Lamp,    light.Fog,
              light.Top, light.Bottom, light.LampPower, light.FogFrom, light.FogTo};
  if (auto drop = Rain ? Rain->GetBelow<Visual>(true) : nullptr) _dropAlpha = drop->Color.A;
  ResetToInitialSettings();
  if (AutoTransition) StartAutoTransition();
}

// Its routines have ended when it was disabled.
void ColorController::Enabled() {
  if (!_light) return;
  UpdateColorValues();
  if (AutoTransition) StartAutoTransition();
}

// ---- which weather

void ColorController::ResetToInitialSettings() {
  if (!_light) return;
  StopRoutine("Transition");
  _currentIndex = 0;
  Show(Wanted(), Wanted(), 1);
  OnRainChanged->Raise();
}

void ColorController::NextEnvironmentSetting() {
  if (!AutoTransition || !_light) return;
  _currentIndex = (_currentIndex + 1) % static_cast<int>(ColorDataLists.size());
  UpdateColorValues();
  OnRainChanged->Raise();
}

void ColorController::SetAutoTransition(bool isOn) {
  AutoTransition = isOn;
  if (isOn)
    StartAutoTransition();
  else
    StopAutoTransition();
}
void ColorController::StartAutoTransition() { StartRoutine("Change", ChangeForEver()); }
void ColorController::StopAutoTransition() { StopRoutine("Change"); }

Task<> ColorController::ChangeForEver() {
  double period = Whim::Between(ChangeIntervalRange.x, ChangeIntervalRange.y);
  co_await Seconds(Whim::Between(ChangeIntervalRange.x, ChangeIntervalRange.y));
  for (;; co_await Seconds(period)) NextEnvironmentSetting();
}

ColorController::Weather ColorController::Wanted() const {
  auto& setting = ColorDataLists[_currentIndex];
  return {.Sun = setting.Sun.value_or(_written.Sun),
          .Sky = setting.Sky.value_or(_written.Sky),
          .Bounce = setting.Bounce.value_or(_written.Bounce),
          .Lamp = setting.Lamp.value_or(_written.Lamp),
          .Fog = setting.Fog.value_or(_written.Fog),
          .Top = setting.Top.value_or(_written.Top),
          .Bottom = setting.Bottom.value_or(_written.Bottom),
          .LampPower = setting.LampPower.value_or(_written.LampPower),
          .FogFrom = setting.FogFrom.value_or(_written.FogFrom),
          .FogTo = setting.FogTo.value_or(_written.FogTo),
          .RainOpacity = setting.IsRainy ? 1.f : 0.f};
}

// ---- showing it

void ColorController::UpdateColorValues() { StartRoutine("Transition", Transition(_shown, Wanted())); }

Task<> ColorController::Transition(Weather from, Weather to) {
  for (float elapsed = 0; elapsed < TransitionDuration; elapsed += Clock::Delta()) {
    Show(from, to, elapsed / TransitionDuration);
    co_await NextFrame();
  }
  Show(to, to, 1);
}

void ColorController::Show(const Weather& from, const Weather& to, float share) {
  auto& light = *_light;
  light.Sun = _shown.Sun = MixColors(from.Sun, to.Sun, share);
  light.Sky = _shown.Sky = MixColors(from.Sky, to.Sky, share);
  light.Bounce = _shown.Bounce = MixColors(from.Bounce, to.Bounce, share);
  light.Lamp = _shown.Lamp = MixColors(from.Lamp, to.Lamp, share);
  light.Fog = _shown.Fog = MixColors(from.Fog, to.Fog, share);
  light.Top = _shown.Top = MixColors(from.Top, to.Top, share);
  light.Bottom = _shown.Bottom = MixColors(from.Bottom, to.Bottom, share);
  light.LampPower = _shown.LampPower = std::lerp(from.LampPower, to.LampPower, share);
  light.FogFrom = _shown.FogFrom = std::lerp(from.FogFrom, to.FogFrom, share);
  light.FogTo = _shown.FogTo = std::lerp(from.FogTo, to.FogTo, share);
  ShowRain(std::lerp(from.RainOpacity, to.RainOpacity, share));
}

void ColorController::ShowRain(float opacity) {
  _shown.RainOpacity = opacity;
  if (!Rain) return;
  Rain->SetActive(opacity > 0);
  for (auto drop : Rain->GetAll<Visual>()) drop->Color.A = _dropAlpha * opacity;
}
