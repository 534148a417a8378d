#include "game/cafe/towers/tower_sound_trigger.h"

#include "game/app/services/sound_manager.h"

FIELDS(TowerSoundTrigger, TriggerSoundOnce, TriggerSoundLoop, TriggerSoundStop)

Speaker& TowerSoundTrigger::Source() {
  auto speaker = Object().Get<Speaker>();
  return speaker ? *speaker : Object().Add<Speaker>();
}
void TowerSoundTrigger::TriggerSoundOnce(std::string soundName) {
  SoundManager::Instance()->PlayThrough(Source(), SoundChannel::SFX, soundName, false, true);
}
void TowerSoundTrigger::TriggerSoundLoop(std::string soundName) {
  SoundManager::Instance()->PlayThrough(Source(), SoundChannel::SFX, soundName, true, true);
}
void TowerSoundTrigger::TriggerSoundStop() { Source().Stop(); }
