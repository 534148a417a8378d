#pragma once

#include "game/foundation/singleton.h"

// Knows how long the game was away. The start-up makes it when the save is loaded.
class OfflineTimer : public Singleton<OfflineTimer> {
 public:
  int GetOfflineSeconds() const { return _offlineSeconds; }
  static int SecondsSinceLeaving();  // by the save
  void SaveLeaveTime() const;

 protected:
  void OnAwake() override;
  void OnDestroySingleton() override;

 private:
  std::string _timerKey;  // of the cafe in which it began
  int _offlineSeconds = 0;
};
