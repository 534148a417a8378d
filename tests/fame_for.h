#pragma once

#include "game/data/items/content.h"

// The fame of a cafe at which a feature opens, as designers have set it: a late game can begin there. It is asked
// before there is a game that has read the tables.
inline int FameFor(ContentType feature) {
  static const auto rows = Json::parse(std::ifstream(CONTENT_FOLDER "/tables/ContentUnlock.json"));
  for (auto& row : rows)
    if (row.at("Type") == EnumName(feature)) return row.at("UnlockFame");
  throw std::runtime_error("nothing opens " + EnumName(feature));
}
