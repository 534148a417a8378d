/*
 * Starts the cloud suite and passes the game's storage, user and event calls on to it. A static
 * state holds the flag that a successful start sets, and the push token. SetUserId, LogEvent and
 * the storage calls check the flag first, while design events and the log level go through without
 * it.
 */
#include "game/app/services/cloud_services_manager.h"

#include "game/app/release_settings.h"
#include "game/foundation/text_util.h"

#include "services/analytics.h"
#include "services/cloud.h"

#include "engine/core/secrets.h"

namespace {
struct State : Listener {
  bool IsInitialized = false;
  std::string Token;

  void OnTokenReceived(const std::string& token) {
    Token = token;
    // An empty token still replaces the old one, but is not reported.
    if (token.empty()) return;
    Secrets::Add(token);
    if (ReleaseSettings::TargetServer() == TargetServer::DEV)
      Log::Info("[CloudServicesManager] A push token has arrived");
    Analytics::Record("attribution", "SetPushToken");
  }
};
const Static<State> s_state;

constexpr auto NotInitialized = "CloudServicesManager not initialized";

// Gives an answer that has already failed, so that a caller meets this error in the same place as
// a failed download.
template <class T>
Answer<T> Unavailable() {
  Answer<T> answer;
  answer.Fail(std::string(NotInitialized));
  return answer;
}

Task<> Start() {
  if (!co_await Cloud::Start()) {
    Log::Error("[CloudServicesManager] Could not resolve all cloud services dependencies");
    // The flag stays false, but the coroutine ends normally, so whoever waits for the start can go
    // on.
    co_return;
  }
  s_state->IsInitialized = true;
  CrashLog::BeginReports();
  s_state->Listen(Cloud::PushToken(), &State::OnTokenReceived);
}

// Takes the paths by value, because the coroutine may outlive the caller's strings while it waits
// for the download.
Task<StorageResult> Fetch(std::string storagePath, std::string localPath, std::stop_token stop) {
  try {
    co_await Cloud::Download(storagePath, localPath, stop);
    co_return StorageResult{true};
  } catch (const std::exception& error) {
    // The cause goes to the crash log only; the caller's message names just the storage path.
    CrashLog::LogCrashReportException(error);
    co_return StorageResult{false, "Failed to fetch storage file at " + storagePath};
  }
}
}  // namespace

Answer<> CloudServicesManager::StartCloudServices() { return Begin(Start()); }
bool CloudServicesManager::IsInitialized() { return s_state->IsInitialized; }
std::string CloudServicesManager::Token() { return s_state->Token; }
void CloudServicesManager::SetLogLevel(CrashLogLevel level) { Cloud::SetVerbose(level <= CrashLogLevel::Debug); }

void CloudServicesManager::SetUserId(const std::string& userId) {
  if (!IsInitialized()) return;
  Cloud::SetUser(userId);
  // A blank id still reaches the suite, but makes no event.
  if (!TextUtil::IsBlank(userId)) Analytics::Record("cloud", "user_set", {{"user_guid", userId}});
}

// ---- analytics

void CloudServicesManager::LogEvent(const std::string& name, const Json& parameters) {
  if (IsInitialized()) Analytics::Record("cloud", name, parameters);
}

void CloudServicesManager::LogDesignEvent(const std::string& event, std::optional<double> value) {
  // Tests whether there is a value, not what it is, so 0 is sent too.
  Analytics::Record("design", event, value ? Json{{"value", *value}} : Json::object());
}

// ---- stored files

Answer<StorageResult> CloudServicesManager::FetchStorageFileOnLocal(std::string storagePath, std::string localPath,
                                                                    std::stop_token stop) {
  // Fails through the result instead of an exception, just as Fetch does.
  if (!IsInitialized()) return Given(StorageResult{false, NotInitialized});
  return Begin(Fetch(std::move(storagePath), std::move(localPath), stop));
}

Answer<> CloudServicesManager::FetchStorageFileOnLocalTask(const std::string& storagePath, const std::string& localPath,
                                                           std::stop_token stop) {
  return IsInitialized() ? Cloud::Download(storagePath, localPath, stop) : Unavailable<void>();
}

Answer<TextMap> CloudServicesManager::FetchStorageFileMetadataTask(const std::string& storagePath) {
  return IsInitialized() ? Cloud::Metadata(storagePath) : Unavailable<TextMap>();
}

Answer<> CloudServicesManager::UpdateStorageFileMetadataTask(const std::string& storagePath, const TextMap& change) {
  return IsInitialized() ? Cloud::SetMetadata(storagePath, change) : Unavailable<void>();
}
