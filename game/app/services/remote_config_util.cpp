#include "game/app/services/remote_config_util.h"

bool RemoteConfigUtil::ContainsKey(const std::string& key) { return false; }
std::string RemoteConfigUtil::GetStringValue(const std::string& key) { return ""; }
