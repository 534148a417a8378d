// A step of the build: writes an accessor and a constant for the key of every text.
//   write-accessors terms.txt script_localization.h

#include "game/localization/catalogue.h"

#include <map>

namespace {
// "UI/Mail/Ad/Title" becomes UI_Mail_Ad::Title, "Tower/10000" becomes Tower::_10000.
std::string CategoryOf(const std::string& key) {
  std::string category = key.substr(0, key.find('/') == std::string::npos ? 0 : key.rfind('/'));
  std::replace(category.begin(), category.end(), '/', '_');
  return category.empty() ? "" : "::" + category;
}

std::string NameOf(const std::string& key) {
  const std::string name = key.substr(key.rfind('/') + 1);
  return name[0] >= '0' && name[0] <= '9' ? "_" + name : name;
}
}  // namespace

int main(int, char** arguments) {
  std::map<std::string, Catalogue::Keys> categories;
  for (const std::string& key : Catalogue::ReadFile(arguments[1])) categories[CategoryOf(key)].push_back(key);

  std::ofstream header(arguments[2]);
  header << "#pragma once\n// Written from game/localization/terms.txt.\n";
  for (const auto& [category, keys] : categories) {
    header << "namespace ScriptTerms" << category << " {\n";
    for (const std::string& key : keys) header << "constexpr const char* " << NameOf(key) << " = \"" << key << "\";\n";
    header << "}\nnamespace ScriptLocalization" << category << " {\n";
    for (const std::string& key : keys)
      header << "inline std::string " << NameOf(key) << "() { return engine::Localization::Text(\"" << key
             << "\"); }\n";
    header << "}\n";
  }
  return header.flush() && !categories.empty() ? 0 : 1;
}
