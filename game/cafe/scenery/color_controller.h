#pragma once

#include "engine/view/atmosphere.h"

// One kind of weather. Values that it does not set stay as written in the scene's Light and Atmosphere; ForEachValue in
// the source file shows which of their values each member sets.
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
  bool IsForStories = false;  // never occurs automatically
};

// Changes the weather of its scene: it moves the light from one setting to the next, in an endless cycle.
class ColorController : public Component {
 public:
  static inline const Static<Event<>> OnRainChanged;
  std::vector<ColorDataList> ColorDataLists;
  Ref<SceneObject> Rain;             // or null
  vec2 ChangeIntervalRange{30, 90};  // seconds
  float TransitionDuration = 5;
  bool AutoTransition = true;

  static bool IsRaining();
  static void Hold(int index);  // this weather stays until released, wherever the player goes
  static void Release();
  void ResetToInitialSettings();
  void NextEnvironmentSetting();  // only while it changes automatically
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
