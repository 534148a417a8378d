/*
 * Plays sound effects through one speaker on the tower's object, for timelines that call these
 * methods by name. All of them go through Source(), so a stop silences what a loop started there.
 */
#include "game/cafe/towers/tower_sound_trigger.h"

#include "game/app/services/sound_manager.h"
#include "game/foundation/component_extension.h"

FIELDS(TowerSoundTrigger, TriggerSoundOnce, TriggerSoundLoop, TriggerSoundStop)

Speaker& TowerSoundTrigger::Source() { return ComponentExtension::GetOrAdd<Speaker>(Object()); }
void TowerSoundTrigger::TriggerSoundOnce(std::string soundName) {
  SoundManager::Instance()->PlayThrough(Source(), SoundChannel::SFX, soundName, false, true);
}
void TowerSoundTrigger::TriggerSoundLoop(std::string soundName) {
  SoundManager::Instance()->PlayThrough(Source(), SoundChannel::SFX, soundName, true, true);
}
void TowerSoundTrigger::TriggerSoundStop() { Source().Stop(); }
