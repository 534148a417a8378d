/*
 * Holds the state of one tower and reports changes to it through Changed. The setters for numbers
 * share SetIfNew, which stays silent if the value is the same, while the Add methods, Build and
 * the skin setters report each call. The rules about which tower may have workers or levels are
 * left to the caller.
 */
#include "game/save/models/tower_model.h"

void TowerModel::Store(SaveFields& save) {
  save("cf_idx", CafeIndex, "tw_idx", TowerIndex, "tw_s_idx", TowerSubIndex, "tg_idx", TargetTowerIndex);
  save("lvl", Level, "st", Seat, "w_cnt", WorkerCount, "skn_idx", SkinIndex, "wskn_idx", WorkerSkinIndex);
  save("unc_sec", UncollectedSeconds, "w_free", IsNextWorkerFree);
}

void TowerModel::Build(int cafeIndex, int towerIndex, int towerSubIndex, int targetTowerIndex) {
  CafeIndex = cafeIndex;
  TowerIndex = towerIndex;
  TowerSubIndex = towerSubIndex;
  TargetTowerIndex = targetTowerIndex;
  Changed();
}

void TowerModel::SetLevel(int value) { SetIfNew(Level, value); }
void TowerModel::SetSeat(int value) { SetIfNew(Seat, value); }
void TowerModel::SetWorkerCount(int value) { SetIfNew(WorkerCount, value); }
void TowerModel::SetUncollectedSeconds(int value) { SetIfNew(UncollectedSeconds, value); }
void TowerModel::SetSubIndexForMigration(int value) { SetIfNew(TowerSubIndex, value, true); }

void TowerModel::SetIfNew(int& field, int value, bool isCritical) {
  // Setting level 3 on a tower of level 3 ends here, so repeated calls do not mark the record as
  // changed.
  if (field == value) return;
  field = value;
  Changed(isCritical);
}

void TowerModel::AddLevel(int amount) {
  Level += amount;
  Changed();
}

void TowerModel::AddWorkerCount(int amount) {
  WorkerCount += amount;
  Changed();
}

void TowerModel::SetNextWorkerFree(bool isFree) {
  // Only a real switch is reported, and then with the same critical flag as a migrated sub index.
  if (IsNextWorkerFree == isFree) return;
  IsNextWorkerFree = isFree;
  Changed(true);
}

void TowerModel::SetTowerSkin(int skinIndex) {
  SkinIndex = skinIndex;
  Changed();
}

void TowerModel::SetWorkerSkin(int skinIndex) {
  WorkerSkinIndex = skinIndex;
  Changed();
}
