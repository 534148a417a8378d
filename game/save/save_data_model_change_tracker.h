#pragma once

#include "game/foundation/singleton.h"
#include "game/save/change_event_type.h"

// Tells the game what of the player's progress has changed: once at the end of a frame, a showcase's menus at once.
// The second value is what comes with the change, such as TowerEventArgs.
class SaveDataModelChangeTracker : public Singleton<SaveDataModelChangeTracker> {
 public:
  Event<ChangeEventType, std::any> OnChanged;

  void Initialize();
  void Dispose();
};
