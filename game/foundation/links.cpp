#include "game/foundation/links.h"

void Links::Open(const std::string& name, const std::vector<std::pair<std::string, std::string>>& query) {
  std::string url = Json::parse(Files::Read(Files::ContentFolder() + "/settings/links.json").value()).at(name);
  for (auto& [key, value] : query)
    url += fmt::format("{}{}={}", url.find('?') == std::string::npos ? '?' : '&', key, Web::Escape(value));
  Device::OpenUrl(url);
}
