#pragma once

#include "game/foundation/singleton.h"

// Knows how long the player was away. The start-up creates it when the save is loaded.
class OfflineTimer : public Singleton<OfflineTimer> {
 public:
  int GetOfflineSeconds() const { return _offlineSeconds; }
  static int SecondsSinceLeaving();  // according to the save
  void SaveLeaveTime() const;

 protected:
  void OnAwake() override;
  void OnDestroySingleton() override;

 private:
  std::string _timerKey;  // of the cafe in which the session began
  int _offlineSeconds = 0;
};
