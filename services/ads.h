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
Answer<AdResult> Show(const std::string& unit);
void ShowMediationDebugger();  // from now on the log tells what becomes of each request
}  // namespace Ads

}  // namespace engine
