#pragma once

#include "game/foundation/singleton.h"

// Some players never close the game. So each new day fetches everything that is otherwise only fetched at the start.
class NewDay : public Singleton<NewDay> {
 protected:
  void OnAwake() override;

 private:
  void Begin();
  Task<> MeetOthers();
};
