#pragma once

namespace engine {

struct AdResult {
  bool IsShown = false, IsRewarded = false;
  std::string Error, Network, Placement, Format;
  double Revenue = 0;  // in US dollars
};

namespace Ads {
Answer<bool> Load(const std::string& unit);
bool IsReady(const std::string& unit);
// Answers once the ad is closed and it is certain whether the reward was earned. Some networks report the reward only
// after the ad has closed, so a real implementation has to wait for that.
Answer<AdResult> Show(const std::string& unit);
void ShowMediationDebugger();  // from now on the result of each request is logged
}  // namespace Ads

}  // namespace engine
