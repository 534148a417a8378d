#pragma once

#include "game/data/items/item.h"
#include "game/foundation/singleton.h"

// Draws managers and interiors and shows what was drawn.
class RandomPickManager : public Singleton<RandomPickManager> {
 public:
  Item GetManagerReward(int managerIndex) { return {ItemType::Manager, 1, managerIndex}; }
  Answer<> GrantManager(std::vector<Item> managers) {
    for (auto& manager : managers) Item::AddItem(manager);
    return Given();
  }
  std::vector<int> RandomPickManagerIndexes(bool isNormal, int pickCount);  // an index may come again
  std::vector<int> RandomPickManagerIndexesIfNotMaxLevel(bool isNormal, int pickCount, int exceptManagerIndex) {
    return {};
  }
};
