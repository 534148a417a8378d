/*
 * Looks up page addresses by name in a settings file and opens them in the browser; a page with an
 * empty address is not opened.
 */
#include "game/foundation/links.h"

std::string Links::Url(const std::string& name) { return Files::ReadContent("settings/links.json").value().at(name); }

bool Links::Has(const std::string& name) { return !Url(name).empty(); }

bool Links::IsPage(const std::string& url) {
  return std::ranges::any_of(std::array{"http://", "https://"},
                             [&](const std::string& scheme) { return url.starts_with(scheme) && url != scheme; });
}

void Links::Open(const std::string& name, const std::vector<std::pair<std::string, std::string>>& query) {
  auto url = Url(name);
  if (url.empty()) return;
  // The first pair follows a ? unless the address has one already, the others a &: ?a=1&b=2.
  for (auto& [key, value] : query)
    url += fmt::format("{}{}={}", url.find('?') == std::string::npos ? '?' : '&', key, Web::Escape(value));
  Device::OpenUrl(url);
}
