#pragma once

namespace Links {
std::string Url(const std::string& name);  // of a page in content/settings/links.json

bool Has(const std::string& name);  // false if the page has no address yet

bool IsPage(const std::string& url);  // whether an address that the server sent leads anywhere

// Opens the page in the browser.
void Open(const std::string& name, const std::vector<std::pair<std::string, std::string>>& query = {});
}  // namespace Links
