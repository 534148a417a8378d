#pragma once

namespace Links {
std::string Url(const std::string& name);  // of a page of content/settings/links.json

bool Has(const std::string& name);  // an empty one is still to be written

// In the browser.
void Open(const std::string& name, const std::vector<std::pair<std::string, std::string>>& query = {});
}  // namespace Links
