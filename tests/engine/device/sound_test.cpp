/*
 * Tests sound from its written notes up to the opened audio output. Clips are measured sample by
 * sample, and the mixer is either asked for samples directly through Mixer::Mix or watched through
 * the state of SDL's audio devices. Time passes by steps of the program, so long waits cost no
 * real time. Mixer and program are shared by the whole process, so the tests that play something
 * start the program first.
 */
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/device/mixed_sound.h"

namespace {

// The frequency between two moments, in Hz: how often the sound crosses zero upwards.
double PitchBetween(const SoundClip& clip, double from, double to) {
  auto& samples = clip.Data()->Samples();
  int swings = 0;
  // This reads one sample beyond the last position, so the end must lie inside the clip. A tone of
  // 440 Hz crosses zero 352 times in 0.8 seconds, and 352 / 0.8 is 440 again. One crossing more or
  // less shifts the result by 1.25 Hz, which the tolerance of 3 covers.
  for (auto i = static_cast<size_t>(from * SoundClipData::Rate); i < to * SoundClipData::Rate; i++)
    swings += samples[i] < 0 && samples[i + 1] >= 0;
  return swings / (to - from);
}

bool IsOutputOpen() {
  // SDL numbers the devices of SDL_OpenAudioDevice from 2, as 1 belongs to the older
  // SDL_OpenAudio. A number without an open device is reported as stopped.
  constexpr SDL_AudioDeviceID first = 2, last = 16;
  for (auto output = first; output <= last; output++)
    if (SDL_GetAudioDeviceStatus(output) != SDL_AUDIO_STOPPED) return true;
  return false;
}
void PassSeconds(int seconds) {
  for (int second = 0; second < seconds; second++) Program::Step(1);
}

// At the default tempo of 60 a beat lasts one second, so lengths in the notes can be read as
// seconds.
SoundRecipe Recipe(const std::string& notes, float tempo = 60) {
  SoundRecipe recipe;
  recipe.Notes = notes;
  recipe.Tempo = tempo;
  return recipe;
}

}  // namespace

TEST(Sound, IsMadeFromItsNotes) {
  // One beat of A4, one of silence and two of C#5 make 4 seconds. The measured spans keep 0.1
  // seconds away from the borders between notes.
  SoundClip clip(Recipe("A4 - C#5:2"));
  EXPECT_EQ(clip.Seconds(), 4);
  EXPECT_NEAR(PitchBetween(clip, 0.1, 0.9), 440, 3);
  EXPECT_EQ(PitchBetween(clip, 1.1, 1.9), 0);
  EXPECT_NEAR(PitchBetween(clip, 2.1, 3.9), 554.4, 3);

  auto chord = Recipe("", 120);
  // The longest voice decides the length: 4 beats at 120 a minute are 2 seconds, while the C5 ends
  // after half a second.
  chord.Voices = {{SoundWave::Noise, 1, "C5"}, {SoundWave::Square, 9, "C3:4"}};
  EXPECT_EQ(SoundClip(chord).Seconds(), 2);
  // The loudest sample may be a negative one, so sizes are compared without their sign.
  auto isLouder = [](int a, int b) { return std::abs(a) < std::abs(b); };
  auto loudest = std::ranges::max(SoundClip(chord).Data()->Samples(), isLouder);
  EXPECT_EQ(std::abs(loudest), INT16_MAX) << "too loud, so all of it is made quieter";

  // The wrong notes are an unknown letter, a missing octave, two sharps, a length that is no
  // number, and a leading space.
  for (auto wrong : {"H4", "C", "C##4", "C4:x", " 4"})
    EXPECT_THROW(SoundClip(Recipe(wrong)), std::runtime_error) << wrong;
}

