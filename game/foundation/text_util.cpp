/*
 * Parses and checks text without using the locale for numbers. The number functions share
 * TryParse, which trims, adapts the text to std::from_chars and demands that it is used up; Parse
 * turns its empty result into an exception. ParseBigNum builds on the Try versions, so that a
 * failure of either half ends in its own exception type.
 */
#include "game/foundation/text_util.h"

#include <charconv>

namespace {

std::string_view Trim(std::string_view text) {
  constexpr std::string_view Blanks = " \t\n\v\f\r";
  size_t first = text.find_first_not_of(Blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

template <class Number>
std::optional<Number> TryParse(std::string_view text) {
  std::string digits(Trim(text));
  // For fractions "1,5" reads as 1.5. For whole numbers the comma stays and makes the text
  // invalid.
  if constexpr (std::is_floating_point_v<Number>) std::ranges::replace(digits, ',', '.');
  const char* first = digits.data();
  const char* last = first + digits.size();
  // from_chars knows no leading plus, so it is skipped. "+-5" keeps its plus and therefore fails,
  // instead of passing as -5.
  if (digits.starts_with('+') && !digits.starts_with("+-")) first++;
  Number number;
  auto [end, error] = std::from_chars(first, last, number);
  // The end check refuses leftovers such as "12px". The last check refuses "inf" and "nan", which
  // from_chars accepts for floating point.
  if (error != std::errc() || end != last || !std::isfinite(double(number))) return std::nullopt;
  return number;
}

template <class Number>
Number Parse(std::string_view text) {
  if (auto number = TryParse<Number>(text)) return *number;
  throw std::invalid_argument(fmt::format("\"{}\" is no number that fits", text));
}

}  // namespace

std::string TextUtil::ToLower(std::string_view text) {
  std::string lower(text);
  // The letter is taken as unsigned char because std::tolower is undefined for negative values
  // other than EOF.
  std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return lower;
}

bool TextUtil::ParseBool(std::string_view text) {
  auto word = ToLower(Trim(text));
  if (word == "true") return true;
  if (word == "false") return false;
  throw std::invalid_argument(fmt::format("\"{}\" is neither true nor false", text));
}

int TextUtil::ParseInt(std::string_view text) { return Parse<int>(text); }
uint64_t TextUtil::ParseUlong(std::string_view text) { return Parse<uint64_t>(text); }
float TextUtil::ParseFloat(std::string_view text) { return Parse<float>(text); }
double TextUtil::ParseDouble(std::string_view text) { return Parse<double>(text); }

std::optional<int> TextUtil::TryParseInt(std::string_view text) { return TryParse<int>(text); }
std::optional<float> TextUtil::TryParseFloat(std::string_view text) { return TryParse<float>(text); }
std::optional<double> TextUtil::TryParseDouble(std::string_view text) { return TryParse<double>(text); }

BigNumber TextUtil::ParseBigNum(std::string_view text) {
  // "1.5_3" gives mantissa 1.5 and exponent 3. The split is at the first underscore, so in "1_2_3"
  // the exponent "2_3" is invalid.
  size_t mark = text.find('_');
  if (mark != std::string_view::npos) {
    auto mantissa = TryParseDouble(text.substr(0, mark));
    auto exponent = TryParseInt(text.substr(mark + 1));
    if (mantissa && exponent) return {*mantissa, *exponent};
  }
  throw BigNumberStringParseException(fmt::format("\"{}\" is no big number", text));
}

bool TextUtil::IsBlank(std::string_view text) { return Trim(text).empty(); }

bool TextUtil::IsPlainName(std::string_view text) {
  auto isPlain = [](unsigned char letter) { return std::isalnum(letter) || letter == '-' || letter == '_'; };
  return !text.empty() && std::ranges::all_of(text, isPlain);
}
