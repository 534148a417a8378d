#include "game/data/tables/chart_date.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/date_time_util.h"
#include "game/server/backend_manager.h"

DateTime DataTable::ParseChartDate(std::optional<std::string> text) {
  if (!text) throw std::runtime_error("a date is missing");
  if (text->size() != 14)
    CloudServicesManager::LogCrashReportException(
        std::runtime_error("SeasonalEvent.GetDateTime: StartDate is invalid. " + *text));
  if (text->size() < 8) return BackendManager::DateTimePstNow();
  text->resize(14, '0');
  return DateTimeUtil::ParseExactUtcString(*text, DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss);
}
