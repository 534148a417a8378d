#pragma once

#include "game/save/save_record.h"

// A tower on its seat. `Tower` on the floor shows it.
class TowerModel : public SaveRecord {
 public:
  int CafeIndex = 0;
  int TowerIndex = 0, TowerSubIndex = 0;  // the kind, and which one of that kind
  int TargetTowerIndex = 0;               // the menu tower that an ingredient tower supplies
  int Level = 1;
  int Seat;
  int WorkerCount = 0;
  bool IsNextWorkerFree = false;
  int SkinIndex = 0;
  int WorkerSkinIndex = -1;    // -1: its workers wear the skin of the whole cafe
  int UncollectedSeconds = 0;  // of a rest tower: the time whose earnings still wait there

  explicit TowerModel(int seat = 0) : Seat(seat) {}
  void Store(SaveFields& save) override;
  std::shared_ptr<TowerModel> DeepCopy() const { return std::make_shared<TowerModel>(*this); }

  void Build(int cafeIndex, int towerIndex, int towerSubIndex, int targetTowerIndex);
  void SetLevel(int value);
  void AddLevel(int amount);
  void SetSeat(int value);
  void SetWorkerCount(int value);
  void AddWorkerCount(int amount);
  void SetNextWorkerFree(bool isFree);
  void SetUncollectedSeconds(int value);
  void SetTowerSkin(int skinIndex);
  void SetWorkerSkin(int skinIndex);
  void SetSubIndexForMigration(int value);

 private:
  void SetIfNew(int& field, int value, bool isCritical = false);
};
