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
}  // namespace Ads

}  // namespace engine
