/*
 * Turns a chart's date text into a DateTime, evening out its length before the exact parse.
 */
#include "game/data/tables/chart_date.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"

DateTime DataTable::ParseChartDate(std::optional<std::string> text) {
  if (!text) throw std::runtime_error("a date is missing");
  if (text->size() != 14)
    CrashLog::LogCrashReportException(std::runtime_error("SeasonalEvent.GetDateTime: StartDate is invalid. " + *text));
  if (text->size() < 8) return ServerClock::DateTimePstNow();
  // Pads or cuts to 14 characters, so 20240315 becomes 20240315000000; the length check must come
  // first.
  text->resize(14, '0');
  return DateTimeUtil::ParseExactUtcString(*text, DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss);
}
