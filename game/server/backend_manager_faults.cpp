#include "services/cloud.h"

#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"

// After these nothing that the game does would be kept.
void BackendManager::OnFault(ServerFault fault) {
  using enum ServerFault;
  if (fault != OtherDevice && fault != DeviceBlocked && fault != Maintenance && fault != TooManyRequests) return;
  SaveLoadFacade::DisableSave();
  Cloud::Report("[BackendManager] " + EnumName(fault), LogLevel::Info);
  OnFatalFault.Raise(fault);
}
