#pragma once

namespace Links {
std::string Url(const std::string& name);  // of a page of content/settings/links.json

// In the browser.
void Open(const std::string& name, const std::vector<std::pair<std::string, std::string>>& query = {});
}  // namespace Links
