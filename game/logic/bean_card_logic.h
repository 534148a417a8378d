#pragma once

#include "game/logic/feature_logic.h"

ENUM(BeanPackagingStatus, Idle, OnSale, Done)

// Bean cards and their packaging.
class BeanCardLogic : public FeatureLogic {
 public:
  int GetBeanCardAmount() { return 0; }
  BeanPackagingStatus GetBeanPackagingStatus() { return BeanPackagingStatus::Idle; }
  void RemoveAllPackagingBeans() {}
};
