#include "game/app/services/cloud_services_manager.h"

void CloudServicesManager::LogCrashReportException(const std::exception& error) {}
