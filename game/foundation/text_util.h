#pragma once

struct BigNumberStringParseException : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Parses stored texts in the same way in every language of the device. Blanks around a value are ignored, and fractions
// may have a decimal comma. Invalid texts throw std::invalid_argument.
namespace TextUtil {
bool ParseBool(std::string_view text);  // "True" or "False" in any case
int ParseInt(std::string_view text);
uint64_t ParseUlong(std::string_view text);
float ParseFloat(std::string_view text);
double ParseDouble(std::string_view text);
BigNumber ParseBigNum(std::string_view text);  // throws BigNumberStringParseException

std::optional<int> TryParseInt(std::string_view text);
std::optional<float> TryParseFloat(std::string_view text);
std::optional<double> TryParseDouble(std::string_view text);

std::string ToLower(std::string_view text);  // A to Z only
bool IsBlank(std::string_view text);         // empty, or white space only
bool IsPlainName(std::string_view text);     // letters, digits, - and _: it can name a file
}  // namespace TextUtil
