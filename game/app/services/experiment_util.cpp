#include "game/app/services/experiment_util.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/remote_config_util.h"

namespace {

bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == std::string::npos; }

std::string TextAt(const Json& json, const char* key) {
  auto member = json.find(key);
  if (member == json.end() || member->is_null()) return "";
  return member->is_string() ? member->get<std::string>() : member->dump();
}

}  // namespace

std::optional<ExperimentUtil::ExperimentInfo> ExperimentUtil::TryGetExperimentInfo() {
  return ReadExperimentInfo(RemoteConfigUtil::GetStringValue("experiment_info"));
}

std::optional<ExperimentUtil::ExperimentInfo> ExperimentUtil::ReadExperimentInfo(const std::string& json) {
  if (IsBlank(json)) return {};
  try {
    Json parsed = Json::parse(json);
    ExperimentInfo info{TextAt(parsed, "experiment_id"), TextAt(parsed, "group_id")};
    if (IsBlank(info.ExperimentId)) return {};
    if (IsBlank(info.GroupId)) info.GroupId.clear();
    return info;
  } catch (const Json::exception& error) {
    CloudServicesManager::LogCrashReportException(error);
    return {};
  }
}

std::optional<std::string> ExperimentUtil::TryGetExperimentGroupId(const std::string& experimentId) {
  auto info = TryGetExperimentInfo();
  if (!info || info->ExperimentId != experimentId) return {};
  return info->GroupId;
}
