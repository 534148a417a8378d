#include <SDL.h>

#include "engine/device/mixed_sound.h"

namespace engine::Mixer {
namespace {

constexpr int SamplesAtOnce = 1024;  // that the loudspeaker takes at once

// Moves smoothly from one volume to another, since a sudden step would click.
struct Glide {
  float From, To;
  size_t Samples;
  float At(size_t sample) const {
    return std::lerp(From, To, std::min(1.f, static_cast<float>(sample + 1) / static_cast<float>(Samples)));
  }
};

struct Voice {
  SoundClip Clip;
  std::string Channel;
  float Volume = 1;
  bool IsLoop = false, IsStopped = false;
  double End = 0;
  size_t Sample = 0;   // the next one
  float Loudness = 0;  // of the last one

  // Goes by the clock of the frames, which jumps when a frame is late. The loudspeaker's own time is counted in
  // samples.
  bool IsOver() const { return (!IsLoop || IsStopped) && Clock::RealTime() >= End; }
  bool IsPlayedOut() const {
    if (IsStopped) return Loudness == 0;
    auto data = Clip.Data();
    return !IsLoop && data->HasSamples() && Sample >= data->Samples().size();
  }
  bool IsEffect() const {
    constexpr double longest = 5;  // seconds; anything longer is music or a film
    return !IsLoop && Clip.Seconds() <= longest;
  }
  void Stop() {
    IsStopped = true;
    End = Clock::RealTime();
  }
};

// Turns the volume down at once where it would be too loud, and up again within a second.
class Limiter {
 public:
  explicit Limiter(float loudest) : _loudest(loudest) {}

  void Apply(std::vector<float>& samples) {
    constexpr size_t quick = 64;  // samples
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    float recovered = _gain + static_cast<float>(samples.size()) / SoundClipData::Rate;
    float gain = std::min({1.f, recovered, _loudest / std::max(peak, _loudest)});
    Glide glide{_gain, gain, quick};
    for (size_t i = 0; i < samples.size(); i++) samples[i] = std::clamp(samples[i] * glide.At(i), -_loudest, _loudest);
    _gain = gain;
  }

 private:
  float _loudest, _gain = 1;
};

// The output is open only while something can be heard, and for a moment after, because it keeps the machine awake.
class Sounds : public Listener {
 public:
  Sounds() {
    Listen(Program::OnPaused, [this](bool isPaused) {
      Pause(isPaused);
      OpenIfHeard();
    });
  }
  ~Sounds() {
    Pause(true);
    if (_output) SDL_Delay(2 * 1000 * SamplesAtOnce / SoundClipData::Rate);  // until everything has faded
    CloseOutput();
  }

  bool HasChannel(const std::string& channel) const { return _gains.contains(channel); }

  int Play(Voice voice) {
    if (Screen::HasWindow()) Prepare(voice.Clip.Data());
    voice.End = Clock::RealTime() + voice.Clip.Seconds();
    {
      std::scoped_lock lock(_mutex);
      Forget();
      _voices[++_last] = std::move(voice);
    }
    OpenIfHeard();
    return _last;
  }
  void Stop(int id) {
    std::scoped_lock lock(_mutex);
    if (auto voice = _voices.find(id); voice != _voices.end()) voice->second.Stop();
  }
  void StopAll() {
    std::scoped_lock lock(_mutex);
    for (auto& [id, voice] : _voices) voice.Stop();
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
    std::vector<float> all(count), effects(count);
    for (auto& [id, voice] : _voices) Add(voice, voice.IsEffect() ? effects : all);
    _effects.Apply(effects);
    for (size_t i = 0; i < count; i++) all[i] += effects[i];
    _all.Apply(all);
    return all;
  }

 private:
  // 0 if it is too quiet to hear.
  float LoudnessOf(const Voice& voice) const {
    constexpr float inaudible = 0.002f;
    if (_isPaused || voice.IsStopped) return 0;
    float loudness = std::clamp(voice.Volume * _gains.at(voice.Channel), 0.f, 1.f);
    return loudness < inaudible ? 0 : loudness;
  }
  bool IsHeard() {
    std::scoped_lock lock(_mutex);
    Forget();
    return std::ranges::any_of(_voices, [this](auto& known) { return LoudnessOf(known.second) > 0; });
  }
  // Removes the sounds that are over, whether or not they could be heard.
  void Forget() {
    std::erase_if(_voices,
                  [this](auto& known) { return _output ? known.second.IsPlayedOut() : known.second.IsOver(); });
  }
  void Pause(bool isPaused) {
    std::scoped_lock lock(_mutex);
    _isPaused = isPaused;
  }

