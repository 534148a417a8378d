#pragma once

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Reads terms.txt, which holds the keys of all texts in a compact form. A new text needs its key there and a row in
// content/texts. A line is a prefix and what follows it:
//   UI/Tip_: Cash Owner_{00+2}    is "UI/Tip_Cash", "UI/Tip_Owner_00" and "UI/Tip_Owner_01".
// Braces hold alternatives, which may be empty and may hold braces. N+k counts k numbers up from N, P*2 is P/0 and P/1.
namespace Catalogue {
using Keys = std::vector<std::string>;

inline Keys Join(const Keys& heads, const Keys& tails) {
  Keys keys;
  for (const std::string& head : heads)
    for (const std::string& tail : tails) keys.push_back(head + tail);
  return keys;
}

// Counts from a number that is written out, and keeps its width.
inline Keys CountFrom(const std::string& first, int count) {
  Keys numbers;
  for (int number = std::stoi(first), end = number + count; number < end; number++) {
    const std::string digits = std::to_string(number);
    numbers.push_back(std::string(first.size() - std::min(first.size(), digits.size()), '0') + digits);
  }
  return numbers;
}

inline int ReadNumber(std::string_view& text) {
  int number = 0;
  for (; !text.empty() && text[0] >= '0' && text[0] <= '9'; text.remove_prefix(1)) number = number * 10 + text[0] - '0';
  return number;
}

inline Keys ReadAlternatives(std::string_view& text);

// Reads up to the next comma or closing brace of its own level.
inline Keys ReadItem(std::string_view& text) {
  Keys keys{""};
  while (!text.empty() && text[0] != ',' && text[0] != '}') {
    const char sign = text[0];
    text.remove_prefix(1);
    if (sign == '{')
      keys = Join(keys, ReadAlternatives(text));
    else if (sign == '+')
      keys = CountFrom(keys.at(0), ReadNumber(text));
    else if (sign == '*')
      keys = Join(Join(keys, {"/"}), CountFrom("0", ReadNumber(text)));
    else
      keys = Join(keys, {std::string(1, sign)});
  }
  return keys;
}

inline Keys ReadAlternatives(std::string_view& text) {
  Keys all;
  for (char sign = ','; sign == ','; text.remove_prefix(1)) {
    const Keys keys = ReadItem(text);
    all.insert(all.end(), keys.begin(), keys.end());
    sign = text.at(0);
  }
  return all;
}

inline Keys ReadLine(std::string_view line) {
  const size_t colon = line.find(": ");
  if (colon == std::string_view::npos) throw std::invalid_argument("no prefix");
  const std::string prefix(line.substr(0, colon));
  Keys all;
  for (size_t start = colon + 2; start < line.size();) {
    const size_t end = std::min(line.find(' ', start), line.size());
    std::string_view item = line.substr(start, end - start);
    const Keys keys = Join({prefix}, ReadItem(item));
    all.insert(all.end(), keys.begin(), keys.end());
    start = end + 1;
  }
  return all;
}

inline Keys ReadFile(const std::string& path) {
  std::ifstream file(path);
  Keys all;
  for (std::string line; std::getline(file, line);) {
    try {
      const Keys keys = ReadLine(line);
      all.insert(all.end(), keys.begin(), keys.end());
    } catch (const std::exception&) {
      throw std::runtime_error(path + ": cannot read \"" + line + "\"");
    }
  }
  return all;
}
}  // namespace Catalogue