TEST(Mixer, OpensTheOutputOnlyWhileSomethingIsHeard) {
  // SDL reads these variables when it starts its video and audio, so they must be set before that.
  // The dummy drivers need neither a display nor a loudspeaker.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Program::Start("", testing::TempDir() + "mixer");
  Screen::OpenWindow();
  constexpr int patience = 30;
  constexpr float muted = -60;
  Mixer::SetLevel("Music", muted);
  // The clip lasts one second, so it must loop to be still playing after the minutes that follow.
  Mixer::Play(SoundClip(Recipe("C5")), "Music", 1, true);
  EXPECT_FALSE(IsOutputOpen());
  Mixer::SetLevel("Music", 0);
  PassSeconds(patience);
  EXPECT_TRUE(IsOutputOpen());
  Mixer::SetLevel("Music", muted);
  EXPECT_TRUE(IsOutputOpen()) << "it may be heard again at once";
  PassSeconds(patience);
  EXPECT_FALSE(IsOutputOpen());
  Mixer::SetLevel("Music", 0);
  // No step lies between raising the level and this check, so the output must open at once and not
  // at some later frame.
  EXPECT_TRUE(IsOutputOpen());
  // A pause counts like silence: the output closes after a while, and opens at once when the pause
  // ends.
  Program::OnPaused.Raise(true);
  PassSeconds(patience);
  EXPECT_FALSE(IsOutputOpen());
  Program::OnPaused.Raise(false);
  EXPECT_TRUE(IsOutputOpen());
  Program::End();
}

TEST(Mixer, FindsALoudspeakerThatIsSwitchedOnLater) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  // SDL has no driver of this name, so opening the output fails until the variable names the dummy
  // driver.
  setenv("SDL_AUDIODRIVER", "none", 1);
  Program::Start("", testing::TempDir() + "mixer");
  Screen::OpenWindow();
  Mixer::SetLevel("Music", 0);
  Mixer::Play(SoundClip(Recipe("C5")), "Music", 1, true);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  PassSeconds(30);
  EXPECT_FALSE(IsOutputOpen()) << "it only looks for one every minute";
  // Together with the 30 seconds before, this makes 61, just past the minute.
  PassSeconds(31);
  EXPECT_TRUE(IsOutputOpen());
}

// A click is a jump between two samples that is steeper than the tone itself.
TEST(Mixer, NeverClicks) {
  Program::Start("", testing::TempDir() + "mixer");
  float last = 0;
  auto steepest = [&] {
    float step = 0;
    // The last sample is carried over from call to call, so a jump at the border between two
    // blocks counts too.
    for (float sample : Mixer::Mix(1024)) step = std::max(step, std::abs(sample - std::exchange(last, sample)));
    return step;
  };
  Mixer::SetLevel("Music", 0);
  int music = Mixer::Play(SoundClip(Recipe("A4:9")), "Music", 0.5f, true);
  float usual = 0;
  // The undisturbed tone sets the measure, taken over nine blocks that include its start.
  for (int i = 0; i < 9; i++) usual = std::max(usual, steepest());
  // The order matters, as each change starts from the state that the one before has left: "loud
  // again" needs "muted", and "back" needs "minimised".
  const std::pair<const char*, Action> changes[] = {
      {"softer", [&] { Mixer::SetVolume(music, 0.1f); }},  {"muted", [] { Mixer::SetLevel("Music", -60); }},
      {"loud again", [] { Mixer::SetLevel("Music", 0); }}, {"minimised", [] { Program::OnPaused.Raise(true); }},
      {"back", [] { Program::OnPaused.Raise(false); }},    {"stopped", [&] { Mixer::Stop(music); }}};
  for (auto& [name, change] : changes) {
    change();
    EXPECT_LT(steepest(), usual * 1.1f) << name;
  }
  // The loop has already mixed one block after the stop. An exact 0 here means that the fade
  // reached silence within that block.
  EXPECT_EQ(steepest(), 0);
}

TEST(Mixer, PlaysSoundsToTheirEndAfterALateFrame) {
  Program::Start("", testing::TempDir() + "mixer");
  Mixer::SetLevel("Effects", 0);
  Mixer::Play(SoundClip(Recipe("A4")), "Effects", 1, false);
  // The step is longer than the clip of one second. The sound must still be there, because it ends
  // when its samples have been mixed and not when game time has passed.
  Program::Step(2);
  // The first call takes 0.9 seconds of the clip, the second its last 0.1 and then silence, and
  // the third finds nothing left.
  constexpr size_t nearlyAll = SoundClipData::Rate * 9 / 10;
  EXPECT_GT(std::ranges::max(Mixer::Mix(nearlyAll)), 0);
  EXPECT_GT(std::ranges::max(Mixer::Mix(SoundClipData::Rate)), 0);
  EXPECT_EQ(std::ranges::max(Mixer::Mix(SoundClipData::Rate)), 0);
}

