#pragma once

#include "game/save/models/cafe_model.h"
#include "game/save/save_data_model.h"

class CafeDataModel : public SaveDataModel {
 public:
  Records<CafeModel> CafeModelDict{this, &CafeModel::Index};  // from 0, without gaps
  int CurrentCafeIndex = 0;

  CafeDataModel();
  SaveDataName TableName() const override { return SaveDataName::CafeData; }
  void Store(SaveFields& save) override;
  void Verify() const override;

  CafeModel* GetCurrentCafeModel();  // never null
  void PurchaseCafe(int cafeIndex);
  void SetCurrentCafeIndex(int cafeIndex);

  int GetOverallFame() const;
  int CalculateLevel() const;                  // of the player, by the fame of all cafes
  int CalculateRubyMedalAmountByCafe() const;  // cafes with the maximum fame
};
