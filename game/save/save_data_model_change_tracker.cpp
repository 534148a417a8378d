/*
 * Relays the controller's change events, taking each property type from either the immediate or
 * the settled event, so that no change is announced twice.
 */
#include "game/save/save_data_model_change_tracker.h"

#include "game/save/save_data_controller.h"

void SaveDataModelChangeTracker::Initialize() {
  // Without this, a second call would subscribe again and relay every change twice.
  EndAll();
  auto controller = SaveDataController::Instance();
  Listen(controller->OnPropertyChanged, [this](ChangeEventType type, const std::any& details) {
    if (type == ChangeEventType::Menu) OnChanged.Raise(type, details);
  });
  Listen(controller->OnPropertySettled, [this](ChangeEventType type, const std::any& details) {
    if (type != ChangeEventType::Menu) OnChanged.Raise(type, details);
  });
  Listen(controller->OnTableSettled, [this](SaveDataName table) { OnTableChanged.Raise(table); });
}

void SaveDataModelChangeTracker::Dispose() {
  EndAll();
  OnChanged.Clear();
  OnTableChanged.Clear();
}
