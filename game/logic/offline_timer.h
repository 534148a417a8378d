#pragma once

#include "game/foundation/singleton.h"

// Knows how long the game was away. The start-up makes it when the save is loaded.
class OfflineTimer : public Singleton<OfflineTimer> {
 public:
  int GetOfflineSeconds() const { return _offlineSeconds; }
  int TakeOfflineSeconds(int cafeIndex, int seatIndex);  // for a manager's rest: once for each seat, then 0
  void SaveLeaveTime() const;  // also with what counts down, for a game that is killed says no goodbye

 protected:
  void OnAwake() override;
  void OnDestroySingleton() override;

 private:
  std::string _timerKey;  // of the cafe in which it began
  int _offlineSeconds = 0;
  std::set<std::pair<int, int>> _restedSeats;
};
