#include "services/cloud.h"

#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"
#include "game/server/user_manager.h"
#include "game/ui/context_control.h"

namespace {
struct FaultPopup {
  const char *Title, *Text;
};

const std::map<ServerFault, FaultPopup> kPopups = {
    {ServerFault::OtherDevice, {"Backend/Device_Found", "Backend/Device_Found_Exp"}},
    {ServerFault::DeviceBlocked, {"Backend/Blocked_Device", "Backend/Blocked_Device_Exp"}},
    {ServerFault::Maintenance, {"Backend/Server_Closed", "Backend/CheckCondition"}},
    {ServerFault::TooManyRequests, {"Backend/Many_Request", "Backend/Restart_Exp"}}};

Task<> TellAndQuit(ServerFault fault, FaultPopup popup) {
  co_await ContextControl::OpenConfirmPopup(
      {.Title = Localization::Text(popup.Title), .Text = Localization::Text(popup.Text), .IsDeadEnd = true});
  if (fault == ServerFault::OtherDevice) UserManager::Instance()->Logout();
  Program::Quit();
}
}  // namespace

// After these nothing that the game does would be kept: the player hears why, and the game ends.
void BackendManager::OnFault(ServerFault fault) {
  auto popup = kPopups.find(fault);
  if (popup == kPopups.end()) return;
  SaveLoadFacade::DisableSave();
  Cloud::Report("[BackendManager] " + EnumName(fault), LogLevel::Info);
  StartRoutine("Fault", TellAndQuit(fault, popup->second));
}
