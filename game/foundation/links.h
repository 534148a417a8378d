#pragma once

namespace Links {
void Open(const std::string& name);  // a page of content/settings/links.json, in the browser
}
