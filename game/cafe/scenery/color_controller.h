#pragma once

#include "engine/view/atmosphere.h"

// One kind of weather. What it does not name is as the scene's Light and Atmosphere are written; ForEachValue in the
// source tells which of their values each one sets.
struct ColorDataList {
  // Light
  std::optional<Rgba> Sun, Lamp, EnvSkyColor, EnvEquatorColor, EnvGroundColor, TintColor, DecalColor;
  std::optional<float> LampPower;

  // The distance and the sky
  std::optional<Rgba> BackgroundColor, BackgroundColorMult, BackgroundColorAdd, SkyTopColor, SkyMidColor, SkyBotColor;
  std::optional<vec2> SkyColorMix;
  std::optional<float> FogFrom, FogTo;

  // Colour by height and depth
  std::vector<Rgba> WorldGradientTexture;
  std::optional<float> Z_MinHeight, Z_MaxHeight, Y_MinHeight, Y_MaxHeight;

  // Frost and rain
  std::optional<float> FrostOpacity, RainOpacity;
  std::optional<vec4> FrostProperty;
  bool IsRainy = false;
  bool IsForStories = false;  // never comes by itself
};

// Lets the weather of its scene change: it takes the light from one setting to the next, round and round.
class ColorController : public Component {
 public:
  static inline const Static<Event<>> OnRainChanged;
  std::vector<ColorDataList> ColorDataLists;
  Ref<SceneObject> Rain;             // or none
  vec2 ChangeIntervalRange{30, 90};  // seconds
  float TransitionDuration = 5;
  bool AutoTransition = true;

  static bool IsRaining();
  static void Hold(int index);  // this weather stays until released, wherever the player goes
  static void Release();
  void ResetToInitialSettings();
  void NextEnvironmentSetting();  // only while it changes by itself
  void SetAutoTransition(bool isOn);
  void StartAutoTransition();
  void StopAutoTransition();

  void Enabled() override;
  void Started() override;

 private:
  void HoldIfAsked();
  void ForEachValue(auto visit);  // with the member of a setting, and the value of the scene that it sets
  ColorDataList Shown();
  void UpdateColorValues();
  Task<> ChangeForEver();
  Task<> Transition(ColorDataList from, float seconds);
  void Show(const ColorDataList& from, float share);  // of the way to the current setting
  void HandleRainEffect(bool isRainy);

  Ref<Light> _light;
  Ref<Atmosphere> _air;
  ColorDataList _written;
  int _currentIndex = 0;
  float _rainOpacity = 0, _dropAlpha = 1;
};
