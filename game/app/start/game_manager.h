#pragma once

#include "game/foundation/singleton.h"

// When the player leaves the game, all progress is sent to the server, so that another device can continue. When the
// player returns, or the device's clock has jumped, the clock is compared with the server's.
class GameManager : public Singleton<GameManager> {
 protected:
  void OnAwake() override;

 private:
  void OnPause(bool isPaused);
  void CheckClock(TimeSpan jump);
  Task<> RefuseWrongClock(TimeSpan jump);
  bool _isPaused = false, _isClockRefused = false;
};
