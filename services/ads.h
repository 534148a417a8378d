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
// Answers when the ad is closed and it is certain whether it was earned: some networks tell the reward only after the
// closing, so a real one waits for that.
Answer<AdResult> Show(const std::string& unit);
void ShowMediationDebugger();  // from now on the log tells what becomes of each request
}  // namespace Ads

}  // namespace engine
