/*
 * Lights the dot of a map cell when its cafe is in the table and can be renovated. A cell without
 * an index stays dark.
 */
#include "game/ui/windows/world/prestige_red_dot.h"

#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"

FIELDS(WorldMapPrestigeCellRedDotSO)

bool WorldMapPrestigeCellRedDotSO::GetStatus(std::optional<int> cafeIndex) {
  return cafeIndex && DataContainer::Instance()->CafeDict.contains(*cafeIndex) &&
         GameLogic::Cafe().CanPrestige(*cafeIndex);
}

RedDotCauses WorldMapPrestigeCellRedDotSO::DependsOn() { return {ChangeEventType::Fame, SaveDataName::TowerData}; }