TEST(Mixer, CompressesEffectsButNotMusic) {
  Program::Start("", testing::TempDir() + "mixer");
  Mixer::SetLevel("Music", 0);
  // Both clips go to the same channel with the same volume of 0.8, so the difference comes from
  // their length: one second peaks at 0.4, twenty seconds at 0.8.
  for (auto& [notes, loudest] : std::map<std::string, float>{{"C5", 0.4f}, {"C5:20", 0.8f}}) {
    Mixer::Play(SoundClip(Recipe(notes)), "Music", 0.8f, false);
    EXPECT_NEAR(std::ranges::max(Mixer::Mix(4410)), loudest, 0.02) << notes;
    Mixer::Reset();
    // This second is thrown away, so that nothing left over from the reset sound is measured in
    // the next round.
    Mixer::Mix(SoundClipData::Rate);
  }
}

TEST(Mixer, PlaysNothingThatCannotBeMuted) {
  Program::Start("", testing::TempDir() + "mixer");
  Listener log;
  std::string told;
  log.Listen(Log::OnWritten, [&](LogLevel, const std::string& text) { told = text; });
  // The speaker was given no channel. It must say so in the log and stay silent, as no level could
  // turn it down.
  SceneObject::Create("Speaker").Add<Speaker>().PlayOnce(SoundClip(Recipe("C5")));
  EXPECT_NE(told.find("no channel"), std::string::npos) << told;
  EXPECT_EQ(std::ranges::max(Mixer::Mix(4410)), 0);
}

TEST(Speaker, PlaysAsLongAsTheClip) {
  Program::Start(testing::TempDir() + "none", testing::TempDir() + "speaker");
  SoundClip second(Recipe("C5"));
  auto& speaker = SceneObject::Create("Speaker").Add<Speaker>();
  Mixer::SetLevel(speaker.Channel = "Effects", 0);
  speaker.Clip = second;
  speaker.Play();
  // A sound played once beside the clip must not count for IsPlaying: it lasts nine seconds, yet
  // the speaker is done after the one second of its clip.
  speaker.PlayOnce(SoundClip(Recipe("C5:9")));
  EXPECT_TRUE(speaker.IsPlaying());
  // Nine steps of 0.1 stop just short of the clip's second, and the following 0.2 leads past it to
  // 1.1.
  for (int i = 0; i < 9; i++) Program::Step(0.1);
  EXPECT_TRUE(speaker.IsPlaying());
  Program::Step(0.2);
  EXPECT_FALSE(speaker.IsPlaying());

  speaker.IsLoop = true;
  speaker.Play();
  Program::Step(5);
  EXPECT_TRUE(speaker.IsPlaying());
  // A looping clip has no end of its own, so it is ended from outside: first by a reset of the
  // mixer, then by switching off its object.
  Mixer::Reset();
  EXPECT_FALSE(speaker.IsPlaying());
  speaker.Play();
  speaker.Object().SetActive(false);
  EXPECT_FALSE(speaker.IsPlaying());
  Program::End();
}

TEST(Mixer, KeepsABurstOfEffectsAsLoudAsTheMusic) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "mixer");
  for (auto channel : {"Music", "Effects"}) Mixer::SetLevel(channel, 0);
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
    // The sum of squares divided by the number of samples is the mean power. A steady 0.1, for
    // example, gives 0.01 and so -20 decibels.
    return 10 * std::log10(sum / SoundClipData::Rate);
  };
  auto burst = [] {
    // Random::Int leaves out its upper bound, so this is 0 or 1. Each of the four sounds starts in
    // about half of the 60 frames, some 120 sounds in the second.
    for (auto sound : {"MouseCoinGet", "Collectee_0", "SetUp", "UpgradeButton"})
      if (Random::Int(0, 2)) Mixer::Play(Assets::Get<SoundClip>(sound), "Effects", 1, false);
  };
  double effects = loudnessOf(burst);
  Mixer::Reset();
  Mixer::Play(Assets::Get<SoundClip>("bgm_cafe_01"), "Music", 1, true);
  EXPECT_NEAR(effects, loudnessOf([] {}), 4);
  // Burst and music now play together. The loudness is dropped, as this run is about the check for
  // clipping inside the loop.
  loudnessOf(burst);
  Program::End();
}
