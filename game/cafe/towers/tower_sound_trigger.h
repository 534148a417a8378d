#pragma once

// Lets the timelines of a tower play sounds by a speaker of its own: <call method="TriggerSoundLoop(Drip)"/>.
class TowerSoundTrigger : public Component {
 public:
  void TriggerSoundOnce(std::string soundName), TriggerSoundLoop(std::string soundName), TriggerSoundStop();

 private:
  Speaker& Source();
};
