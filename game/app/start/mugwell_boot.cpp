#include "game/app/start/mugwell_boot.h"

#include "engine/assets/asset_store.h"

#include "game/app/release_settings.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/start/initializer.h"
#include "game/app/start/start_card.h"
#include "game/ui/ui_tags.h"

FIELDS(MugwellBoot)
FIELDS(Splash, FadeInDurationSec, DisplayDurationSec, FadeOutDurationSec, Logo)

Task<> MugwellBoot::RunTasks() {
  namespace Backend = ScriptLocalization::Backend;
  AddUITags();
  if (ReleaseSettings::TargetServer() == TargetServer::LIVE) Log::SetLevel(LogLevel::Error);
  while (!Device::IsOnline()) {
    Log::Error("[Boot] No internet connection.");
    co_await StartCard::AskToRetry(Backend::Network_Required(), Backend::Internet_Connection());
  }
  EventAnalyticsManager::Initialize();
  if (ReleaseSettings::TargetServer() == TargetServer::DEV) CloudServicesManager::SetLogLevel(CrashLogLevel::Debug);
  co_await CloudServicesManager::StartCloudServices();  // the start-up asks whether it has begun
  while (!co_await PrepareAssets()) co_await StartCard::AskToRetry(Backend::InitAssetStoreFail(), Backend::Try_Again());
  if (Initializer::HasShownOpening()) co_await ShowSplash();
  Log::Info("[Boot] All tasks done.");
  co_await Scenes::Load(SceneName::Main);
}

Task<> MugwellBoot::ShowSplash() {
  co_await Scenes::Load(SceneName::Splash, true);
  if (auto splash = Scenes::FindFirst<Splash>()) co_await splash->Play();
}

Task<bool> MugwellBoot::PrepareAssets() {
  try {
    co_await Assets::DownloadSize({});
    co_return true;
  } catch (const std::exception& error) {
    CloudServicesManager::LogCrashReportException(fmt::format("[Boot] {}", error.what()));
    co_return false;
  }
}

Task<> Splash::Play() {
  auto& group = *Logo->Get<Group>();
  auto fade = [&](float alpha, float seconds) {
    return Animate(group.Alpha, alpha, seconds, [&group](float value) { group.Alpha = value; }).InRealTime();
  };
  group.Alpha = 0;
  Logo->SetActive(true);
  co_await fade(1, FadeInDurationSec);
  co_await Seconds(DisplayDurationSec);
  co_await fade(0, FadeOutDurationSec);
  Logo->SetActive(false);
}
