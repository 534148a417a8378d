#include "game/app/services/ad_manager.h"

#include "game/app/release_settings.h"
#include "game/app/services/attribution_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/service_settings.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/collect_effect.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"

void AdManager::OnAwake() {
  if (ServiceSettings::Get("AdSdkKey").empty()) {
    Log::Error("[AdManager] The SDK key is empty");
    return;
  }
  _rewardedAdUnitId = ServiceSettings::Get("RewardedAdUnit");
  _interstitialAdUnitId = ServiceSettings::Get("InterstitialAdUnit");
  if (ReleaseSettings::TargetServer() == TargetServer::DEV) Ads::ShowMediationDebugger();
  LoadRewardedAd();
}

void AdManager::LoadRewardedAd() { Load(_rewardedAdUnitId); }
void AdManager::LoadInterstitialAd() { Load(_interstitialAdUnitId); }

void AdManager::Load(const std::string& unit) {
  if (!unit.empty()) StartRoutine("Load " + unit, LoadUntilReady(unit));
}

Task<> AdManager::LoadUntilReady(std::string unit) {
  constexpr int mostDoublings = 6;
  while (!co_await Ads::Load(unit)) co_await Seconds(1 << std::min(++_retryAttempt, mostDoublings));
  _retryAttempt = 0;
}

Answer<bool> AdManager::ShowRewardAd(AdEntryPoint entryPoint) {
  if (_isShowing) return Given(false);
  _lastAdEntryPoint = entryPoint;
  if (!GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd)) return Begin(ShowForReward());
  OnAdComplete();
  return Given(true);
}

Task<bool> AdManager::ShowForReward() {
  AttributionManager::TrackEvent(AttributionEvent::IAA_CLICK);
  _isShowing = true;
  ConnectionCover::Show();
  auto result = co_await ShowRewarded();
  ConnectionCover::Hide();
  _isShowing = false;
  if (result != RewardAdResult::Complete) co_return false;
  OnAdComplete();
  AttributionManager::TrackEvent_IAAComplete();
  co_return true;
}

Answer<RewardAdResult> AdManager::ShowRewardedAd() { return Begin(ShowRewarded()); }

Task<RewardAdResult> AdManager::ShowRewarded() {
  if (!Ads::IsReady(_rewardedAdUnitId)) {
    Log::Info("[AdManager] No rewarded ad is ready: {}", _rewardedAdUnitId);
    ContextControl::ToastSystemMessage(ScriptLocalization::UI::No_MoreAD());
    LoadRewardedAd();
    co_return RewardAdResult::FillRateError;
  }
  co_return (co_await Play(_rewardedAdUnitId)).IsRewarded ? RewardAdResult::Complete : RewardAdResult::Fail;
}

Answer<RewardAdResult> AdManager::ShowInterstitialAd() { return Begin(ShowInterstitial()); }

Task<RewardAdResult> AdManager::ShowInterstitial() {
  if (!Ads::IsReady(_interstitialAdUnitId)) {
    LoadInterstitialAd();
    co_return RewardAdResult::FillRateError;
  }
  co_return (co_await Play(_interstitialAdUnitId)).IsShown ? RewardAdResult::Complete : RewardAdResult::Fail;
}

Task<AdResult> AdManager::Play(std::string unit) {
  SoundManager::Instance()->BackupAudioStatus();
  auto result = co_await Ads::Show(unit);
  SoundManager::Instance()->RestoreAudioStatus();
  Load(unit);
  if (result.IsShown) TrackAdRevenue(unit, result);
  co_return result;
}

void AdManager::TrackAdRevenue(const std::string& unit, const AdResult& impression) const {
  auto platform = ServiceSettings::Get("AdPlatform");
  AttributionManager::TrackAdRevenue({{"source", platform},
                                      {"revenue", impression.Revenue},
                                      {"currency", "USD"},
                                      {"network", impression.Network},
                                      {"unit", unit},
                                      {"placement", impression.Placement}});
  EventAnalyticsManager::TrackEvent("te_ad_show", {{"ad_platform", platform},
                                                   {"ad_id", unit},
                                                   {"ad_network", impression.Network},
                                                   {"ad_placement", impression.Placement},
                                                   {"ad_revenue", impression.Revenue},
                                                   {"ad_currency", "USD"},
                                                   {"ad_entry_point", EnumName(_lastAdEntryPoint)}});
  CloudServicesManager::LogEvent("ad_impression", {{"ad_platform", platform},
                                                   {"ad_source", impression.Network},
                                                   {"ad_unit_name", unit},
                                                   {"ad_format", impression.Format},
                                                   {"value", impression.Revenue},
                                                   {"currency", "USD"}});
}

void AdManager::OnAdComplete() {
  Saved::Mentoring()->AddMyWatchAdCount(1);
  Saved::Resources()->AddAdPoint(1);
  CollectEffect::ExecuteEffect(Item(ItemType::AdPoint, 1));
}
