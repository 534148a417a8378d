#pragma once

#include "game/foundation/crash_log.h"

ENUM(InflowCategory, TERMS, LOGIN, LOADING, INTRO, TITLE, STORY, QUEST, FAME)
ENUM(InflowValue, SHOW, CHECK, CONFIRM, REJECT, START, SKIP, END)

struct StorageResult {
  bool IsSuccess = false;
  std::string Message = {};  // why it failed
};

// The game's only access to the cloud suite. Until the suite has started, reports and events are dropped, and storage
// calls fail.
class CloudServicesManager {
 public:
  static Answer<> StartCloudServices();  // also answers if it fails
  static bool IsInitialized();
  static void SetLogLevel(CrashLogLevel level);  // of the suite's own messages
  static void SetUserId(const std::string& userId);
  static std::string Token();  // for push messages; empty until it has arrived

  // Analytics.
  static void LogEvent(const std::string& name, const Json& parameters = Json::object());
  // How far players get, such as "Loading:Time:Overall" with its seconds.
  static void LogDesignEvent(const std::string& event, std::optional<double> value = {});
  // Steps on the way into the game. No service records them at present.
  static void LogLoginEvent(bool isSuccess, const std::string& errorCode) {}
  static void LogInflowEvent(InflowCategory category, InflowValue value, const std::string& detail = "") {}

  // Stored files, such as "hall_of_fame/rain.png". The first returns and reports a failure; the others throw it.
  static Answer<StorageResult> FetchStorageFileOnLocal(std::string storagePath, std::string localPath,
                                                       std::stop_token stop = {});
  static Answer<> FetchStorageFileOnLocalTask(const std::string& storagePath, const std::string& localPath,
                                              std::stop_token stop = {});
  static Answer<TextMap> FetchStorageFileMetadataTask(const std::string& storagePath);
  static Answer<> UpdateStorageFileMetadataTask(const std::string& storagePath,
                                                const TextMap& change);  // other keys stay
};
