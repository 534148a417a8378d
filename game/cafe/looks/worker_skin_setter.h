#pragma once

#include "game/data/tables/skin.h"

class IngredientTower;

// Decides what a mouse wears: the skin of its menu tower's crew, or else that of the cafe's workers. It belongs beside
// a WorkerSkinController, also on figures that only look like workers.
class WorkerSkinSetter : public Component {
 public:
  void InitializeSkin();
  void EquipSkin(int skinIndex);

  void Started() override;

 private:
  void OnSkinChanged(DataTable::SkinCategory category, DataTable::SkinType type, int skinIndex);
  void OnTowerWorkerSkinChanged(int towerIndex, int skinIndex);
  IngredientTower* Workplace() const;      // null for a figure
  std::optional<int> SkinOfTower() const;  // empty if the cafe's skin applies
};
