#pragma once

namespace engine {

struct AdResult {
  bool IsShown = false, IsRewarded = false;
  std::string Error, Network;
  double Revenue = 0;
};

namespace Ads {
Answer<bool> Load(const std::string& unit);
bool IsReady(const std::string& unit);
Answer<AdResult> Show(const std::string& unit);
}  // namespace Ads

}  // namespace engine
