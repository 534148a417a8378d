#pragma once

namespace Links {
// A page of content/settings/links.json, in the browser.
void Open(const std::string& name, const std::vector<std::pair<std::string, std::string>>& query = {});
}  // namespace Links
