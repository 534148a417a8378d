#pragma once

// Crash reports, analytics and files of the cloud suite.
class CloudServicesManager {
 public:
  static void LogCrashReport(const std::string& text, LogLevel level);
  static void LogCrashReportException(const std::exception& error);  // one that the game survived
  // How the game goes, for its makers: "FAME", "START", "Cafe1_250"; "Fame:Overall:250".
  static void LogInflowEvent(const std::string& category, const std::string& value, const std::string& detail) {}
  static void LogDesignEvent(const std::string& event) {}
};
