/*
 * Hands each requested pulse to the listeners of OnPlayed while the switch is on; it drives no
 * hardware itself, and Stop raises nothing.
 */
namespace engine::Haptics {
namespace {
struct Switch {
  bool IsOn = true;
};
Static<Switch> s_switch;

void Tell(const Pulse& pulse) {
  if (s_switch->IsOn) OnPlayed.Raise(pulse);
}
}  // namespace

Event<Pulse> OnPlayed;

void Play(float amplitude, float frequency, double seconds) { Tell({amplitude, frequency, seconds}); }
void PlayPreset(int preset) { Tell({.Preset = preset}); }
void Stop() {}
void SetEnabled(bool isEnabled) { s_switch->IsOn = isEnabled; }

}  // namespace engine::Haptics
