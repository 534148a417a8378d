#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

ENUM(BeanPackagingStatus, Idle, OnSale, Done)

// Spare bean cards are sold by the bag: up to three kinds go in. Some hours later they earn cash, depending on their
// rarity, and points, depending on the flavours in demand.
class BeanCardLogic : public FeatureLogic {
 public:
  static constexpr int BeanCardSlotCount = 3;
  static constexpr int ExpectFlavorCount = 3;
  static constexpr int RewardSlotCount = 5;

  int GetBeanCardAmount() const;  // of all kinds together

  // ---- what goes into the bag. It cannot be changed after the sale has begun
  const std::vector<int>& GetPackagingBeans() const;
  bool IsPackagingBean(int beanIndex) const;
  void SetPackagingBeans(std::vector<int> beanIndexes);
  bool AddPackagingBean(int beanIndex);  // false if the bag is full
  void RemovePackagingBean(int beanIndex);
  void RemoveAllPackagingBeans();
  std::vector<int> GetRecommendedPackagingBeans();

  // ---- the expected reward
  std::vector<int> GetPackagingExpectFlavors();  // drawn at the first call, and after each sale
  std::vector<int> GetPackagingSelectedFlavors() const;
  int GetCompletedFlavorCount();
  std::vector<Item> CalculateEstimatedPackagingReward();

  // ---- the sale
  bool StartBeanPackagingSale();  // false if one is running, or the bag is empty
  BeanPackagingStatus GetBeanPackagingStatus() const;
  bool IsStallWaiting() const;  // for beans, or for the player to collect its earnings
  DateTime GetPackagingEndTime() const;
  float GetPackagingElapseTimeProportion() const;  // can exceed 1
  std::vector<Item> GetPackagingReward();          // ends a sale that is done; the caller grants the items
};
