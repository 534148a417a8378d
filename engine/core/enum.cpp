/*
 * Turns the text of an enumerator list into names with numbers, and finds a number by its name.
 */
namespace engine {

EnumEntries ReadEnumText(const char* text) {
  EnumEntries entries;
  int next = 0;
  std::istringstream parts(text);
  for (std::string part; std::getline(parts, part, ',');) {
    auto from = part.find_first_not_of(" \n");
    if (from == std::string::npos) continue;
    auto name = part.substr(from, part.find_first_of(" =\n", from) - from);
    // Base 0 also reads hexadecimal. Names without a number count on from the last one: "A, B = 5,
    // C" gives 0, 5 and 6.
    if (auto equals = part.find('='); equals != std::string::npos)
      next = std::stoi(part.substr(equals + 1), nullptr, 0);
    entries.emplace_back(name, next++);
  }
  return entries;
}

std::optional<int> FindEnumName(const EnumEntries& entries, std::string_view name, bool anyCase) {
  auto isSame = [&](char a, char b) { return a == b || (anyCase && std::tolower(a) == std::tolower(b)); };
  for (auto& [known, number] : entries)
    if (std::ranges::equal(known, name, isSame)) return number;
  return {};
}

}  // namespace engine
