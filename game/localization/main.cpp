// A step of the build: writes an accessor and a constant for the key of each text of a file.
//   write-accessors content/texts/UI.tsv texts/UI.h

#include <algorithm>
#include <fstream>
#include <iostream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <string>
#include <vector>

namespace {
std::vector<std::string> ReadKeys(const std::string& path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);  // the names of the columns
  std::vector<std::string> keys;
  std::set<std::string> known;
  while (std::getline(file, line)) {
    const std::string key = line.substr(0, line.find('\t'));
    if (!known.insert(key).second) throw std::runtime_error(path + ": " + key + " stands there twice");
    keys.push_back(key);
  }
  if (keys.empty()) throw std::runtime_error(path + ": there are no texts");
  return keys;
}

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

std::string WriteAccessors(const std::vector<std::string>& keys) {
  const std::regex named("[\\w/]+");  // other keys are whole sentences, which the code uses directly
  std::map<std::string, std::vector<std::string>> categories;
  for (const std::string& key : keys)
    if (std::regex_match(key, named)) categories[CategoryOf(key)].push_back(key);

  std::ostringstream header;
  header << "#pragma once\n";
  for (const auto& [category, members] : categories) {
    header << "namespace ScriptTerms" << category << " {\n";
    for (const std::string& key : members)
      header << "constexpr const char* " << NameOf(key) << " = \"" << key << "\";\n";
    header << "}\nnamespace ScriptLocalization" << category << " {\n";
    for (const std::string& key : members)
      header << "inline std::string " << NameOf(key) << "() { return engine::Localization::Text(\"" << key
             << "\"); }\n";
    header << "}\n";
  }
  return header.str();
}

// An unchanged header is not written, so that nothing is rebuilt.
void WriteIfChanged(const std::string& path, const std::string& text) {
  std::ostringstream written;
  written << std::ifstream(path).rdbuf();
  if (written.str() != text && !(std::ofstream(path) << text).flush())
    throw std::runtime_error(path + ": cannot write");
}
}  // namespace

int main(int, char** arguments) {
  try {
    WriteIfChanged(arguments[2], WriteAccessors(ReadKeys(arguments[1])));
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
