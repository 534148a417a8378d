#pragma once

#include "game/save/save_record.h"

// A finished menu that waits in a showcase for a guest.
class MenuModel : public SaveRecord {
 public:
  int MenuIndex = 0;
  int SeatIndex = 0;
  int SynergyIndex = 0;  // of the synergy that it takes part in; 0: none
  BigNumber Price;       // as it was when it was placed

  MenuModel() = default;
  MenuModel(int menuIndex, const BigNumber& price, int seatIndex, int synergyIndex);
  void Store(SaveFields& save) override;

  void SetSynergyIndex(int synergyIndex);
};

class ShowcaseModel : public SaveRecord {
 public:
  int ShowcaseIndex;
  int Level = 1;
  Records<MenuModel> MenuModelDict{this, &MenuModel::SeatIndex};

  explicit ShowcaseModel(int showcaseIndex = 0) : ShowcaseIndex(showcaseIndex) {}
  void Store(SaveFields& save) override;

  void LevelUpShowcase();
};
