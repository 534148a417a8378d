#include "game/ui/windows/looks/skin_red_dots.h"

#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "game/save/models/resource_data_model.h"

FIELDS(SkinCellRedDotSO)
FIELDS(SkinTypeRedDotSO)
FIELDS(SkinRedDotSO)

RedDotCauses SkinRedDotRule::DependsOn() { return {*ResourceDataModel::OnSkinAdded, GameLogic::Skin().OnNewsChanged}; }

bool SkinCellRedDotSO::GetStatus(std::optional<int> skinIndex) {
  return skinIndex && Preferences::GetInt(ResourceDataModel::NewSkinKey(*skinIndex)) == 1;
}

bool SkinTypeRedDotSO::GetStatus(std::optional<int> skinType) {
  return std::ranges::any_of(DataContainer::Instance()->SkinDict, [=](auto& entry) {
    return static_cast<int>(entry.second.Type) == skinType && IsRedDotLit<SkinCellRedDotSO>(entry.first);
  });
}

bool SkinRedDotSO::GetStatus(std::optional<int>) {
  return GameLogic::Skin().HasPrestigeNews(SkinPlace::Interior) ||
         std::ranges::any_of(DataContainer::Instance()->SkinDict, [](auto& entry) {
           return entry.second.Type != DataTable::SkinType::None && IsRedDotLit<SkinCellRedDotSO>(entry.first);
         });
}
