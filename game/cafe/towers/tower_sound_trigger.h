#pragma once

// Lets the timelines of a tower play sounds through its own speaker: <call method="TriggerSoundLoop(Drip)"/>.
class TowerSoundTrigger : public Component {
 public:
  void TriggerSoundOnce(std::string soundName);
  void TriggerSoundLoop(std::string soundName);
  void TriggerSoundStop();

 private:
  Speaker& Source();
};
