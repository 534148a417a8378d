#pragma once

#include "game/foundation/singleton.h"
#include "game/save/change_event_type.h"
#include "game/save/save_data_name.h"

// Announces changes of the player's progress: once at the end of a frame, but at once for a showcase's menus. The
// second value holds the details of the change, such as TowerEventArgs.
class SaveDataModelChangeTracker : public Singleton<SaveDataModelChangeTracker> {
 public:
  Event<ChangeEventType, std::any> OnChanged;
  Event<SaveDataName> OnTableChanged;  // at the end of a frame, for any change

  void Initialize();
  void Dispose();
};
