#include <gtest/gtest.h>

#include "engine/device/mixed_sound.h"

#include "game/app/services/sound_manager.h"
#include "tests/late_game.h"

// Sales go on all day, so a chime for each one would be a nuisance, above all while the player is away.
TEST(SoundManagerTest, SaleChimesAreLimitedAndVaried) {
  LateGame game;
  game.Begin({.Towers = 0});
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
      game.RunSeconds(1);
    }
    return heard;
  };
  game.RunSeconds(10);
  for (auto channel : {SoundChannel::BGM, SoundChannel::SFX}) SoundManager::Instance()->SetVolume(channel, 0);
  Mixer::Mix(SoundClipData::Rate);
  EXPECT_NEAR(heardInAMinute(false), 6, 2);
  EXPECT_GT(heardInAMinute(true), 15);
  EXPECT_GT(chimes.size(), 4);
}
