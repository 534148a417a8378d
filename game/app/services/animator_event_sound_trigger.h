#pragma once

// Lets timelines play sounds of the sound table: <call method="PlaySound(Footstep)"/>.
class AnimatorEventSoundTrigger : public Component {
 public:
  void PlaySound(std::string soundName);
};
