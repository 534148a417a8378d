#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

ENUM(BeanPackagingStatus, Idle, OnSale, Done)

// Spare bean cards are sold by the bag: up to three kinds go in, and some hours later they bring cash by their rarity
// and points by the flavours that were in demand.
class BeanCardLogic : public FeatureLogic {
 public:
  static constexpr int BeanCardSlotCount = 3;
  static constexpr int ExpectFlavorCount = 3;
  static constexpr int RewardSlotCount = 5;

  int GetBeanCardAmount() const;  // of all kinds together

  // ---- what goes into the bag. Once the sale has begun it stays as it is
  const std::vector<int>& GetPackagingBeans() const;
  bool IsPackagingBean(int beanIndex) const;
  void SetPackagingBeans(std::vector<int> beanIndexes);
  bool AddPackagingBean(int beanIndex);  // false: the bag is full
  void RemovePackagingBean(int beanIndex);
  void RemoveAllPackagingBeans();
  std::vector<int> GetRecommendedPackagingBeans();

  // ---- what it will bring
  std::vector<int> GetPackagingExpectFlavors();  // drawn when first asked for, and after each sale
  std::vector<int> GetPackagingSelectedFlavors() const;
  int GetCompletedFlavorCount();
  std::vector<Item> CalculateEstimatedPackagingReward();

  // ---- the sale
  bool StartBeanPackagingSale();  // false: one is on already, or the bag is empty
  BeanPackagingStatus GetBeanPackagingStatus() const;
  bool IsStallWaiting() const;  // for beans, or to pay for what it has sold
  DateTime GetPackagingEndTime() const;
  float GetPackagingElapseTimeProportion() const;  // goes on past 1
  std::vector<Item> GetPackagingReward();          // ends a sale that is done; the caller grants the items
};
