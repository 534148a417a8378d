/*
 * Reads the player's experiment and group from JSON text in the remote settings, anew at each
 * call. Blank text, broken JSON or a blank experiment id all give none.
 */
#include "game/app/services/experiment_util.h"

#include "game/app/services/remote_config_util.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_extension.h"

using BackendExtension::TextOf;
using TextUtil::IsBlank;

std::optional<ExperimentUtil::ExperimentInfo> ExperimentUtil::TryGetExperimentInfo() {
  return ReadExperimentInfo(RemoteConfigUtil::GetStringValue(RemoteConfigKey::ExperimentInfo));
}

std::optional<ExperimentUtil::ExperimentInfo> ExperimentUtil::ReadExperimentInfo(const std::string& json) {
  if (IsBlank(json)) return {};
  try {
    Json parsed = Json::parse(json);
    ExperimentInfo info{TextOf(parsed, "experiment_id"), TextOf(parsed, "group_id")};
    if (IsBlank(info.ExperimentId)) return {};
    // A blank group does not void the experiment: TryGetExperimentGroupId then returns an empty
    // string, which differs from none.
    if (IsBlank(info.GroupId)) info.GroupId.clear();
    return info;
  } catch (const Json::exception& error) {
    CrashLog::LogCrashReportException(error);
    return {};
  }
}

std::optional<std::string> ExperimentUtil::TryGetExperimentGroupId(const std::string& experimentId) {
  auto info = TryGetExperimentInfo();
  if (!info || info->ExperimentId != experimentId) return {};
  return info->GroupId;
}
