// A step of the build: writes the accessors of all texts from their catalogue.
// Usage: write-terms TERMS FOLDER

#include "game/localization/catalogue.h"

#include <map>

namespace {
// "UI/Mail/Ad/Title" is UI_Mail_Ad::Title; a name that begins with a digit gets a "_" in front: Tower::_10000.
struct Term {
  std::string Key;
  std::string Name() const {
    std::string name = Key.substr(Key.rfind('/') + 1);
    return name[0] >= '0' && name[0] <= '9' ? "_" + name : name;
  }
  std::string Category() const {
    std::string category = Key.substr(0, Key.find('/') == std::string::npos ? 0 : Key.rfind('/'));
    std::replace(category.begin(), category.end(), '/', '_');
    return category;
  }
};
}  // namespace

int main(int, char** arguments) {
  std::map<std::string, std::vector<Term>> categories;
  for (std::string& key : Catalogue::Read(arguments[1])) {
    Term term{std::move(key)};
    categories[term.Category()].push_back(term);
  }

  const std::string path = std::string(arguments[2]) + "/script_localization";
  std::ofstream header(path + ".h"), source(path + ".cpp");
  header << "// Written by the build from game/localization/terms.txt.\n#pragma once\n#include <string>\n";
  source << "static std::string Text(const char* term) { return engine::Localization::Text(term); }\n";
  for (auto& [category, terms] : categories) {
    const std::string inside = category.empty() ? "" : "::" + category;
    header << "namespace ScriptTerms" << inside << " {\n";
    for (const Term& term : terms) header << "constexpr const char* " << term.Name() << " = \"" << term.Key << "\";\n";
    header << "}\nnamespace ScriptLocalization" << inside << " {\n";
    source << "namespace ScriptLocalization" << inside << " {\n";
    for (const Term& term : terms) {
      header << "std::string " << term.Name() << "();\n";
      source << "std::string " << term.Name() << "() { return Text(\"" << term.Key << "\"); }\n";
    }
    header << "}\n";
    source << "}\n";
  }
  return header.flush() && source.flush() ? 0 : 1;
}
