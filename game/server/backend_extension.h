#pragma once

#include "services/game_server.h"

namespace BackendExtension {

std::string ToResultString(const ServerResult& result);       // status:error:message
bool IsGameInfoNotFound(const ServerResult& result);          // a player without rows, not a failed read
std::string TextOf(const Json& row, const std::string& key);  // of a value of any type; empty if it is absent or null
bool ValidateTableNames(const std::vector<std::string>& tableNames);  // not empty, and each is a table of the save
bool IsTranslationRequiredForNoticeAndPost(const std::string& countryCode);
std::string ToCountryCode(const std::string& deviceLanguage);
std::string ToBackendCountryCode(const std::string& languageCode);

}  // namespace BackendExtension
