#include "game/app/services/remote_config_util.h"

#include "services/cloud.h"

std::string RemoteConfigUtil::GetStringValue(const std::string& key) { return Cloud::Setting(key); }
