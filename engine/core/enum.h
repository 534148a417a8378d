/*
 * ENUM keeps the source text of the enumerators next to the type. EnumEntriesOf parses that text
 * at its first use for a type and keeps the entries, which the other templates search or list.
 */
#pragma once

// Declares an enumeration whose names are known at run time. Use it outside classes. `Name = 3` is allowed.
#define ENUM(Type, ...)            \
  enum class Type { __VA_ARGS__ }; \
  [[maybe_unused]] inline const char* EnumText(Type) { return #__VA_ARGS__; }

namespace engine {

using EnumEntries = std::vector<std::pair<std::string, int>>;
EnumEntries ReadEnumText(const char* text);
std::optional<int> FindEnumName(const EnumEntries& entries, std::string_view name, bool anyCase);

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { EnumText(value); };

template <NamedEnum E>
const EnumEntries& EnumEntriesOf() {
  // E{} only selects the right EnumText by its type; the value is ignored.
  static const EnumEntries entries = ReadEnumText(EnumText(E{}));
  return entries;
}

template <NamedEnum E>
std::string EnumName(E value) {
  // If two names share a number, the first one listed wins. A number without a name is returned as
  // digits.
  for (auto& [name, number] : EnumEntriesOf<E>())
    if (number == static_cast<int>(value)) return name;
  return std::to_string(static_cast<int>(value));
}

template <NamedEnum E>
std::vector<E> EnumValues() {
  std::vector<E> values;
  for (auto& entry : EnumEntriesOf<E>()) values.push_back(static_cast<E>(entry.second));
  return values;
}

template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view name, bool anyCase = false) {
  if (auto number = FindEnumName(EnumEntriesOf<E>(), name, anyCase)) return static_cast<E>(*number);
  return {};
}

}  // namespace engine
