#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/device/mixed_sound.h"

namespace {

// How often the sound goes through zero upwards in a second, between two moments.
double PitchBetween(const SoundClip& clip, double from, double to) {
  auto& samples = clip.Data()->Samples();
  int swings = 0;
  for (auto i = static_cast<size_t>(from * SoundClipData::Rate); i < to * SoundClipData::Rate; i++)
    swings += samples[i] < 0 && samples[i + 1] >= 0;
  return swings / (to - from);
}

SoundRecipe Recipe(const std::string& notes, float tempo = 60) {
  SoundRecipe recipe;
  recipe.Notes = notes;
  recipe.Tempo = tempo;
  return recipe;
}

}  // namespace

TEST(Sound, IsMadeFromItsNotes) {
  SoundClip clip(Recipe("A4 - C#5:2"));
  EXPECT_EQ(clip.Seconds(), 4);
  EXPECT_NEAR(PitchBetween(clip, 0.1, 0.9), 440, 3);
  EXPECT_EQ(PitchBetween(clip, 1.1, 1.9), 0);
  EXPECT_NEAR(PitchBetween(clip, 2.1, 3.9), 554.4, 3);

  auto chord = Recipe("", 120);
  chord.Voices = {{SoundWave::Noise, 1, "C5"}, {SoundWave::Square, 9, "C3:4"}};
  EXPECT_EQ(SoundClip(chord).Seconds(), 2);
  auto isLouder = [](int a, int b) { return std::abs(a) < std::abs(b); };
  auto loudest = std::ranges::max(SoundClip(chord).Data()->Samples(), isLouder);
  EXPECT_EQ(std::abs(loudest), INT16_MAX) << "too loud, so all of it is made quieter";

  for (auto wrong : {"H4", "C", "C##4", "C4:x", " 4"})
    EXPECT_THROW(SoundClip(Recipe(wrong)), std::runtime_error) << wrong;
}

TEST(Mixer, OpensTheOutputOnlyWhileSomethingIsHeard) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Program::Start("", testing::TempDir() + "mixer");
  Screen::OpenWindow();
  auto isOpen = [] {
    constexpr SDL_AudioDeviceID first = 2, last = 16;
    for (auto output = first; output <= last; output++)
      if (SDL_GetAudioDeviceStatus(output) != SDL_AUDIO_STOPPED) return true;
    return false;
  };
  auto wait = [] {
    for (int second = 0; second < 30; second++) Program::Step(1);
  };
  constexpr float muted = -60;
  Mixer::SetLevel("Music", muted);
  Mixer::Play(SoundClip(Recipe("C5")), "Music", 1, true);
  EXPECT_FALSE(isOpen());
  Mixer::SetLevel("Music", 0);
  wait();
  EXPECT_TRUE(isOpen());
  Mixer::SetLevel("Music", muted);
  EXPECT_TRUE(isOpen()) << "it may be heard again at once";
  wait();
  EXPECT_FALSE(isOpen());
  Mixer::SetLevel("Music", 0);
  EXPECT_TRUE(isOpen());
  Program::OnPaused.Raise(true);
  wait();
  EXPECT_FALSE(isOpen());
  Program::OnPaused.Raise(false);
  EXPECT_TRUE(isOpen());
  Program::End();
}

TEST(Speaker, PlaysAsLongAsTheClip) {
  Program::Start(testing::TempDir() + "none", testing::TempDir() + "speaker");
  SoundClip second(Recipe("C5"));
  auto& speaker = SceneObject::Create("Speaker").Add<Speaker>();
  speaker.Clip = second;
  speaker.Play();
  speaker.PlayOnce(SoundClip(Recipe("C5:9")));
  EXPECT_TRUE(speaker.IsPlaying());
  for (int i = 0; i < 9; i++) Program::Step(0.1);
  EXPECT_TRUE(speaker.IsPlaying());
  Program::Step(0.2);
  EXPECT_FALSE(speaker.IsPlaying());

  speaker.IsLoop = true;
  speaker.Play();
  Program::Step(5);
  EXPECT_TRUE(speaker.IsPlaying());
  Mixer::Reset();
  EXPECT_FALSE(speaker.IsPlaying());
  speaker.Play();
  speaker.Object().SetActive(false);
  EXPECT_FALSE(speaker.IsPlaying());
  Program::End();
}

TEST(Mixer, KeepsABurstOfEffectsAsLoudAsTheMusic) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "mixer");
  constexpr int frames = 60;
  auto loudnessOf = [](const std::function<void()>& play) {  // of a second, in decibels
    double sum = 0;
    for (int frame = 0; frame < frames; frame++) {
      play();
      for (float sample : Mixer::Mix(SoundClipData::Rate / frames)) {
        EXPECT_LT(std::abs(sample), 1) << "it clips";
        sum += sample * sample;
      }
    }
    return 10 * std::log10(sum / SoundClipData::Rate);
  };
  auto burst = [] {
    for (auto sound : {"CoinGet", "Collectee_0", "SetUp", "UpgradeButton"})
      if (Random::Int(0, 2)) Mixer::Play(Assets::Get<SoundClip>(sound), "Effects", 1, false);
  };
  double effects = loudnessOf(burst);
  Mixer::Reset();
  Mixer::Play(Assets::Get<SoundClip>("bgm_cafe_01"), "Music", 1, true);
  EXPECT_NEAR(effects, loudnessOf([] {}), 4);
  loudnessOf(burst);
  Program::End();
}
