/*
 * Forwards each sound name from a timeline to the sound manager's SFX channel.
 */
#include "game/app/services/animator_event_sound_trigger.h"

#include "game/app/services/sound_manager.h"

FIELDS(AnimatorEventSoundTrigger, PlaySound)

void AnimatorEventSoundTrigger::PlaySound(std::string soundName) {
  SoundManager::Instance()->Play(SoundManager::Channel::SFX, soundName, false, true);
}
