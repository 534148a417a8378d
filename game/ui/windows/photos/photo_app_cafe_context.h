#pragma once

#include "game/ui/value_contexts.h"

class CafeModel;
class ManagerPlacementWindowContext;
class OfflineRewardWindowContext;
class PaidCheeseTowerWindowContext;

class PhotoAppCafeListCellContext : public Context {
 public:
  Property<std::string> CafeName, CafeDescription;
  Property<Picture> FameMedalSprite;
  Property<float> FameFillValue;
  Property<bool> IsLocked;

  explicit PhotoAppCafeListCellContext(int cafeIndex) : _cafeIndex(cafeIndex) {}
  void Refresh();
  void OnClick();

 private:
  int _cafeIndex;
};

// All cafes except the first, which only teaches the game.
class PhotoAppCafeListContext : public Context {
 public:
  Collection<PhotoAppCafeListCellContext> Cells;

  void Initialize() override;
  void Refresh();
};

// What the player has built in one cafe.
class PhotoAppCafeContext : public Context {
 public:
  Property<std::string> CafeName, CoinIncome, MouseCoinIncome, WorkerCount;
  Property<bool> IsMaxMedal;
  Property<Picture> FameMedalSprite, NextFameMedalSprite;
  Property<float> FameFillValue;
  Property<std::string> FameAmount, MedalMinFameAmount, MedalMaxFameAmount;
  Property<std::shared_ptr<ManagerPlacementWindowContext>> Desks;  // with its Managers
  Property<std::shared_ptr<OfflineRewardWindowContext>> OfflineReward;
  Property<std::shared_ptr<PaidCheeseTowerWindowContext>> PaidCheeseTower;

  void Initialize() override;
  void Dispose() override;
  void SetCafe(int cafeIndex);
  void ShowIncomes();  // each boost changes them, and so do the managers
  void SetManagerPlacement(int cafeIndex);
  void RefreshManagerPlacement();
  void PressMedalInfoButton();

 private:
  void SetMedal(const CafeModel& cafe);
  void DisposePanels();
  int _cafeIndex = 0;  // 0: none yet
};

// What the player has done, in numbers.
class PhotoAppStatContext : public Context {
 public:
  Collection<DoubleStringContext> Cells;
  void Refresh();
};
