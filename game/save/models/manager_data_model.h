#pragma once

#include "game/save/models/manager_model.h"
#include "game/save/save_data_model.h"

class ManagerDataModel : public SaveDataModel {
 public:
  static constexpr int MaxManagerCount = 5;  // slots of a cafe

  // A manager has taken or left a slot. Passes the cafe, the slot and the manager.
  static inline const Static<Event<int, int, int>> OnPlaced;
  static inline const Static<Event<int, int, int>> OnUnplaced;

  Records<ManagerModel> ManagerModelDict{this, &ManagerModel::Index};
  OrderedMap<int, std::vector<int>> PlacedManagerDict;         // by cafe: the managers in its slots; 0: empty
  OrderedMap<int, std::vector<int>> ManagerSkillCoolTimeDict;  // of older saves, by cafe x 100 + slot: seconds

  SaveDataName TableName() const override { return SaveDataName::ManagerData; }
  void Store(SaveFields& save) override;
  void Verify() const override;
  void CalculateOnInitialize() override;

  void AddManager(int managerIndex, int amount);
  int CardsMissing(int managerIndex) const;  // until it has reached the highest level
  int GetHighestManagerLevel() const;

  bool IsManagerPlaced(int managerIndex) const { return GetManagerPlacedCafeIndex(managerIndex) != -1; }
  int GetManagerPlacedCafeIndex(int managerIndex) const;  // -1: nowhere
  void PlaceManager(int cafeIndex, int slotIndex, int managerIndex);
  void UnplaceManager(int managerIndex);
  void UnplaceManager(int cafeIndex, int slotIndex);
  std::vector<int> GetPlacedManagers(int cafeIndex) const;
  int GetMaxPlacedManagerCount() const;  // in one cafe

  // Between two skills a manager rests, wherever it is and also while the game is closed.
  int GetManagerSkillCoolTime(int managerIndex) const;  // seconds
  void SetManagerSkillCoolTime(int managerIndex, int coolTime);

 private:
  void OnDailyReset();
  void TakeOverCoolTimesOfSlots();
};
