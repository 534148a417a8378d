#include <SDL.h>

#include "engine/device/mixed_sound.h"

namespace engine::Mixer {
namespace {

constexpr double Delay = 0.2;  // seconds by which the loudspeaker may be behind

struct Voice {
  SoundClip Clip;
  std::string Channel;
  float Volume = 1;
  bool IsLoop = false;
  double End = 0;
  size_t Sample = 0;  // the next one
  bool IsOver(double since = 0) const { return !IsLoop && Clock::RealTime() >= End + since; }
};

// Turns down what would be too loud, at once, and up again within a second.
class Limiter {
 public:
  explicit Limiter(float loudest) : _loudest(loudest) {}

  void Apply(std::vector<float>& samples) {
    constexpr size_t fade = 64;  // samples: a sudden step would click
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    float recovered = _gain + static_cast<float>(samples.size()) / SoundClipData::Rate;
    float gain = std::min({1.f, recovered, _loudest / std::max(peak, _loudest)});
    for (size_t i = 0; i < samples.size(); i++) {
      float share = std::min(1.f, static_cast<float>(i + 1) / fade);
      samples[i] = std::clamp(samples[i] * std::lerp(_gain, gain, share), -_loudest, _loudest);
    }
    _gain = gain;
  }

 private:
  float _loudest, _gain = 1;
};

// The output is open only while something is heard, and a little longer: it keeps the machine awake.
class Sounds : public Listener {
 public:
  Sounds() {
    Listen(Program::OnPaused, [this](bool isPaused) {
      _isPaused = isPaused;
      if (_output) SDL_PauseAudioDevice(_output, isPaused);
      OpenIfHeard();
    });
  }
  ~Sounds() { CloseOutput(); }

  int Play(Voice voice) {
    if (Screen::HasWindow()) Prepare(voice.Clip.Data());
    voice.End = Clock::RealTime() + voice.Clip.Seconds();
    {
      std::scoped_lock lock(_mutex);
      std::erase_if(_voices, [](auto& known) { return known.second.IsOver(Delay); });
      _voices[++_last] = std::move(voice);
    }
    OpenIfHeard();
    return _last;
  }
  void Stop(int id) {
    std::scoped_lock lock(_mutex);
    _voices.erase(id);
  }
  void StopAll() {
    std::scoped_lock lock(_mutex);
    _voices.clear();
  }
  void SetVolume(int id, float volume) {
    {
      std::scoped_lock lock(_mutex);
      auto voice = _voices.find(id);
      if (voice == _voices.end() || std::exchange(voice->second.Volume, volume) == volume) return;
    }
    OpenIfHeard();
  }
  bool IsPlaying(int id) {
    std::scoped_lock lock(_mutex);
    auto voice = _voices.find(id);
    return voice != _voices.end() && !voice->second.IsOver();
  }
  void SetLevel(const std::string& channel, float decibels) {
    {
      std::scoped_lock lock(_mutex);
      _gains[channel] = std::pow(10.f, decibels / 20);
    }
    OpenIfHeard();
  }

  std::vector<float> Mix(size_t count) {
    std::scoped_lock lock(_mutex);
    std::vector<float> all(count), shots(count);
    for (auto& [id, voice] : _voices) Add(voice, voice.IsLoop ? all : shots);
    _shots.Apply(shots);
    for (size_t i = 0; i < count; i++) all[i] += shots[i];
    _all.Apply(all);
    return all;
  }

 private:
  // 0 when nobody could hear it.
  float LoudnessOf(const Voice& voice) const {
    constexpr float inaudible = 0.002f;
    auto gain = _gains.find(voice.Channel);
    float loudness = std::clamp(voice.Volume * (gain == _gains.end() ? 1 : gain->second), 0.f, 1.f);
    return loudness < inaudible ? 0 : loudness;
  }
  bool IsHeard() {
    std::scoped_lock lock(_mutex);
    return !_isPaused && std::ranges::any_of(_voices, [this](auto& known) {
      return !known.second.IsOver(Delay) && LoudnessOf(known.second) > 0;
    });
  }
  void OpenIfHeard() {
    if (_output || _hasFailed || !Screen::HasWindow() || !IsHeard()) return;
    OpenOutput();
    StartRoutine("Close", CloseWhenSilent());
  }
  Task<> CloseWhenSilent() {
    constexpr int patience = 20;  // seconds
    for (int silent = 0; silent < patience; silent++) {
      co_await RealSeconds(1);
      if (IsHeard()) silent = 0;
    }
    CloseOutput();
  }
  void CloseOutput() {
    if (!_output) return;
    SDL_CloseAudioDevice(_output);  // first: it asks for samples until then
    _output = 0;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  void OpenOutput() {
    SDL_AudioSpec wanted{.freq = SoundClipData::Rate, .format = AUDIO_F32SYS, .channels = 1, .samples = 1024};
    wanted.userdata = this;
    wanted.callback = [](void* self, Uint8* stream, int bytes) {
      auto samples = static_cast<Sounds*>(self)->Mix(bytes / sizeof(float));
      std::memcpy(stream, samples.data(), bytes);
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) _output = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    _hasFailed = !_output;
    if (_output) {
      SDL_PauseAudioDevice(_output, 0);
      return;
    }
    Log::Warning("[Mixer] There is no sound: {}", SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);  // else it goes on looking for loudspeakers
  }

  // What is not ready begins a moment later, for the loudspeaker cannot wait.
  static void Prepare(const std::shared_ptr<SoundClipData>& data) {
    constexpr double quicklyMade = 1;
    if (data->HasSamples()) return;
    if (data->Seconds <= quicklyMade)
      data->Samples();
    else
      OnWorker([data] { data->Samples(); });
  }

  void Add(Voice& voice, std::vector<float>& sum) {
    auto data = voice.Clip.Data();
    if (voice.IsOver(Delay) || (_output && !data->HasSamples())) return;
    auto& samples = data->Samples();
    float loudness = LoudnessOf(voice) / INT16_MAX;
    if (loudness == 0) {  // its time passes all the same
      voice.Sample += sum.size();
      voice.Sample = voice.IsLoop ? voice.Sample % samples.size() : std::min(voice.Sample, samples.size());
      return;
    }
    for (float& level : sum) {
      if (voice.Sample == samples.size()) {
        if (!voice.IsLoop) return;
        voice.Sample = 0;
      }
      level += static_cast<float>(samples[voice.Sample++]) * loudness;
    }
  }

  std::mutex _mutex;  // the loudspeaker has a thread of its own
  std::map<int, Voice> _voices;
  std::map<std::string, float> _gains;
  Limiter _shots{0.4f}, _all{0.95f};  // many short sounds at once are no louder than the music
  int _last = 0;
  SDL_AudioDeviceID _output = 0;
  bool _hasFailed = false, _isPaused = false;
};
Static<Sounds> s_sounds;

}  // namespace

void SetLevel(const std::string& channel, float decibels) { s_sounds->SetLevel(channel, decibels); }
void Reset() { s_sounds->StopAll(); }

int Play(const SoundClip& clip, const std::string& channel, float volume, bool isLoop) {
  return clip ? s_sounds->Play({clip, channel, volume, isLoop}) : 0;
}
void Stop(int voice) { s_sounds->Stop(voice); }
void SetVolume(int voice, float volume) { s_sounds->SetVolume(voice, volume); }
bool IsPlaying(int voice) { return s_sounds->IsPlaying(voice); }
std::vector<float> Mix(size_t count) { return s_sounds->Mix(count); }

}  // namespace engine::Mixer
