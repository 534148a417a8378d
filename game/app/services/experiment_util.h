#pragma once

// The experiment that the player takes part in, from the remote settings.
namespace ExperimentUtil {

namespace ExperimentId {
inline const std::string CoinTicketPromotion = "CoinTicketPromotion";
}

struct ExperimentInfo {
  std::string ExperimentId, GroupId;
};

std::optional<ExperimentInfo> TryGetExperimentInfo();
std::optional<std::string> TryGetExperimentGroupId(const std::string& experimentId);  // none if in another one
std::optional<ExperimentInfo> ReadExperimentInfo(const std::string& json);

}  // namespace ExperimentUtil
