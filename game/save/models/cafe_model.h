#pragma once

#include "game/save/save_record.h"

// A spot in a cafe that can have a skin.
class InteriorSpotModel : public SaveRecord {
 public:
  int Index;          // the thousands are the cafe's index
  int SkinIndex = 0;  // 0: the original look

  explicit InteriorSpotModel(int index = 0) : Index(index) {}
  void Store(SaveFields& save) override;

  void SetSkinIndex(int index);
};

// A cafe that the player has opened: its money and fame, and how it looks.
class CafeModel : public SaveRecord {
 public:
  int Index;
  int Fame = 0;
  BigNumber Coin, MouseCoin;
  int TerrainStage = 0;
  std::vector<int> ChestRewards, ManagerSkillRewards;  // of the chests on the floor, by their table
  int WorkerSkinIndex = 0;
  int PrestigeCount = 0;
  Records<InteriorSpotModel> InteriorSpotDict{this, &InteriorSpotModel::Index};

  explicit CafeModel(int index = 0) : Index(index) {}
  void Store(SaveFields& save) override;

  void AddCoin(const BigNumber& coin);
  void SubtractCoin(const BigNumber& coin);  // never below zero
  void ResetCoin();
  void AddMouseCoin(const BigNumber& mouseCoin, bool playCoinSound);
  void SubtractMouseCoin(const BigNumber& mouseCoin);
  void ResetMouseCoin();

  void AddFame(int fame);
  void SetFameForDebug(int fame);                    // without the effects of fame
  static int MedalIndexOf(int cafeIndex, int fame);  // the number of stars on the medal for this fame
  int CalculateFameMedalIndex() const { return MedalIndexOf(Index, Fame); }
  float GetFameExpRatio() const;  // progress to the next star, from 0 to 1

  void SetTerrainStage(int stage);
  void SetWorkerSkin(int skinIndex);
  void AddChestReward(int rewardIndex);     // a chest was placed
  void RemoveChestReward(int rewardIndex);  // it was opened
  void AddManagerSkillReward(int rewardIndex);
  void RemoveManagerSkillReward(int rewardIndex);
  void AddPrestigeCount();
  void AddInteriorSpot(int index);

 private:
  void LogFame() const;
};
