#include "game/ui/opening_text.h"

#include "game/data/data_container.h"
#include "game/data/names.h"

std::string WithOpening(const std::string& text, ContentType feature) {
  auto& row = DataContainer::Instance()->ContentUnlockDict.at(feature);
  return Localization::Fill(text, {{LocalizeParams::Value1, CafeNameOf(row.UnlockCafeId)},
                                   {LocalizeParams::Value2, std::to_string(row.RoadMapFame)}});
}
