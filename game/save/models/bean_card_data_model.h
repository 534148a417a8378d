#pragma once

#include "game/save/save_data_model.h"

class BeanCardModel : public SaveRecord {
 public:
  int Index;
  int Amount = 0;

  explicit BeanCardModel(int index = 0) : Index(index) {}
  void Store(SaveFields& save) override;

  void AddAmount(int amount);  // never below 0
};

// What is in the roastery's drum, from the paid scoop until its card is taken.
struct RoastBatch : SaveRecord {
  int Rarity = 0;  // 0: the drum is empty
  int BeanSelectCount = 0;
  int RoastStage = 0;  // roasts made
  int BeanIndex = 0;
  int BeforeBeanIndex = 0;      // before the last roast
  bool IsChanceRaised = false;  // for the next roast

  void Store(SaveFields& save) override;
  bool HasBegun() const { return Rarity > 0; }
};

// The cards of roasted beans, and the beans that are being roasted or packaged for sale.
class BeanCardDataModel : public SaveDataModel {
 public:
  Records<BeanCardModel> BeanCardModelDict{this, &BeanCardModel::Index};  // a kind stays after its last card
  OrderedMap<int, int> BeanCountDict;                                     // from older versions; read only
  std::vector<int> PackagingBeans, PackagingExpectFlavor;
  RoastBatch Batch;

  SaveDataName TableName() const override { return SaveDataName::BeanCardData; }
  void Store(SaveFields& save) override;

  void AddBeanCard(int beanIndex, int amount);
  int GetBeanCardAmount(int beanIndex) const;
  void ClearBeanCards();
  void SetBatch(const RoastBatch& batch);

  void SetPackagingBean(std::vector<int> beanIndexes);
  void ClearPackagingBean() { SetPackagingBean({}); }
  void SetPackagingExpectFlavor(std::vector<int> flavorIndexes);
};
