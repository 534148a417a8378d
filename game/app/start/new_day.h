#pragma once

#include "game/foundation/singleton.h"

// Who never closes the game never starts it anew. So each day that begins brings what else only a start would bring.
class NewDay : public Singleton<NewDay> {
 protected:
  void OnAwake() override;

 private:
  void Begin();
};
