#include <SDL.h>
#include <SDL_mixer.h>

namespace engine::Mixer {
namespace {

// Sounds are heard only with a window. Their time passes by the clock, heard or not.
class Output {
 public:
  Output() {
    if (!Screen::HasWindow()) return;
    _isOpen = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
              Mix_OpenAudioDevice(SoundClipData::Rate, AUDIO_S16SYS, 1, 1024, nullptr, 0) == 0;
    if (_isOpen)
      Mix_AllocateChannels(32);
    else
      Log::Warning("[Mixer] There is no sound: {}", SDL_GetError());
  }
  ~Output() {
    if (!_isOpen) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  bool IsOpen() const { return _isOpen; }

 private:
  bool _isOpen = false;
};

struct Voice {
  SoundClip Clip;
  std::string Channel;
  float Volume = 1;
  bool IsLoop = false;
  double End = 0;
  int Place = -1;  // in the output
  Mix_Chunk Chunk{};
  bool IsOver() const { return !IsLoop && Clock::RealTime() >= End; }
  bool IsHeard() const { return Place >= 0 && Mix_Playing(Place) && Mix_GetChunk(Place) == &Chunk; }
};

class Sounds : public Listener {
 public:
  Sounds() {
    Listen(Program::OnPaused, [this](bool isPaused) {
      if (_output.IsOpen()) {
        if (isPaused)
          Mix_Pause(-1);
        else
          Mix_Resume(-1);
      }
    });
  }
  ~Sounds() { StopAll(); }

  int Play(Voice voice) {
    std::erase_if(_voices, [](auto& known) { return known.second.IsOver() && !known.second.IsHeard(); });
    auto data = voice.Clip.Data();
    voice.End = Clock::RealTime() + data->Seconds;
    int id = ++_last;
    _voices[id] = std::move(voice);
    if (!_output.IsOpen()) return id;
    constexpr double quicklyMade = 1;
    if (data->HasSamples() || data->Seconds <= quicklyMade)
      Sound(id);
    else
      Listen(OnWorker([data] { data->Samples(); }), [this, id] { Sound(id); });
    return id;
  }
  void Stop(int id) {
    auto known = _voices.find(id);
    if (known == _voices.end()) return;
    Silence(known->second);
    _voices.erase(known);
  }
  void StopAll() {
    for (auto& known : _voices) Silence(known.second);
    _voices.clear();
  }
  Voice* Find(int id) {
    auto known = _voices.find(id);
    return known == _voices.end() || known->second.IsOver() ? nullptr : &known->second;
  }
  void SetLevel(const std::string& channel, float decibels) {
    _gains[channel] = std::pow(10.f, decibels / 20);
    for (auto& known : _voices) SetLoudness(known.second);
  }
  void SetLoudness(const Voice& voice) {
    auto gain = _gains.find(voice.Channel);
    float loudness = voice.Volume * (gain == _gains.end() ? 1 : gain->second);
    if (voice.IsHeard()) Mix_Volume(voice.Place, static_cast<int>(std::clamp(loudness, 0.f, 1.f) * MIX_MAX_VOLUME));
  }

 private:
  void Sound(int id) {
    auto voice = Find(id);
    if (!voice) return;
    auto& samples = voice->Clip.Data()->Samples();
    voice->Chunk = {.abuf = reinterpret_cast<Uint8*>(const_cast<int16_t*>(samples.data())),
                    .alen = static_cast<Uint32>(samples.size() * sizeof(int16_t)),
                    .volume = MIX_MAX_VOLUME};
    voice->Place = Mix_PlayChannel(-1, &voice->Chunk, voice->IsLoop ? -1 : 0);
    SetLoudness(*voice);
  }
  static void Silence(const Voice& voice) {
    if (voice.IsHeard()) Mix_HaltChannel(voice.Place);
  }

  Output _output;
  std::map<int, Voice> _voices;
  std::map<std::string, float> _gains;
  int _last = 0;
};
Static<Sounds> s_sounds;

}  // namespace

void SetLevel(const std::string& channel, float decibels) { s_sounds->SetLevel(channel, decibels); }
void Reset() { s_sounds->StopAll(); }

int Play(const SoundClip& clip, const std::string& channel, float volume, bool isLoop) {
  return clip ? s_sounds->Play({clip, channel, volume, isLoop}) : 0;
}
void Stop(int voice) { s_sounds->Stop(voice); }
void SetVolume(int voice, float volume) {
  auto found = s_sounds->Find(voice);
  if (found && std::exchange(found->Volume, volume) != volume) s_sounds->SetLoudness(*found);
}
bool IsPlaying(int voice) { return s_sounds->Find(voice); }

}  // namespace engine::Mixer
