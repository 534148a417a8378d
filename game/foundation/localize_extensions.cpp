#include "game/foundation/localize_extensions.h"

std::string LocalizeExtensions::ReplaceLocalize(std::string str, const std::string& param,
                                                const std::string& replaceText) {
  const std::string place = "{[" + param + "]}";
  for (size_t at = 0; (at = str.find(place, at)) != std::string::npos; at += replaceText.size())
    str.replace(at, place.size(), replaceText);
  return str;
}
