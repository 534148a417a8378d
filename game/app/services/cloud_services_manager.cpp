#include "game/app/services/cloud_services_manager.h"

#include "services/cloud.h"

void CloudServicesManager::LogCrashReportException(const std::exception& error) { Cloud::Report(error.what()); }
