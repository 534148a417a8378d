#pragma once

ENUM(CrashLogLevel, Verbose, Debug, Info, Warning, Error, Assert)

// Sends crash reports. They are dropped until `CloudServicesManager` has started the cloud suite. Warnings and errors
// also go to the game's own log.
class CrashLog {
 public:
  static void LogCrashReport(const std::string& text, CrashLogLevel level);
  static void LogCrashReportException(const std::exception& error);  // one that the game survived
  static void LogCrashReportException(const std::string& text);
  template <class T>
  static void LogCrashReportExceptionIfTaskFailed(const Answer<T>& task) {
    if (task.HasFailed()) LogCrashReportException(Log::TextOf(task.Error()));
  }

  static void BeginReports();  // when the suite has started
};
