/*
 * Records gameplay events together with properties that are shared by all of them. Login keeps the
 * member id and takes the player's figures from the save, both as facts about the user and as
 * shared properties, before it tracks its own event. The shared properties live in a static state,
 * and TrackEvent merges them into each event.
 */
#include "game/app/services/event_analytics_manager.h"

#include "services/analytics.h"

#include "game/app/release_settings.h"
#include "game/app/services/service_settings.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"

namespace {
struct State {
  std::string MemberId;
  Json SuperProperties = Json::object();
};
const Static<State> s_state;

constexpr auto Service = "events";

bool IsDev() { return ReleaseSettings::TargetServer() == TargetServer::DEV; }
std::string Channel() { return IsDev() ? "sandbox" : "google play"; }

void ShareWithAttribution() { Analytics::Record(Service, "share_with", {{"service", "attribution"}}); }

// Builds the same figures for two uses, told apart by the prefix: "current_cash" is a fact about
// the user, "tmp_cash" goes with events. It reads the save, which must be loaded by then.
Json PlayerFigures(const std::string& prefix) {
  auto resources = Saved::Resources();
  auto last = Saved::Towers()->GetLastTowerModel();
  // Without a tower, the cafe and both tower figures are 0, and the workers of cafe 0 are counted.
  int cafe = last ? last->CafeIndex : 0;
  return {{prefix + "cash", resources->Cash},
          {prefix + "gem", resources->Gem()},
          {prefix + "cafe", cafe},
          {prefix + "tower", last ? last->TowerIndex : 0},
          {prefix + "tower_subIndex", last ? last->TowerSubIndex : 0},
          {prefix + "worker", Saved::Towers()->CalculateWorkerCount(cafe)},
          {prefix + "adpoint", resources->AdPoint},
          {prefix + "beanpacktoken", resources->BeanPackPoint},
          {prefix + "interiortoken", resources->InteriorToken}};
}
}  // namespace

void EventAnalyticsManager::Initialize() {
  Analytics::Record(Service, "app_start",
                    {{"app_id", ServiceSettings::Get("AnalyticsAppId")},
                     {"server_url", ServiceSettings::Get("AnalyticsServerUrl")},
                     {"auto_track", Json::array({"app_start", "app_end", "app_install"})}});
  ShareWithAttribution();
}

void EventAnalyticsManager::Login(const std::string& memberId) {
  s_state->MemberId = memberId;
  ShareWithAttribution();
  SetUserData();
  // Has to come before te_login, which would otherwise go out without the figures.
  SetSuperProperty();
  TrackEvent("te_login");
}

void EventAnalyticsManager::TrackEvent(const std::string& event, const Json& properties) {
  Json all = s_state->SuperProperties;
  // A property of the event wins over a shared one of the same name. The member id is set last, so
  // neither can replace it.
  all.update(properties);
  all["member"] = s_state->MemberId;
  if (IsDev()) Log::Info("[EventAnalyticsManager] {}", event);
  Analytics::Record(Service, event, all);
}

void EventAnalyticsManager::SetUserData() {
  Analytics::Record(Service, "user_set_once", {{"channel", Channel()}, {"device_id", Device::Id()}});
  auto properties = PlayerFigures("current_");
  properties["current_language"] = Saved::User()->Language;
  SetUserData(properties);
}

void EventAnalyticsManager::SetUserData(const Json& properties) { Analytics::Record(Service, "user_set", properties); }

void EventAnalyticsManager::SetSuperProperty() {
  auto properties = PlayerFigures("tmp_");
  properties["channel"] = Channel();
  SetSuperProperty(properties);
}

// Merges by name: properties that are not given here keep their values.
void EventAnalyticsManager::SetSuperProperty(const Json& properties) { s_state->SuperProperties.update(properties); }

// With "gem" and 50, the user gets "current_gem" and later events get "tmp_gem". The prefixes must
// match those given to PlayerFigures, or the old figure would remain beside the new one.
void EventAnalyticsManager::SetPlayerProperty(const std::string& name, const Json& value) {
  SetUserData({{"current_" + name, value}});
  SetSuperProperty({{"tmp_" + name, value}});
}
