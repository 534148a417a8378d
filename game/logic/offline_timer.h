#pragma once

#include "game/foundation/singleton.h"

// Knows how long the game was away. It begins with the first cafe, after the save was loaded.
class OfflineTimer : public Singleton<OfflineTimer> {
 public:
  int GetOfflineSeconds() const { return _offlineSeconds; }

 protected:
  void OnStart() override;
  void OnDestroySingleton() override;

 private:
  void SaveLeaveTime() const;

  std::string _timerKey;  // of the cafe in which it began
  int _offlineSeconds = 0;
};
