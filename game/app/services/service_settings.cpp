/*
 * Looks up texts by key in one JSON file, which counts as empty if it cannot be read.
 */
#include "game/app/services/service_settings.h"

namespace {
struct Settings {
  Json Values = Files::ReadContent("settings/services.json").value_or(Json::object());
};
const Static<Settings> s_settings;
}  // namespace

std::string ServiceSettings::Get(const std::string& key) { return s_settings->Values.value(key, ""); }
