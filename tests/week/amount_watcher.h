/*
 * At each glance in the game, fails the test if a currency in the purse or a coin amount of a cafe
 * has left its valid range.
 */
#pragma once

#include <gtest/gtest.h>

#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/week/watcher.h"

// No amount is ever negative or undefined.
class AmountWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    if (!IsInGame()) return;
    auto save = SaveDataContainer::Instance();
    auto purse = save->ResourceDataModel();
    for (int amount : {purse->Cash, purse->Gem(), purse->ManagerToken, purse->PrestigeToken, purse->InteriorToken})
      EXPECT_GE(amount, 0);
    // The sign is in the mantissa. Both conditions are needed: infinity would pass the comparison
    // with zero.
    for (auto& cafe : save->CafeDataModel()->CafeModelDict)
      for (auto& amount : {cafe.Coin, cafe.MouseCoin})
        EXPECT_TRUE(std::isfinite(amount.Mantissa) && amount.Mantissa >= 0);
  }
};
