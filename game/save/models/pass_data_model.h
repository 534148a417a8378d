#pragma once

#include "game/save/models/pass_track_model.h"
#include "game/save/save_data_model.h"

// The pass of a cafe.
class PassModel : public PassTrackModel {
 public:
  int Index;
  int Exp = 0;
  DateTime PassStartDate;
  int PurchaseExpCount = 0;  // experience bought today

  explicit PassModel(int cafeIndex = 0);
  void Store(SaveFields& save) override;

  void AddExp(int exp);
  void AddPurchaseExpCount(int count);
  void OnDailyReset() override;
};

class PassDataModel : public SaveDataModel {
 public:
  Records<PassModel> CafePassModelDict{this, &PassModel::Index};  // by cafe
  OrderedMap<int, int> EarlyExp;                                  // for cafes that have no pass yet

  SaveDataName TableName() const override { return SaveDataName::PassData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;

  void AddCafePassModel(int cafeIndex);
  void AddCafePassExp(int cafeIndex, int exp);
  int GetExp(int cafeIndex) const;  // including experience gained before the pass exists
  int GetPassMissionValue(int cafeIndex, int missionIndex) const;
  void AddPassMissionValue(int cafeIndex, int missionIndex, int missionValue);  // only to missions that have begun
  bool GetPassMissionGranted(int cafeIndex, int missionIndex) const;
  void SetPassMissionGranted(int cafeIndex, int missionIndex, bool isGranted);

 private:
  void OnDailyReset();
};
