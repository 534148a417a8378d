#pragma once

#include <algorithm>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

// The keys of all texts stand in terms.txt in a compact form. A line is a prefix and the items that follow it:
//   UI/Tip_: Cash Owner_{00+2}   "UI/Tip_Cash", "UI/Tip_Owner_00", "UI/Tip_Owner_01"
// Braces hold alternatives, which may be empty and may hold braces; N+k counts k numbers up from N; P*n is P/0 to P/(n-1).
namespace Catalogue {
using Keys = std::vector<std::string>;

inline Keys ReadItem(std::string_view& text);

inline int ReadNumber(std::string_view& text) {
  int number = 0;
  for (; !text.empty() && text[0] >= '0' && text[0] <= '9'; text.remove_prefix(1)) number = number * 10 + text[0] - '0';
  return number;
}

inline Keys CountFrom(const std::string& first, int count) {
  Keys numbers;
  for (int number = std::stoi(first), end = number + count; number < end; number++) {
    std::string digits = std::to_string(number);
    numbers.push_back(std::string(first.size() - std::min(first.size(), digits.size()), '0') + digits);
  }
  return numbers;
}

inline Keys Join(const Keys& heads, const Keys& tails) {
  Keys keys;
  for (const std::string& head : heads)
    for (const std::string& tail : tails) keys.push_back(head + tail);
  return keys;
}

inline Keys ReadAlternatives(std::string_view& text) {
  Keys all;
  for (bool hasMore = true; hasMore;) {
    Keys keys = ReadItem(text);
    all.insert(all.end(), keys.begin(), keys.end());
    hasMore = text.at(0) == ',';
    text.remove_prefix(1);
  }
  return all;
}

inline Keys ReadItem(std::string_view& text) {
  Keys keys{""};
  while (!text.empty() && text[0] != ',' && text[0] != '}') {
    const char sign = text[0];
    text.remove_prefix(1);
    if (sign == '{') keys = Join(keys, ReadAlternatives(text));
    else if (sign == '+') keys = CountFrom(keys[0], ReadNumber(text));
    else if (sign == '*') keys = Join(Join(keys, {"/"}), CountFrom("0", ReadNumber(text)));
    else for (std::string& key : keys) key += sign;
  }
  return keys;
}

inline Keys Read(const std::string& path) {
  std::ifstream file(path);
  Keys all;
  for (std::string line; std::getline(file, line);) {
    const size_t colon = line.find(": ");
    std::string_view items = std::string_view(line).substr(colon + 2);
    while (!items.empty()) {
      std::string_view item = items.substr(0, items.find(' '));
      items.remove_prefix(std::min(items.size(), item.size() + 1));
      Keys keys = Join({line.substr(0, colon)}, ReadItem(item));
      all.insert(all.end(), keys.begin(), keys.end());
    }
  }
  return all;
}
}  // namespace Catalogue
