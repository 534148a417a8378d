#include "game/app/services/event_analytics_manager.h"

#include "services/analytics.h"

#include "game/app/release_settings.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"

namespace {
const Static<Json> s_superProperties;

Json PlayerFigures() {
  auto save = SaveDataContainer::Instance();
  auto resources = save->ResourceDataModel();
  Json figures = {{"cash", resources->Cash},
                  {"gem", resources->Gem()},
                  {"adpoint", resources->AdPoint},
                  {"beanpacktoken", resources->BeanPackPoint},
                  {"interiortoken", resources->PrestigeToken},
                  {"cafe", save->CafeDataModel()->CurrentCafeIndex}};
  return figures;
}
}  // namespace

void EventAnalyticsManager::Login() {
  Json user = {{"device_id", Device::Id()}, {"current_language", Localization::LanguageCode()}};
  SetSuperProperty("channel", ReleaseSettings::TargetServer() == TargetServer::DEV ? "sandbox" : "google play");
  Analytics::Record("events", "user_set", user);
  auto figures = PlayerFigures();
  for (auto& [name, value] : figures.items()) SetPlayerProperty(name, value);
  TrackEvent("te_login");
}

void EventAnalyticsManager::SetPlayerProperty(const std::string& name, const Json& value) {
  Analytics::Record("events", "user_set", {{"current_" + name, value}});
  SetSuperProperty("tmp_" + name, value);
}

void EventAnalyticsManager::TrackEvent(const std::string& event, const Json& properties) {
  Json all = s_superProperties->is_object() ? *s_superProperties : Json::object();
  all.update(properties);
  all["member"] = BackendManager::UID();
  Analytics::Record("events", event, all);
}

void EventAnalyticsManager::SetSuperProperty(const std::string& name, const Json& value) {
  (*s_superProperties)[name] = value;
}
