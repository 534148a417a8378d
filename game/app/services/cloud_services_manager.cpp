#include "game/app/services/cloud_services_manager.h"

#include "services/analytics.h"
#include "services/cloud.h"

void CloudServicesManager::LogCrashReport(const std::string& text, LogLevel level) { Cloud::Report(text, level); }
void CloudServicesManager::LogCrashReportException(const std::exception& error) { Cloud::Report(error.what()); }

void CloudServicesManager::LogDesignEvent(const std::string& event, std::optional<double> value) {
  Analytics::Record("design", event, value ? Json{{"value", *value}} : Json::object());
}
