#pragma once

namespace engine {

ENUM(SoundWave, Sine, Triangle, Square, Saw, Noise)

// A line of notes, such as "C5 F#5:2 - G5": note:beats, a dash rests.
struct SoundVoice {
  SoundWave Wave = SoundWave::Sine;
  float Volume = 1;
  std::string Notes;
};

// A <sound> of content/sounds.
struct SoundRecipe : SoundVoice {
  float Tempo = 120;  // beats in a minute
  std::vector<SoundVoice> Voices;
};

struct SoundClipData;
struct SoundClip : AssetHandle<SoundClipData> {
  using AssetHandle::AssetHandle;
  explicit SoundClip(const SoundRecipe& recipe);  // throws on an invalid note
  double Seconds() const;
};

struct SoundClipData : AssetData {
  static constexpr int Rate = 44100;

  struct Note {
    SoundWave Wave;
    float Volume;
    double Pitch, Start, Seconds;
  };
  std::vector<Note> Notes;
  double Seconds = 0;

  bool HasSamples() const { return _hasSamples; }
  const std::vector<int16_t>& Samples();  // may be called from any thread; the first call computes them

 private:
  std::once_flag _made;
  std::atomic<bool> _hasSamples = false;
  std::vector<int16_t> _samples;
};

}  // namespace engine
