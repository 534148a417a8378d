#include "game/foundation/links.h"

void Links::Open(const std::string& name) {
  Device::OpenUrl(Json::parse(Files::Read(Files::ContentFolder() + "/settings/links.json").value()).at(name));
}
