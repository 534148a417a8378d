#pragma once

#include "game/foundation/singleton.h"

// When the player leaves the game, all progress goes to the server: another device may go on with it. On coming back,
// and whenever the device's clock has jumped, it must still agree with the server's.
class GameManager : public Singleton<GameManager> {
 protected:
  void OnAwake() override;

 private:
  void OnPause(bool isPaused);
  void CheckClock(TimeSpan jump);
  Task<> RefuseWrongClock(TimeSpan jump);
  bool _isPaused = false, _isClockRefused = false;
};
