#include "game/devtools/gallery/animation_relays.h"

#include "game/app/services/sound_manager.h"

FIELDS(AnimatorEventBoolSetter, TargetAnimator, SetBoolParameter)
FIELDS(AnimatorEventSoundTrigger, PlaySound)
FIELDS(DummyEventReceiver, UpdateTexture)
FIELDS(AnimationStateBehaviour, State, MethodName)
FIELDS(AnimationStateEnterBehaviour)
FIELDS(AnimationEndBehaviour)

void AnimatorEventBoolSetter::SetBoolParameter(std::string parameterAndValue) {
  if (!TargetAnimator) {
    Log::Warning("[AnimatorEventBoolSetter] {} has no target animator", Object().Name);
    return;
  }
  if (std::ranges::count(parameterAndValue, ':') != 1) {
    Log::Warning("[AnimatorEventBoolSetter] expected ParameterName:Value, not {}", parameterAndValue);
    return;
  }
  auto colon = parameterAndValue.find(':');
  auto value = parameterAndValue.substr(colon + 1);
  std::ranges::transform(value, value.begin(), [](unsigned char letter) { return std::tolower(letter); });
  if (value == "true" || value == "false")
    TargetAnimator->Set(parameterAndValue.substr(0, colon), value == "true" ? 1 : 0);
  else
    Log::Warning("[AnimatorEventBoolSetter] the value is no bool: {}", value);
}

void AnimatorEventSoundTrigger::PlaySound(std::string soundName) {
  SoundManager::Instance()->Play(SoundManager::Channel::SFX, soundName, false, true);
}

void AnimationStateBehaviour::Created() {
  auto animator = Object().Get<Animator>();
  if (!animator) throw std::runtime_error("it needs an animator beside it");
  Listen(animator->OnState, [this](const std::string& state) {
    if (IsDue(std::exchange(_lastState, state), state)) Object().Call(MethodName);
  });
}
