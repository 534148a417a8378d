/*
 * Supplies the boot with its tasks and answers a failed boot. Logging is set up on its own; the
 * sequential tasks check the network, start analytics and cloud services, and then depend on
 * whether this device has shown the opening. If it has, the splash scene plays and does the
 * remaining work behind the logo; if not, the asset store and the main scene are started directly.
 * A failure is noted and followed by a card from which the player can reset the program.
 */
#include "game/app/start/mugwell_boot.h"

#include "game/app/assets/asset_store_facade.h"
#include "game/app/release_settings.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/start/initializer.h"
#include "game/app/start/splash.h"
#include "game/app/start/start_card.h"
#include "game/app/start/start_failure.h"
#include "game/devtools/overlay/debug_overlay.h"
#include "game/ui/ui_tags.h"
#include "texts/Backend.h"

FIELDS(MugwellBoot)

namespace {

namespace Backend = ScriptLocalization::Backend;

Task<bool> InitializeLogSettings() {
  if (ReleaseSettings::TargetServer() == TargetServer::LIVE) Log::SetLevel(LogLevel::Error);
  DebugOverlay::Install();
  co_return true;
}

Task<bool> CheckNetworkConnection() {
  // Being offline gives a false result and not an exception. OnBootFailed asks the device again
  // when it chooses its card.
  if (!Device::IsOnline()) Log::Error("[Boot] No internet connection.");
  co_return Device::IsOnline();
}

Task<bool> InitializeEventAnalytics() {
  EventAnalyticsManager::Initialize();
  co_return true;
}

Task<bool> InitializeCloudServices() {
  if (ReleaseSettings::TargetServer() == TargetServer::DEV) CloudServicesManager::SetLogLevel(CrashLogLevel::Debug);
  co_await CloudServicesManager::StartCloudServices();  // the start-up checks later whether they have started
  co_return true;
}

// The first run has all that it needs in the program itself, so it goes on after a failure.
Task<bool> InitializeAssetStore() {
  // Only a false result is passed over here, and StartAssetStore has already reported it. An
  // exception would still leave this task.
  co_await MugwellBoot::StartAssetStore();
  co_return true;
}

Task<bool> DisplaySplashScreen(std::string sceneName) {
  co_await Scenes::Load(sceneName, true);
  auto splash = Scenes::FindFirst<Splash>();
  if (!splash) throw std::logic_error(fmt::format("[Boot] Splash component not found in {} scene.", sceneName));
  // If a step of the splash throws, this await throws the same exception. That is how an
  // AssetStoreFailure leaves the task with its type intact; the scene is then not unloaded here.
  co_await splash->OnComplete;
  Scenes::Unload(sceneName);
  co_return true;
}

Task<> OfferRestart(std::string title, std::string text) {
  co_await StartCard::AskToRetry(title, text);
  // AskToRetry returns after either button, so this check keeps a player who chose to quit from
  // being sent into a reset.
  if (!Program::IsQuitting()) Program::Reset();
}

}  // namespace

void MugwellBoot::Created() { AddUITags(); }

Task<bool> MugwellBoot::StartAssetStore() {
  bool isReady = co_await AssetStoreFacade::InitializeAsync(
      {.UpdateCatalogsManually = true, .ReleaseUnusedCaches = true, .MergeMode = MergeMode::Union});
  // A failure is reported here but returned as false, which leaves the decision to the caller: the
  // splash turns it into an AssetStoreFailure, and the first run goes on.
  if (!isReady) CrashLog::LogCrashReportException(Backend::InitAssetStoreFail());
  co_return isReady;
}

Task<bool> MugwellBoot::LoadMainScene(std::string sceneName) {
  co_return co_await SceneLoader::Load(sceneName, {.SetDestinationSceneActive = true});
}

std::vector<BootTask> MugwellBoot::GetOrderlessTasks() {
  return {{"Mugwell.InitializeLogSettings", InitializeLogSettings}};
}

std::vector<BootTask> MugwellBoot::GetSequentialTasks() {
  std::vector<BootTask> tasks = {{"Mugwell.CheckNetworkConnection", CheckNetworkConnection},
                                 {"Mugwell.InitializeEventAnalytics", InitializeEventAnalytics},
                                 {"Mugwell.InitializeCloudServices", InitializeCloudServices}};
  // The list has four tasks with the splash and five without it. In the longer one the asset store
  // has to come before the main scene.
  if (Initializer::HasShownOpening()) {
    tasks.push_back(
        {"Quillo.Core.Initialization.DisplaySplashScreen", [] { return DisplaySplashScreen(SceneName::Splash); }});
  } else {
    tasks.push_back({"Quillo.Core.Initialization.InitializeAssetStore", InitializeAssetStore});
    tasks.push_back({"Quillo.Core.Initialization.LoadMainScene", [] { return LoadMainScene(SceneName::Main); }});
  }
  return tasks;
}

void MugwellBoot::OnBootFailed(const std::exception& error) {
  Boot::OnBootFailed(error);
  CrashLog::LogCrashReportException(error);
  StartFailure::Note(error.what());
  // The order of the tests matters: an asset store that failed while the device is offline gets
  // the network card, because the connection is the cause the player can mend. The cast below
  // relies on receiving the exception as it was thrown, not a copy cut down to std::exception.
  if (!Device::IsOnline())
    StartRoutine(OfferRestart(Backend::Network_Required(), Backend::Internet_Connection()));
  else if (dynamic_cast<const AssetStoreFailure*>(&error))
    StartRoutine(OfferRestart(Backend::InitAssetStoreFail(), Backend::Try_Again()));
  else
    StartRoutine(OfferRestart(Backend::Fail(), Backend::Try_Again()));
}
