#include "services/analytics.h"

namespace engine::Analytics {

void Record(const std::string& service, const std::string& event, const Json& data) {
  Json line = {{"time", Clock::UtcNow().Text("yyyy-MM-ddTHH:mm:ss")}, {"service", service}, {"event", event}};
  if (!data.empty()) line["data"] = data;
  std::ofstream(Files::Folder() + "/analytics.log", std::ios::app) << line.dump() << '\n';
}

}  // namespace engine::Analytics
