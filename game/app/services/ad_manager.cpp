#include "game/app/services/ad_manager.h"

#include "services/ads.h"

#include "game/app/services/attribution_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/collect_effect.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_window.h"

namespace {
constexpr auto RewardedAdUnit = "rewarded";
}

Task<> AdManager::LoadRewardedAd() {
  for (int attempt = 1; !co_await Ads::Load(RewardedAdUnit); attempt++) co_await Seconds(1 << std::min(attempt, 6));
}

Answer<bool> AdManager::ShowRewardAd(AdEntryPoint entryPoint) {
  if (GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd)) {
    OnAdComplete();
    return Given(true);
  }
  return Begin(Show(entryPoint));
}

Task<bool> AdManager::Show(AdEntryPoint entryPoint) {
  AttributionManager::TrackEvent(AttributionEvent::IAA_CLICK);
  if (!Ads::IsReady(RewardedAdUnit)) {
    ContextControl::ToastSystemMessage(ScriptLocalization::UI::No_MoreAD());
    co_return false;
  }
  auto connection = UIWindow::Get(WindowName::Connection);
  if (connection) connection->ShowImmediate();
  SoundManager::Instance()->BackupAudioStatus();
  auto result = co_await Ads::Show(RewardedAdUnit);
  SoundManager::Instance()->RestoreAudioStatus();
  if (auto shown = UIWindow::Get(WindowName::Connection)) shown->HideImmediate(true);
  StartRoutine("Load", LoadRewardedAd());
  if (result.IsShown)
    EventAnalyticsManager::TrackEvent("te_ad_show", {{"ad_network", result.Network},
                                                     {"ad_revenue", result.Revenue},
                                                     {"ad_currency", "USD"},
                                                     {"ad_entry_point", EnumName(entryPoint)}});
  if (!result.IsRewarded) co_return false;
  OnAdComplete();
  AttributionManager::TrackEvent_IAAComplete();
  co_return true;
}

void AdManager::OnAdComplete() {
  auto save = SaveDataContainer::Instance();
  save->MentoringDataModel()->AddMyWatchAdCount(1);
  save->ResourceDataModel()->AddAdPoint(1);
  CollectEffect::ExecuteEffect(Item(ItemType::AdPoint, 0, 1), vec3(0));
}
