#include "game/ui/windows/world/prestige_red_dot.h"

#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"

FIELDS(WorldMapPrestigeCellRedDotSO)

bool WorldMapPrestigeCellRedDotSO::GetStatus(std::optional<int> cafeIndex) {
  auto cafe = cafeIndex ? DataContainer::Instance()->CafeDict.Find(*cafeIndex) : nullptr;
  if (!cafe) return false;
  auto& cafes = GameLogic::Cafe();
  if (cafes.GetPrestigeCount(cafeIndex) < 1) return cafes.CurrentFame(*cafeIndex) >= cafe->RequireFame;
  return cafes.CalculateTowerLevelOverall(*cafeIndex) >= cafe->PrestigeLevelCondition;
}

RedDotCauses WorldMapPrestigeCellRedDotSO::DependsOn() { return {ChangeEventType::Fame, SaveDataName::TowerData}; }
