#pragma once

// Crash reports, analytics and files of the cloud suite.
class CloudServicesManager {
 public:
  static void LogCrashReportException(const std::exception& error);  // one that the game survived
};
