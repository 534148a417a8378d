/*
 * Connects animations with sounds and with methods of their object. The state behaviours share one
 * listener, and their subclasses decide which change of state counts.
 */
#include "game/devtools/gallery/animation_relays.h"

#include "game/app/services/sound_manager.h"

FIELDS(AnimatorEventSoundTrigger, PlaySound)
FIELDS(DummyEventReceiver, UpdateTexture)
FIELDS(AnimationStateBehaviour, State, MethodName)
FIELDS(AnimationStateEnterBehaviour)
FIELDS(AnimationEndBehaviour)

void AnimatorEventSoundTrigger::PlaySound(std::string soundName) {
  SoundManager::Instance()->Play(SoundManager::Channel::SFX, soundName, false, true);
}

void AnimationStateBehaviour::Created() {
  auto animator = Object().Get<Animator>();
  if (!animator) throw std::runtime_error("it needs an animator beside it");
  Listen(animator->OnState, [this](const std::string& state) {
    // Stores the new state and passes on the old one, so IsDue sees both sides of the change.
    if (IsDue(std::exchange(_lastState, state), state)) Object().Call(MethodName);
  });
}
