/*
 * Decides which red dots for new skins are lit, in three levels that build on each other. A skin's
 * dot reads a stored flag, a type's dot asks the dots of its skins, and the window's dot looks for
 * an open thing whose type is lit or for news about the interior.
 */
#include "game/ui/windows/looks/skin_red_dots.h"

#include "game/cafe/looks/wardrobe.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/windows/looks/skin_cell_contexts.h"

FIELDS(SkinCellRedDotSO)
FIELDS(SkinTypeRedDotSO)
FIELDS(SkinRedDotSO)

RedDotCauses SkinRedDotRule::DependsOn() {
  return {*ResourceDataModel::OnSkinAdded, GameLogic::Skin().OnNewsChanged, ChangeEventType::TowerAdded};
}

bool SkinCellRedDotSO::GetStatus(std::optional<int> skinIndex) {
  // Without an index there is no dot, and the check keeps the empty value from being read.
  return skinIndex && Preferences::GetInt(ResourceDataModel::NewSkinKey(*skinIndex)) == 1;
}

bool SkinTypeRedDotSO::GetStatus(std::optional<int> skinType) {
  return std::ranges::any_of(DataContainer::Instance()->SkinDict, [=](auto& entry) {
    // An empty skin type equals no number, so the dot stays dark without one.
    return static_cast<int>(entry.second.Type) == skinType && IsRedDotLit<SkinCellRedDotSO>(entry.first);
  });
}

// The fitting room has a red dot of its own.
bool SkinRedDotSO::GetStatus(std::optional<int>) {
  return GameLogic::Skin().HasPrestigeNews(SkinPlace::Interior) || FirstWithNewSkin();
}

SkinPreview* FirstWithNewSkin() {
  for (auto preview : Wardrobe::GetCurrentSceneSkinPreviews())
    if (SkinTarget::Of(*preview).IsOpen() && IsRedDotLit<SkinTypeRedDotSO>(static_cast<int>(preview->Type())))
      return preview;
  return nullptr;
}
