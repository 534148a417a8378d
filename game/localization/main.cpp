// A step of the build: writes an accessor and a constant for the key of every text.
//   write-accessors TERMS TARGET    reads terms.txt, writes TARGET.h and TARGET.cpp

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

  const std::string target = arguments[2];
  std::ofstream header(target + ".h"), source(target + ".cpp");
  header << "#pragma once\n// Written from game/localization/terms.txt.\n";
  for (const auto& [category, keys] : categories) {
    header << "namespace ScriptTerms" << category << " {\n";
    for (const std::string& key : keys) header << "constexpr const char* " << NameOf(key) << " = \"" << key << "\";\n";
    header << "}\nnamespace ScriptLocalization" << category << " {\n";
    source << "namespace ScriptLocalization" << category << " {\n";
    for (const std::string& key : keys) {
      header << "std::string " << NameOf(key) << "();\n";
      source << "std::string " << NameOf(key) << "() { return engine::Localization::Text(\"" << key << "\"); }\n";
    }
    header << "}\n";
    source << "}\n";
  }
  return header.flush() && source.flush() && !categories.empty() ? 0 : 1;
}
