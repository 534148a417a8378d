#include "game/app/services/cloud_services_manager.h"

#include "services/cloud.h"

void CloudServicesManager::LogCrashReport(const std::string& text, LogLevel level) { Cloud::Report(text, level); }
void CloudServicesManager::LogCrashReportException(const std::exception& error) { Cloud::Report(error.what()); }
