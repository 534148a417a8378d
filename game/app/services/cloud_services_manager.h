#pragma once

// Crash reports and the first analytics service.
class CloudServicesManager {
 public:
  static void LogCrashReport(const std::string& text, LogLevel level);
  static void LogCrashReportException(const std::exception& error);  // one that the game survived
  // How far players get, such as "Loading:Time:Overall" with its seconds.
  static void LogDesignEvent(const std::string& event, std::optional<double> value = {});
};
