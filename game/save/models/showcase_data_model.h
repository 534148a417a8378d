#pragma once

#include "game/save/models/showcase_model.h"
#include "game/save/save_data_model.h"

// The showcases with the menus that wait on their seats for a guest. ShowcaseLogic knows how many fit.
class ShowcaseDataModel : public SaveDataModel {
 public:
  Records<ShowcaseModel> ShowcaseModelDict{this, &ShowcaseModel::ShowcaseIndex};

  SaveDataName TableName() const override { return SaveDataName::ShowcaseData; }
  void Store(SaveFields& save) override;
  void Verify() const override;

  Records<MenuModel>& GetRegisteredMenus(int showcaseIndex);                   // by seat
  void EnqueueMenu(int showcaseIndex, int menuIndex, const BigNumber& price);  // on the first free seat
  void DequeueMenu(int showcaseIndex, std::optional<int> seat = {});           // by default of the first occupied seat
  void ClearMenu(int showcaseIndex);
  void LevelUpShowcase(int showcaseIndex);

 private:
  ShowcaseModel& GetOrAdd(int showcaseIndex);
};
