/*
 * Gives each channel a speaker of its own and plays sounds on it by name. Play hands over to
 * PlayThrough, which reads the sound's table row, drops the sound if its group is blocked, picks a
 * take and then blocks the group for a while. Loudness has two independent parts: the row's volume
 * belongs to the sound, and the mixer level of the channel follows the player's preferences.
 */
#include "game/app/services/sound_manager.h"

#include "game/app/assets/reference_containers.h"
#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/foundation/hashed_preferences.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"

void SoundManager::OnAwake() {
  for (auto channel : EnumValues<Channel>()) {
    auto& speaker = SceneObject::Create(EnumName(channel), &Object()).Add<Speaker>();
    speaker.Channel = EnumName(channel);
    _speakers[channel] = speaker;
    RestoreVolume(channel);
  }
}

void SoundManager::Play(Channel channel, const std::string& soundName, bool isLoop, bool isOneShot) {
  PlayThrough(**_speakers.Find(channel), channel, soundName, isLoop, isOneShot);
}

void SoundManager::PlayThrough(Speaker& speaker, Channel channel, const std::string& soundName, bool isLoop,
                               bool isOneShot) {
  auto row = DataContainer::Instance()->SoundDict.Find(soundName);
  // Sounds of one interval group silence one another. A blocked sound is dropped, not queued, and
  // since this comes before NextTake it does not use up a take.
  if (row && _blockedIntervalGroup.contains(row->IntervalGroup)) return;
  auto clip = SoundReferenceContainer::Instance().AudioClipDict.Get(NextTake(soundName, row ? row->Takes : 1));
  if (!clip) {
    Log::Error("[SoundManager] {} is not exist.", soundName);
    return;
  }
  speaker.Channel = EnumName(channel);
  // A loop overrides isOneShot. A one-shot carries its volume along and leaves the speaker's Clip,
  // IsLoop and Volume as they are, while the other branch replaces them.
  if (isOneShot && !isLoop) {
    speaker.PlayOnce(clip, row ? row->Volume : 1);
  } else {
    speaker.IsLoop = isLoop;
    speaker.Clip = clip;
    if (row) speaker.Volume = row->Volume;
    speaker.Play();
  }
  // Reached only by sounds that were played, so a missing clip blocks nothing.
  if (row && row->Interval > 0) StartRoutine(Block(row->IntervalGroup, row->Interval, row->Rest));
}

std::string SoundManager::NextTake(const std::string& soundName, int takes) {
  // With 3 takes, successive calls for "cup" give cup, cup_1, cup_2 and cup again. A single take
  // is not counted.
  int take = takes > 1 ? _played[soundName]++ % takes : 0;
  return take > 0 ? fmt::format("{}_{}", soundName, take) : soundName;
}

// The group is passed by value because the coroutine outlives the call that started it.
Task<> SoundManager::Block(std::string group, float interval, float rest) {
  _blockedIntervalGroup.insert(group);
  co_await Seconds(interval);
  // The interval always runs in full, but a touch cuts the rest short: with interval 1 and rest 5,
  // the group is blocked for 1 to 6 seconds.
  for (double end = Clock::Time() + rest; Clock::Time() < end && Input::Touches().empty();) co_await NextFrame();
  _blockedIntervalGroup.erase(group);
}

void SoundManager::DelayedPlay(Channel channel, const std::string& soundName, float delay, bool isLoop,
                               bool isOneShot) {
  // Copies the name, as the caller's string may be gone when the delay ends.
  After(Seconds(delay), [=, this] { Play(channel, soundName, isLoop, isOneShot); });
}

void SoundManager::PlayCafeBGM(int cafeIndex) {
  // An empty name leaves the current music playing.
  if (auto music = MusicFor(cafeIndex); !music.empty()) Play(Channel::BGM, music, true, false);
}

// The place decides first, so the Jazz buff changes the music only outside the roastery and the
// seasonal event, and only while the player's preference for it is on, which is the default.
std::string SoundManager::MusicFor(int cafeIndex) const {
  switch (SceneControl::CurrentPlace()) {
    case ScenePlace::Roastery:
      return "bgm_roastery";
    case ScenePlace::SeasonalEvent: {
      int season = GameLogic::SeasonalEvent().CurrentEnteredSeasonIndex;
      return season == 1 ? "bgm_christmas_01" : season == 2 ? "bgm_cherryblossom_01" : "";
    }
    default:
      break;
  }
  if (GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz) &&
      HashedPreferences::GetInt(SpeedBoostLogic::MusicPreference, 1))
    return "bgm_band_01";
  // Cafe 3 gives bgm_cafe_03.
  return DataContainer::Instance()->CafeDict.contains(cafeIndex) ? fmt::format("bgm_cafe_{:02}", cafeIndex) : "";
}

void SoundManager::SetVolume(Channel channel, float volume) {
  // Converts to decibels: 1 gives 0 dB, 0.5 about -6 dB. The floor of 0.001 turns 0 into -60 dB,
  // since the logarithm of 0 is minus infinity.
  Mixer::SetLevel(EnumName(channel), 20 * std::log10(std::max(volume, 0.001f)));
}

void SoundManager::RestoreVolume(Channel channel) {
  // Video follows the music settings, and the remaining channels follow those for effects. A
  // toggle that is off gives 0 but leaves the stored volume alone.
  bool isMusic = channel == Channel::BGM || channel == Channel::Video;
  bool isOn = Preferences::GetInt(isMusic ? "BGM_TOGGLE" : "SFX_TOGGLE", 1) == 1;
  SetVolume(channel, isOn ? Preferences::GetFloat(isMusic ? "BGM_VOL" : "SFX_VOL", 1) : 0);
}

void SoundManager::ApplyVolumePreferences() {
  // Video is absent here because VideoPlayerController raises and mutes it itself.
  for (auto channel : {Channel::BGM, Channel::SFX, Channel::Ambient}) RestoreVolume(channel);
}

void SoundManager::BackupAudioStatus() {
  for (auto& [channel, speaker] : _speakers)
    if (speaker->IsPlaying()) _audioSourceStatusControl.BackupAudioSourceStatus(*speaker);
}

void SoundManager::RestoreAudioStatus() {
  StartRoutine("Restore", _audioSourceStatusControl.RestoreAllAudioSourceStatusCoroutine());
}
