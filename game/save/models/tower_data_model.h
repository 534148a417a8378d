#pragma once

#include "game/data/tables/tower.h"
#include "game/save/models/tower_model.h"
#include "game/save/save_data_model.h"

// Every tower that the player has built, by its seat. Seats are numbered across all cafes.
class TowerDataModel : public SaveDataModel {
 public:
  Records<TowerModel> TowerModelDict{this, &TowerModel::Seat};
  std::vector<int> BuildIndexes;  // of the built towers, in the order of building; not stored
  int PaidCheeseTowerLevel = 0;   // 0: there is none

  SaveDataName TableName() const override { return SaveDataName::TowerData; }
  void Store(SaveFields& save) override;
  void Verify() const override;
  void CalculateOnInitialize() override;

  TowerModel* GetTowerModel(int seat) const { return TowerModelDict.Find(seat); }
  bool HasTower(int towerIndex, std::optional<int> cafeIndex = {}, std::optional<int> subIndex = {}) const;
  int CalculateWorkerCount(int cafeIndex) const;
  const TowerModel* GetLastTowerModel() const;  // the last one in the build order, or null

  void AddTower(int seat, const DataTable::BuildOrder& buildOrder);  // on an empty seat
  void LevelUpTower(int seat, int amount);
  void AddWorker(int seat);  // to an ingredient tower
  void SetTowerSeat(int beforeSeat, int newSeat);
  void ResetTowerLevel(int seat);
  void ResetWorkerCount(int seat);
  void InitializePaidCheeseTowerLevel();
  void LevelUpPaidCheeseTower();
};
