#pragma once

#include "game/foundation/singleton.h"
#include "game/save/change_event_type.h"
#include "game/save/save_data_name.h"

// Tells the game what of the player's progress has changed: once at the end of a frame, a showcase's menus at once.
// The second value is what comes with the change, such as TowerEventArgs.
class SaveDataModelChangeTracker : public Singleton<SaveDataModelChangeTracker> {
 public:
  Event<ChangeEventType, std::any> OnChanged;
  Event<SaveDataName> OnTableChanged;  // at the end of a frame, whatever it was

  void Initialize();
  void Dispose();
};
