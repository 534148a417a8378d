/*
 * Small helpers that read the server's answers and rows, check table names and translate language
 * codes. They keep no state, and each gives a plain default for input it does not know, such as an
 * empty text, false or English.
 */
#include "game/server/backend_extension.h"

#include "game/foundation/text_util.h"
#include "game/save/save_data_name.h"

namespace BackendExtension {
namespace {
// Ignores case, so a change of capitals in the server's messages does not matter.
bool Contains(const std::string& text, std::string_view part) {
  return TextUtil::ToLower(text).find(TextUtil::ToLower(part)) != std::string::npos;
}
}  // namespace

std::string ToResultString(const ServerResult& result) {
  return fmt::format("{}:{}:{}", result.Status, result.ErrorCode, result.Message);
}

// There are two ways to have no rows: a plain success with status 200, or a 404 whose message says
// that gameInfo was not found. A 404 about a missing table fits neither and remains a failure.
bool IsGameInfoNotFound(const ServerResult& result) {
  if (result.IsSuccess && result.Status == "200")
    return result.ErrorCode.empty() && Contains(result.Message, "Success");
  return result.Status == "404" && Contains(result.ErrorCode, "NotFoundException") &&
         Contains(result.Message, "gameInfo") && Contains(result.Message, "not") && Contains(result.Message, "found");
}

std::string TextOf(const Json& row, const std::string& key) {
  auto value = row.find(key);
  if (value == row.end() || value->is_null()) return "";
  // A string comes back without its quotes, anything else as JSON text: both "5" and 5 give 5.
  return value->is_string() ? value->get<std::string>() : value->dump();
}

bool ValidateTableNames(const std::vector<std::string>& tableNames) {
  // all_of is true for an empty list, hence the separate test.
  return !tableNames.empty() &&
         std::ranges::all_of(tableNames, [](auto& name) { return ParseEnum<SaveDataName>(name).has_value(); });
}

bool IsTranslationRequiredForNoticeAndPost(const std::string& countryCode) { return countryCode == "ko"; }

std::string ToCountryCode(const std::string& deviceLanguage) {
  static const std::set<std::string> known = {"fr", "de", "pt", "id", "ja",    "ko",
                                              "ru", "es", "th", "vi", "zh-CN", "zh-TW"};
  // Only an exact match counts: zh-CN stays as it is, while zh or en-US becomes en.
  return known.contains(deviceLanguage) ? deviceLanguage : "en";
}

std::string ToBackendCountryCode(const std::string& languageCode) {
  static const std::map<std::string, std::string> countries = {
      {"ko", "KR"}, {"ja", "JP"}, {"zh-CN", "CN"}, {"zh-TW", "TW"}, {"id", "ID"}, {"vi", "VN"},
      {"th", "TH"}, {"es", "ES"}, {"ru", "RU"},    {"fr", "FR"},    {"de", "DE"}, {"pt", "PT"}};
  // English has no entry, so en gets US in the same way as an unknown code.
  auto country = countries.find(languageCode);
  return country == countries.end() ? "US" : country->second;
}

}  // namespace BackendExtension
