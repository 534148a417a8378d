/*
 * Draws manager indexes by weight from the percentage table, using its normal or its special
 * column.
 */
#include "game/progression/random_pick_manager.h"

#include "game/data/data_container.h"
#include "game/foundation/random_picker.h"

std::vector<int> RandomPickManager::RandomPickManagerIndexes(bool isNormal, int pickCount) {
  std::vector<RandomPicker::Item> weights;
  for (auto& [index, row] : DataContainer::Instance()->ManagerPercentageDict)
    weights.push_back({index, isNormal ? row.Normal : row.Special});
  RandomPicker picker(weights);
  std::vector<int> indexes;
  // A pick without a result is left out, so fewer than pickCount indexes may come back.
  for (int i = 0; i < pickCount; i++)
    if (auto picked = picker.Pick()) indexes.push_back(picked->Id);
  return indexes;
}
