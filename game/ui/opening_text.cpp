/*
 * Builds the texts that name the cafe, and the fame, at which a feature opens. Both lookups by
 * feature need a row in ContentUnlockDict.
 */
#include "game/ui/opening_text.h"

#include "game/data/data_container.h"
#include "game/data/names.h"
#include "texts/UI.h"

std::string FameIn(int cafeIndex, int fame) {
  return Localization::Fill(
      ScriptLocalization::UI_WorldMap_CafeOpenCondition::_0(),
      {{LocalizeParams::Cafe, CafeNameOf(cafeIndex)}, {LocalizeParams::Value, std::to_string(fame)}});
}

std::string OpeningOf(ContentType feature) {
  auto& row = DataContainer::Instance()->ContentUnlockDict.at(feature);
  // With a fame of 0 the cafe's name is enough. WithOpening has no such case and would fill in
  // "0".
  return row.RoadMapFame > 0 ? FameIn(row.UnlockCafeId, row.RoadMapFame) : CafeNameOf(row.UnlockCafeId);
}

std::string WithOpening(const std::string& text, ContentType feature) {
  auto& row = DataContainer::Instance()->ContentUnlockDict.at(feature);
  return Localization::Fill(text, {{LocalizeParams::Value1, CafeNameOf(row.UnlockCafeId)},
                                   {LocalizeParams::Value2, std::to_string(row.RoadMapFame)}});
}
