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

// The cards of roasted beans, and the beans that are being packaged for sale.
class BeanCardDataModel : public SaveDataModel {
 public:
  Records<BeanCardModel> BeanCardModelDict{this, &BeanCardModel::Index};  // a kind stays when its last card is gone
  OrderedMap<int, int> BeanCountDict;                                     // from an older version; only read
  std::vector<int> PackagingBeans, PackagingExpectFlavor;

  SaveDataName TableName() const override { return SaveDataName::BeanCardData; }
  void Store(SaveFields& save) override;
  void Verify() const override;

  void AddBeanCard(int beanIndex, int amount);
  int GetBeanCardAmount(int beanIndex) const;
  void ClearBeanCards();

  void SetPackagingBean(std::vector<int> beanIndexes);
  void ClearPackagingBean() { SetPackagingBean({}); }
  void SetPackagingExpectFlavor(std::vector<int> flavorIndexes);
};
