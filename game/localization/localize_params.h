/*
 * Names the placeholders once, so that code and texts agree on them, and offers a shortcut for
 * texts whose one placeholder is VALUE. The overload for whole numbers converts and hands over to
 * the one for strings.
 */
#pragma once

// The names of the placeholders in texts: "{[VALUE]}".
namespace LocalizeParams {
constexpr const char *Value = "VALUE", *Value0 = "VALUE0", *Value1 = "VALUE1", *Value2 = "VALUE2";
constexpr const char *Count = "COUNT", *Target = "TARGET", *Level = "LEVEL", *Price = "PRICE", *Color = "COLOR";
constexpr const char *Menu = "MENU", *Tower = "TOWER", *Cafe = "CAFE", *Mastery = "MASTERY", *Product = "PRODUCT";
constexpr const char *Manager = "MANAGER", *Manager1 = "MANAGER1", *Manager2 = "MANAGER2", *Name = "NAME";
constexpr const char *Item = "ITEM", *Asset = "ASSET", *Package = "PACKAGE", *Season = "SEASON";
constexpr const char *Year = "YEAR", *Day = "DAY", *Hour = "HOUR", *Minute = "MINUTE", *Second = "SECOND";
}  // namespace LocalizeParams

// The text with its "{[VALUE]}" filled in.
inline std::string WithValue(const std::string& text, const std::string& value) {
  return engine::Localization::Fill(text, {{LocalizeParams::Value, value}});
}
// Takes whole numbers of any width. A bool or char comes out as its number, so true gives "1".
std::string WithValue(const std::string& text, std::integral auto value) {
  return WithValue(text, std::to_string(value));
}
