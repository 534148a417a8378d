#pragma once

#include "game/data/tables/skin.h"

class IngredientTower;

// Decides what a mouse wears: the skin of the menu tower that it works for, else that of the cafe. It stands beside a
// WorkerSkinController, also on figures that only look like workers.
class WorkerSkinSetter : public Component {
 public:
  void InitializeSkin();
  void EquipSkin(int skinIndex);

  void Started() override;

 private:
  void OnSkinChanged(DataTable::SkinCategory category, DataTable::SkinType type, int skinIndex);
  void OnTowerWorkerSkinChanged(int towerIndex, int skinIndex);
  IngredientTower* Workplace() const;      // none for a figure
  std::optional<int> SkinOfTower() const;  // none: the cafe's holds
};
