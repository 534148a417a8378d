/*
 * Keeps a rewarded ad loaded, shows it on request, and grants and reports the result. ShowRewardAd
 * is the full path: it refuses a second request during a show, covers the screen and grants the
 * reward. ShowRewardedAd runs just the inner part and leaves the reward to its caller. Both meet
 * in ShowRewarded, which starts loading the next ad after each attempt, whether or not one was
 * ready.
 */
#include "game/app/services/ad_manager.h"

#include "game/app/release_settings.h"
#include "game/app/services/attribution_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/service_settings.h"
#include "game/app/services/sound_manager.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "texts/UI.h"

void AdManager::OnAwake() {
  // Returning here leaves the unit id unset, and LoadRewardedAd does nothing while that id is
  // empty.
  if (ServiceSettings::Get("AdSdkKey").empty()) {
    Log::Error("[AdManager] The SDK key is empty");
    return;
  }
  _rewardedAdUnitId = ServiceSettings::Get("RewardedAdUnit");
  if (ReleaseSettings::TargetServer() == TargetServer::DEV) Ads::ShowMediationDebugger();
  LoadRewardedAd();
}

void AdManager::LoadRewardedAd() {
  if (!_rewardedAdUnitId.empty()) StartRoutine("Load", LoadUntilReady());
}

Task<> AdManager::LoadUntilReady() {
  // The delay doubles with each failure and then stays level. Counting from 0, the waits are 2, 4,
  // 8, 16, 32 and 64 seconds, then 64 again each time.
  constexpr int mostDoublings = 6;
  while (!co_await Ads::Load(_rewardedAdUnitId)) co_await Seconds(1 << std::min(++_retryAttempt, mostDoublings));
  // Makes the next series of failures begin with the short wait again.
  _retryAttempt = 0;
}

Answer<bool> AdManager::ShowRewardAd(AdEntryPoint entryPoint) {
  if (_isShowing) return Given(false);
  // Remembered for TrackAdRevenue, which runs after the ad and is not told where the request came
  // from.
  _lastAdEntryPoint = entryPoint;
  // With a valid RemoveAd buff the player gets the reward at once, without an ad, and neither the
  // click nor the completion is tracked.
  if (!GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd)) return Begin(ShowForReward());
  OnAdComplete();
  return Given(true);
}

Task<bool> AdManager::ShowForReward() {
  AttributionManager::TrackEvent(AttributionEvent::IAA_CLICK);
  // Set before the first wait, so that a further request made during the ad is turned away in
  // ShowRewardAd.
  _isShowing = true;
  ConnectionCover::Show();
  auto result = co_await ShowRewarded();
  // The cover and the flag are cleared before the result is looked at, so an ad without a reward
  // also leaves the way free for the next request.
  ConnectionCover::Hide();
  _isShowing = false;
  if (result != RewardAdResult::Complete) co_return false;
  OnAdComplete();
  AttributionManager::TrackEvent_IAAComplete();
  co_return true;
}

// Sets no flag, shows no cover and grants nothing; the caller gets the detailed result instead of
// a bool.
Answer<RewardAdResult> AdManager::ShowRewardedAd() { return Begin(ShowRewarded()); }

Task<RewardAdResult> AdManager::ShowRewarded() {
  // Nothing has been changed yet at this point, so this exit has no audio status to restore.
  if (!Ads::IsReady(_rewardedAdUnitId)) {
    Log::Info("[AdManager] No rewarded ad is ready: {}", _rewardedAdUnitId);
    ContextControl::ToastSystemMessage(ScriptLocalization::UI::No_MoreAD());
    LoadRewardedAd();
    co_return RewardAdResult::FillRateError;
  }
  // Saved right before the ad and restored right after it, ahead of any evaluation, so the sound
  // returns whatever the outcome.
  SoundManager::Instance()->BackupAudioStatus();
  auto ad = co_await Ads::Show(_rewardedAdUnitId);
  SoundManager::Instance()->RestoreAudioStatus();
  LoadRewardedAd();
  // Being shown and being rewarded are separate: an ad that was shown without earning the reward
  // still has its revenue tracked, though the result is Fail.
  if (ad.IsShown) TrackAdRevenue(ad);
  co_return ad.IsRewarded ? RewardAdResult::Complete : RewardAdResult::Fail;
}

void AdManager::TrackAdRevenue(const AdResult& impression) const {
  auto platform = ServiceSettings::Get("AdPlatform");
  AttributionManager::TrackAdRevenue({{"source", platform},
                                      {"revenue", impression.Revenue},
                                      {"currency", "USD"},
                                      {"network", impression.Network},
                                      {"unit", _rewardedAdUnitId},
                                      {"placement", impression.Placement}});
  // The same impression goes to three services, each with its own field names. This one alone also
  // receives the entry point.
  EventAnalyticsManager::TrackEvent("te_ad_show", {{"ad_platform", platform},
                                                   {"ad_id", _rewardedAdUnitId},
                                                   {"ad_network", impression.Network},
                                                   {"ad_placement", impression.Placement},
                                                   {"ad_revenue", impression.Revenue},
                                                   {"ad_currency", "USD"},
                                                   {"ad_entry_point", EnumName(_lastAdEntryPoint)}});
  CloudServicesManager::LogEvent("ad_impression", {{"ad_platform", platform},
                                                   {"ad_source", impression.Network},
                                                   {"ad_unit_name", _rewardedAdUnitId},
                                                   {"ad_format", impression.Format},
                                                   {"value", impression.Revenue},
                                                   {"currency", "USD"}});
}

void AdManager::OnAdComplete() {
  // Shared by the ad and the buff path, so both raise the watch count and the ad points by 1. The
  // effect shows the same amount and has to be changed along with it.
  Saved::Mentoring()->AddMyWatchAdCount(1);
  Saved::Resources()->AddAdPoint(1);
  CollectEffect::ExecuteEffect(Item(ItemType::AdPoint, 1));
}
