/*
 * Turns written notes into samples, without any recorded sound. Making a clip only parses the
 * recipe: each voice becomes notes with a pitch, a start and a length, and the longest voice sets
 * the clip's length. The samples are computed when they are first asked for, by adding all notes
 * into one buffer and scaling it to 16 bits.
 */
#include "engine/assets/asset_tag.h"

#include <random>

namespace engine {
namespace {

Asset ReadSound(const FileElement& tag) {
  SoundRecipe recipe;
  ReadRecord(tag, &recipe, typeid(recipe));
  return SoundClip(recipe);
}
ASSET_TAG("sound", SoundClip, ReadSound)

double PitchOf(const std::string& name) {
  static const std::string letters = "C D EF G A B";  // each a semitone above the one before
  // A space is ruled out first, because it occurs in `letters` and would be found as a tone.
  auto tone = name.empty() || name[0] == ' ' ? std::string::npos : letters.find(name[0]);
  bool isChanged = name.size() == 3 && (name[1] == '#' || name[1] == 'b');
  if (tone == std::string::npos || (name.size() != 2 && !isChanged) || !std::isdigit(name.back()))
    throw std::runtime_error(fmt::format("'{}' is no note", name));
  // Counts semitones from C0. C#5 is 0 + 1 + 60 = 61, four above the 57 of A4, which gives about
  // 554 Hz.
  int above = static_cast<int>(tone) + (isChanged ? (name[1] == '#' ? 1 : -1) : 0) + 12 * (name.back() - '0');
  constexpr int a4 = 9 + 12 * 4;
  return 440 * std::exp2((above - a4) / 12.0);
}

void AddVoice(SoundClipData& clip, const SoundVoice& voice, double beat) {
  double time = 0;
  for (auto& word : ReadWords(voice.Notes)) {
    auto colon = word.find(':');
    // The number after the colon counts beats, and without one the note lasts a single beat. With
    // a beat of 0.5 seconds, "A4:2" lasts 1 second, and "-:2" is a rest that only moves the time
    // on.
    double seconds = beat * (colon == std::string::npos ? 1 : ReadNumber(word.substr(colon + 1)));
    if (auto name = word.substr(0, colon); name != "-")
      clip.Notes.push_back({voice.Wave, voice.Volume, PitchOf(name), time, seconds});
    time += seconds;
  }
  clip.Seconds = std::max(clip.Seconds, time);
}

// The wave's value, from -1 to 1, at this fraction of its period.
double WaveAt(SoundWave wave, double part) {
  switch (wave) {
    case SoundWave::Triangle:
      return 4 * std::abs(part - 0.5) - 1;
    case SoundWave::Square:
      return part < 0.5 ? 1 : -1;
    case SoundWave::Saw:
      return 2 * part - 1;
    default:
      return std::sin(2 * std::numbers::pi * part);
  }
}

constexpr double Ringing = 0.08;  // seconds that a note rings on into the next

// A note is struck and fades, like a music box. Noise sounds like a brush on a drum.
double LoudnessAt(SoundWave wave, double time, double seconds) {
  constexpr double rise = 0.004;
  double struck = wave == SoundWave::Noise ? std::exp(-25 * time) : 0.25 + 0.75 * std::exp(-4 * time);
  // The smallest of the three limits applies: the rise at the start, full loudness, and the fade
  // to 0 at the end. A very short note fades over its second half, so that the fade never takes up
  // the whole note.
  return struck * std::min({1.0, time / rise, (seconds - time) / std::min(Ringing, seconds / 2)});
}

void Sound(const SoundClipData::Note& note, std::vector<float>& sum) {
  constexpr int changes = 8;  // of the noise in one period: high notes hiss, low ones rumble
  auto start = static_cast<size_t>(note.Start * SoundClipData::Rate);
  // The last note has no room to ring on past the end of the buffer. Its length is taken from the
  // shortened count, so it still fades to 0 instead of breaking off.
  auto count = std::min(static_cast<size_t>((note.Seconds + Ringing) * SoundClipData::Rate), sum.size() - start);
  double seconds = static_cast<double>(count) / SoundClipData::Rate;
  // The fixed seed makes a noise sound the same each time.
  std::minstd_rand random(1);
  double level = 0, lastChange = -1;
  for (size_t i = 0; i < count; i++) {
    double time = static_cast<double>(i) / SoundClipData::Rate, swings = time * note.Pitch;
    if (note.Wave != SoundWave::Noise) {
      level = WaveAt(note.Wave, swings - std::floor(swings));
    } else if (double change = std::floor(swings * changes); change != lastChange) {
      // The level is held between changes. At a pitch of 440 it changes 3520 times a second.
      lastChange = change;
      level = 2.0 * random() / std::minstd_rand::max() - 1;
    }
    sum[start + i] += static_cast<float>(level * LoudnessAt(note.Wave, time, seconds) * note.Volume);
  }
}

}  // namespace

FIELDS(SoundVoice, Wave, Volume, Notes)
FIELDS(SoundRecipe, Tempo, Voices)

SoundClip::SoundClip(const SoundRecipe& recipe) : SoundClip(std::make_shared<SoundClipData>()) {
  // Checked before the tempo is divided by.
  if (recipe.Tempo <= 0) throw std::runtime_error("a sound needs a tempo");
  // The recipe is itself a voice, and its own notes sound together with those of Voices, all
  // starting at 0.
  AddVoice(*_data, recipe, 60 / recipe.Tempo);
  for (auto& voice : recipe.Voices) AddVoice(*_data, voice, 60 / recipe.Tempo);
}

double SoundClip::Seconds() const { return _data ? _data->Seconds : 0; }

const std::vector<int16_t>& SoundClipData::Samples() {
  // The mixer may ask from a worker and from the loudspeaker's thread. The first call makes the
  // samples and any other waits for it.
  std::call_once(_made, [this] {
    std::vector<float> sum(static_cast<size_t>(Seconds * Rate) + 1);
    for (auto& note : Notes) Sound(note, sum);
    // Starting at 1 leaves quieter sounds as they are. A peak of 1.6 divides every level by 1.6,
    // so each fits into 16 bits.
    float loudest = 1;  // if it gets any louder, the whole sound is turned down
    for (float level : sum) loudest = std::max(loudest, std::abs(level));
    _samples.reserve(sum.size());
    for (float level : sum) _samples.push_back(static_cast<int16_t>(level / loudest * INT16_MAX));
    // Set last, so that whoever sees it finds the samples complete.
    _hasSamples = true;
  });
  return _samples;
}

}  // namespace engine
