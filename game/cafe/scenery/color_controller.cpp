/*
 * Blends the light, air and rain of a scene from one weather setting to another. Started finds the
 * light and saves the scene's own look in _written, which later fills in for values a setting
 * leaves out. A change first picks _currentIndex and then starts a transition from what is shown
 * now toward that entry. Changes come from a timed routine or from Hold, whose index is kept
 * outside the controllers, so it can be asked for before one has started.
 */
#include "game/cafe/scenery/color_controller.h"

#include "game/cafe/scenery/whim.h"
#include "game/foundation/color_mix.h"
#include "game/foundation/component_extension.h"
#include "game/progression/story/story_event.h"

FIELDS(ColorDataList, Sun, Lamp, EnvSkyColor, EnvEquatorColor, EnvGroundColor, TintColor, DecalColor, LampPower,
       BackgroundColor, BackgroundColorMult, BackgroundColorAdd, SkyTopColor, SkyMidColor, SkyBotColor, SkyColorMix,
       FogFrom, FogTo, WorldGradientTexture, Z_MinHeight, Z_MaxHeight, Y_MinHeight, Y_MaxHeight, FrostOpacity,
       RainOpacity, FrostProperty, IsRainy, IsForStories)
FIELDS(ColorController, ColorDataLists, Rain, ChangeIntervalRange, TransitionDuration, AutoTransition,
       NextEnvironmentSetting, SetAutoTransition)

namespace {
// Empty means that nobody holds the weather. While it is set, NextEnvironmentSetting changes
// nothing.
Static<std::optional<int>> s_held;

Rgba Mix(const Rgba& from, const Rgba& to, float share) { return MixColors(from, to, share); }
auto Mix(const auto& from, const auto& to, float share) { return glm::mix(from, to, share); }
}  // namespace

// Pairs each setting with the live value it drives. Shown reads through this list and Show writes
// through it, so a new blended setting must be added here or it is neither saved nor shown.
void ColorController::ForEachValue(auto visit) {
  using Setting = ColorDataList;
  visit(&Setting::Sun, _light->Sun);
  visit(&Setting::Lamp, _light->Lamp);
  visit(&Setting::LampPower, _light->LampPower);
  visit(&Setting::EnvSkyColor, _light->Sky);
  visit(&Setting::EnvEquatorColor, _air->Equator);
  visit(&Setting::EnvGroundColor, _light->Bounce);
  visit(&Setting::TintColor, _air->Tint);
  visit(&Setting::DecalColor, _air->SpotColor);
  visit(&Setting::BackgroundColor, _light->Fog);
  visit(&Setting::BackgroundColorMult, _air->FarMult);
  visit(&Setting::BackgroundColorAdd, _air->FarAdd);
  visit(&Setting::FogFrom, _light->FogFrom);
  visit(&Setting::FogTo, _light->FogTo);
  visit(&Setting::SkyTopColor, _light->Top);
  visit(&Setting::SkyMidColor, _air->Middle);
  visit(&Setting::SkyBotColor, _light->Bottom);
  visit(&Setting::SkyColorMix, _air->MiddleMix);
  visit(&Setting::Z_MinHeight, _air->MinZ);
  visit(&Setting::Z_MaxHeight, _air->MaxZ);
  visit(&Setting::Y_MinHeight, _air->MinY);
  visit(&Setting::Y_MaxHeight, _air->MaxY);
  visit(&Setting::FrostOpacity, _air->Frost);
  visit(&Setting::FrostProperty, _air->FrostReach);
  visit(&Setting::RainOpacity, _rainOpacity);
}

bool ColorController::IsRaining() {
  auto weather = Scenes::FindFirst<ColorController>();
  // Goes by the chosen setting, so the answer changes when a transition begins, not when the drops
  // appear or fade out.
  return weather && !weather->ColorDataLists.empty() && weather->ColorDataLists[weather->_currentIndex].IsRainy;
}

void ColorController::Started() {
  if (ColorDataLists.empty()) {
    Log::Error("Color data list is empty!");
    return;
  }
  for (auto light : Scenes::FindAll<Light>())
    if (light->Object().InScene() == Object().InScene()) _light = light;
  _air = ComponentExtension::GetOrAdd<Atmosphere>(_light->Object());
  // Must come before the first Show, which overwrites the scene's own values.
  _written = Shown();
  if (auto drop = Rain ? Rain->GetBelow<Visual>(true) : nullptr) _dropAlpha = drop->Color.A;
  ResetToInitialSettings();
  if (AutoTransition) StartAutoTransition();
  // Picks up a Hold that came before this controller had its light.
  HoldIfAsked();
}

