/*
 * Writes problems to the log and passes them to the cloud once BeginReports has set the flag.
 * Earlier reports aren't kept for later.
 */
#include "game/foundation/crash_log.h"

#include "services/cloud.h"

namespace {
Static<bool> s_isReporting;

void Report(const std::string& line) {
  if (*s_isReporting) Cloud::Report(line);
}
}  // namespace

void CrashLog::BeginReports() { *s_isReporting = true; }

void CrashLog::LogCrashReport(const std::string& text, CrashLogLevel level) {
  if (text.empty()) return;
  // Relies on the order of CrashLogLevel. Assert, like Error, is logged as an error, and lower
  // levels go only to Report.
  if (level >= CrashLogLevel::Warning)
    Log::Write(level == CrashLogLevel::Warning ? LogLevel::Warning : LogLevel::Error, text);
  Report(fmt::format("[{}] {}", EnumName(level), text));
}

void CrashLog::LogCrashReportException(const std::exception& error) {
  LogCrashReportException(std::string(error.what()));
}

void CrashLog::LogCrashReportException(const std::string& text) {
  Log::Write(LogLevel::Error, text);
  Report("Exception: " + text);
}
