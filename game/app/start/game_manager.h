#pragma once

#include "game/foundation/singleton.h"

// When the player leaves the game, all progress goes to the server: another device may go on with it. On coming back,
// the device's clock must still agree with the server's.
class GameManager : public Singleton<GameManager> {
 protected:
  void OnAwake() override;

 private:
  void OnPause(bool isPaused);
  Task<> CheckClock();
  bool _isPaused = false;
  Routine _checkingClock;  // its popup ends in the restart
};