// Its routines ended when it was disabled.
void ColorController::Enabled() {
  // Until Started has found the light there is nothing to blend.
  if (!_light) return;
  UpdateColorValues();
  if (AutoTransition) StartAutoTransition();
}

// ---- which weather

void ColorController::ResetToInitialSettings() {
  if (!_light) return;
  // A transition still running would go on writing over the values set below.
  StopRoutine("Transition");
  _currentIndex = 0;
  Show(_written, 1);
  OnRainChanged->Raise();
}

void ColorController::NextEnvironmentSetting() {
  if (!AutoTransition || !_light || *s_held) return;
  // Wraps around and skips story settings: with four entries, the last for stories, index 2 goes
  // on to 0. At least one entry must not be for stories, or the loop would not end.
  do _currentIndex = (_currentIndex + 1) % static_cast<int>(ColorDataLists.size());
  while (ColorDataLists[_currentIndex].IsForStories);
  UpdateColorValues();
  OnRainChanged->Raise();
}

void ColorController::Hold(int index) {
  *s_held = index;
  if (auto weather = Scenes::FindFirst<ColorController>()) weather->HoldIfAsked();
}
void ColorController::Release() {
  // Has to come first, because NextEnvironmentSetting returns early while an index is held. An
  // ordinary weather that was held simply stays.
  s_held->reset();
  auto weather = Scenes::FindFirst<ColorController>();
  if (weather && weather->_light && weather->ColorDataLists[weather->_currentIndex].IsForStories)
    weather->NextEnvironmentSetting();
}

void ColorController::HoldIfAsked() {
  // With nothing held this equals the current index, and the next line returns. An index past the
  // end of the list is ignored too.
  int index = s_held->value_or(_currentIndex);
  if (index == _currentIndex || !_light || index >= std::ssize(ColorDataLists)) return;
  _currentIndex = index;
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
  // The first wait is drawn separately from the period. With a range of 60 to 90 it may be 72
  // seconds, followed by a change every 85.
  co_await Seconds(Whim::Between(ChangeIntervalRange.x, ChangeIntervalRange.y));
  for (;; co_await Seconds(period)) NextEnvironmentSetting();
}

// ---- showing it

ColorDataList ColorController::Shown() {
  // The gradient is not in ForEachValue, as a texture is swapped and not mixed, so it is copied
  // here.
  ColorDataList shown{.WorldGradientTexture = _air->Gradient};
  ForEachValue([&](auto member, auto& value) { shown.*member = value; });
  return shown;
}

void ColorController::UpdateColorValues() {
  constexpr float storyTime = 2;  // stories do not wait for the sun to set
  // Starting from the values now on screen keeps a change in the middle of a blend from jumping.
  StartRoutine("Transition", Transition(Shown(), *s_held ? storyTime : TransitionDuration));
}

Task<> ColorController::Transition(ColorDataList from, float seconds) {
  for (float elapsed = 0; elapsed < seconds; elapsed += Clock::Delta()) {
    Show(from, elapsed / seconds);
    co_await NextFrame();
  }
  // The loop stops short of a full share, so this sets the exact end values. With zero seconds the
  // loop is skipped, and with it the division.
  Show(from, 1);
}

void ColorController::Show(const ColorDataList& from, float share) {
  auto& to = ColorDataLists[_currentIndex];
  ForEachValue([&](auto member, auto& value) {
    // Reading "from" without a test works because Shown fills in each listed value. From 20 to 40
    // a share of 0.25 gives 25.
    value = Mix(*(from.*member), (to.*member).value_or(*(_written.*member)), share);
  });
  _air->Gradient = to.WorldGradientTexture.empty() ? _written.WorldGradientTexture : to.WorldGradientTexture;
  HandleRainEffect(to.IsRainy);
}

// The last drops still fall while they fade.
void ColorController::HandleRainEffect(bool isRainy) {
  if (!Rain) return;
  // _rainOpacity was blended just before this call, so the rain object stays active until its
  // opacity reaches 0.
  Rain->SetActive(isRainy || _rainOpacity > 0);
  // Scales from the alpha saved at the start, not the current one, or the fade would compound each
  // frame. 0.8 at opacity 0.5 gives 0.4.
  for (auto drop : Rain->GetAll<Visual>()) drop->Color.A = _dropAlpha * _rainOpacity;
}

ANNOUNCE(StoryEvent{.Name = "Weather_", .BeginAt = ColorController::Hold});
