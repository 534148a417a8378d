#pragma once

#include "game/data/items/content.h"

// The fame at which a feature unlocks. It is read from the file, because tests use it to begin a late game before the
// tables are loaded.
inline int FameFor(ContentType feature) {
  static const auto rows = Json::parse(std::ifstream(CONTENT_FOLDER "/tables/ContentUnlock.json"));
  for (auto& row : rows)
    if (row.at("Type") == EnumName(feature)) return row.at("UnlockFame");
  throw std::runtime_error("nothing opens " + EnumName(feature));
}
