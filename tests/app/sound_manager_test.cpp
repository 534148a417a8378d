#include <gtest/gtest.h>

#include "engine/device/mixed_sound.h"

#include "game/app/services/sound_manager.h"
#include "tests/late_game.h"

namespace {

// Only the sounds that a test plays on the ambient channel can be heard.
struct SoundManagerTest : testing::Test {
  LateGame Game;
  SoundManagerTest() {
    Game.Begin({.Towers = 0});
    Game.RunSeconds(10);
    for (auto channel : {SoundChannel::BGM, SoundChannel::SFX}) SoundManager::Instance()->SetVolume(channel, 0);
    Mixer::Mix(SoundClipData::Rate);
  }
};

// Sales go on all day, so a chime for each one would be a nuisance, above all while the player is away.
TEST_F(SoundManagerTest, SaleChimesAreLimitedAndVaried) {
  std::set<std::vector<float>> chimes;
  auto heardInAMinute = [&](bool isTouched) {
    int heard = 0;
    for (int second = 0; second < 60; second++) {
      SoundManager::Instance()->Play(SoundChannel::Ambient, "CoinGet");
      if (isTouched) PlayScript::Touch({0, 0});
      auto sound = Mixer::Mix(SoundClipData::Rate);
      if (std::ranges::max(sound) > 0) {
        chimes.insert(sound);
        heard++;
      }
      Game.RunSeconds(1);
    }
    return heard;
  };
  EXPECT_NEAR(heardInAMinute(false), 6, 2);
  EXPECT_GT(heardInAMinute(true), 15);
  EXPECT_GT(chimes.size(), 4);
}

// Rewards fly in by the dozen, and a held button buys many levels a second.
TEST_F(SoundManagerTest, ManyEqualSoundsAreNoLouderThanOne) {
  constexpr float quiet = 0.1f;  // so that the mixer does not turn it down
  SoundManager::Instance()->SetVolume(SoundChannel::Ambient, quiet);
  auto loudest = [&](const std::string& sound, int times) {
    constexpr int frames = 30;  // in a second
    float peak = 0;
    for (int frame = 0; frame < frames; frame++) {
      if (frame < times) SoundManager::Instance()->Play(SoundChannel::Ambient, sound);
      peak = std::max(peak, std::ranges::max(Mixer::Mix(SoundClipData::Rate / frames)));
      Program::Step(1.0 / frames);
    }
    return peak;
  };
  for (auto sound : {"Collectee_0", "Collectee_1", "UpgradeButton"})
    EXPECT_LT(loudest(sound, 20), 1.3f * loudest(sound, 1)) << sound;
}

}  // namespace