  void OpenIfHeard() {
    if (_output || _isWaiting || !Screen::HasWindow() || !IsHeard()) return;
    OpenOutput();
    if (_output)
      StartRoutine("Close", CloseWhenSilent());
    else
      StartRoutine("Wait", WaitForLoudspeaker());
  }
  Task<> CloseWhenSilent() {
    constexpr int patience = 20;  // seconds
    auto isPlugged = [this] { return SDL_GetAudioDeviceStatus(_output) != SDL_AUDIO_STOPPED; };
    for (int silent = 0; silent < patience && isPlugged(); silent++) {
      co_await RealSeconds(1);
      if (IsHeard()) silent = 0;
    }
    CloseOutput();
    OpenIfHeard();  // on another loudspeaker, if this one was unplugged
  }
  // A loudspeaker may be switched on later.
  Task<> WaitForLoudspeaker() {
    _isWaiting = true;
    co_await RealSeconds(60);
    _isWaiting = false;
    OpenIfHeard();
  }
  void CloseOutput() {
    if (!_output) return;
    SDL_CloseAudioDevice(_output);  // first, since it asks for samples until it is closed
    _output = 0;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  void OpenOutput() {
    SDL_AudioSpec wanted{.freq = SoundClipData::Rate, .format = AUDIO_F32SYS, .channels = 1, .samples = SamplesAtOnce};
    wanted.userdata = this;
    wanted.callback = [](void* self, Uint8* stream, int bytes) {
      auto samples = static_cast<Sounds*>(self)->Mix(bytes / sizeof(float));
      std::memcpy(stream, samples.data(), bytes);
    };
    bool hasDriver = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    bool isWorthTrying = hasDriver && (!_hasFailed || SDL_GetNumAudioDevices(0) != 0);
    if (isWorthTrying) _output = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (_output) {
      SDL_PauseAudioDevice(_output, 0);
      return;
    }
    if (!std::exchange(_hasFailed, true)) Log::Warning("[Mixer] There is no sound: {}", SDL_GetError());
    if (hasDriver) SDL_QuitSubSystem(SDL_INIT_AUDIO);  // otherwise it keeps looking for loudspeakers
  }

  // A sound that is not ready starts a moment later, since the loudspeaker cannot wait.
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
    if (voice.IsPlayedOut() || (_output && !data->HasSamples())) return;
    auto& samples = data->Samples();
    float loudness = LoudnessOf(voice), before = std::exchange(voice.Loudness, loudness);
    if (loudness == 0 && before == 0) {  // its time passes even so
      voice.Sample += sum.size();
      voice.Sample = voice.IsLoop ? voice.Sample % samples.size() : std::min(voice.Sample, samples.size());
      return;
    }
    constexpr size_t gentle = 512;  // samples
    Glide glide{voice.Sample == 0 ? loudness : before, loudness, gentle};
    for (size_t i = 0; i < sum.size(); i++) {
      if (voice.Sample == samples.size()) {
        if (!voice.IsLoop) return;
        voice.Sample = 0;
      }
      sum[i] += static_cast<float>(samples[voice.Sample++]) / INT16_MAX * glide.At(i);
    }
  }

  std::mutex _mutex;  // the loudspeaker runs on a thread of its own
  std::map<int, Voice> _voices;
  std::map<std::string, float> _gains;
  Limiter _effects{0.4f}, _all{0.95f};  // so that many short sounds at once are no louder than the music
  int _last = 0;
  SDL_AudioDeviceID _output = 0;
  bool _isPaused = false;
  bool _hasFailed = false, _isWaiting = false;  // to open an output, and to try again
};
Static<Sounds> s_sounds;

}  // namespace

void SetLevel(const std::string& channel, float decibels) { s_sounds->SetLevel(channel, decibels); }
void Reset() { s_sounds->StopAll(); }

int Play(const SoundClip& clip, const std::string& channel, float volume, bool isLoop) {
  if (!clip) return 0;
  if (s_sounds->HasChannel(channel)) return s_sounds->Play({clip, channel, volume, isLoop});
  Log::Error("[Mixer] There is no channel '{}' for {}", channel, clip.Data()->Address);
  return 0;
}
void Stop(int voice) { s_sounds->Stop(voice); }
void SetVolume(int voice, float volume) { s_sounds->SetVolume(voice, volume); }
bool IsPlaying(int voice) { return s_sounds->IsPlaying(voice); }
std::vector<float> Mix(size_t count) { return s_sounds->Mix(count); }

}  // namespace engine::Mixer
