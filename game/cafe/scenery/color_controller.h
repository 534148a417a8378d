#pragma once

// One kind of weather. What it does not name is as the scene's Light is written.
struct ColorDataList {
  std::optional<Rgba> Sun, Sky, Bounce, Lamp, Fog, Top, Bottom;
  std::optional<float> LampPower, FogFrom, FogTo;
  bool IsRainy = false;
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
  void ResetToInitialSettings();
  void NextEnvironmentSetting();  // only while it changes by itself
  void SetAutoTransition(bool isOn);
  void StartAutoTransition();
  void StopAutoTransition();

  void Enabled() override;
  void Started() override;

 private:
  struct Weather {
    Rgba Sun, Sky, Bounce, Lamp, Fog, Top, Bottom;
    float LampPower = 0, FogFrom = 0, FogTo = 0, RainOpacity = 0;
  };
  Weather Wanted() const;
  void UpdateColorValues();
  Task<> ChangeForEver();
  Task<> Transition(Weather from, Weather to);
  void Show(const Weather& from, const Weather& to, float share);
  void ShowRain(float opacity);

  Ref<Light> _light;
  Weather _written, _shown;
  int _currentIndex = 0;
  float _dropAlpha = 1;
};
