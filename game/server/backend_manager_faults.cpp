#include "game/foundation/crash_log.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"

// After these faults the server saves nothing more from this game. The device still does, unless another device may
// have taken over. As after playing offline, the next start finds out which copy is the later one.
void BackendManager::OnFault(ServerFault fault) {
  using enum ServerFault;
  static const std::map<ServerFault, const char*> reports = {{OtherDevice, "Other device login detected"},
                                                             {DeviceBlocked, "Device blocked"},
                                                             {Maintenance, "Server closed"},
                                                             {TooManyRequests, "Too many request"},
                                                             {TooManyRequestsLocal, "Too many request local"}};
  auto report = reports.find(fault);
  if (report == reports.end()) return;
  HasFatalFault = true;
  if (fault == OtherDevice || fault == DeviceBlocked) SaveLoadFacade::DisableSave();
  if (fault == TooManyRequests || fault == TooManyRequestsLocal)
    CrashLog::LogCrashReportException(report->second);
  else
    CrashLog::LogCrashReport(report->second, CrashLogLevel::Info);
  OnFatalFault.Raise(fault);
}
