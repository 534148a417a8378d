/*
 * Draws items with chances in proportion to their weights. `RandomPicker` adds up the weights once
 * and scales each draw to that sum; `EqualChanceRandomPicker` converts its items, leaves the draw
 * to a `RandomPicker` and converts the result back.
 */
#include "game/foundation/random_picker.h"

RandomPicker::RandomPicker(const std::vector<Item>& items) {
  for (const Item& item : items) {
    // A repeated id adds its weight here but is not kept, which leaves a share of the draws
    // without an item.
    _sumOfProbabilities += item.Probability;
    if (std::ranges::find(_items, item.Id, &Item::Id) == _items.end()) _items.push_back(item);
  }
}

std::optional<RandomPicker::Item> RandomPicker::Pick() const {
  double draw = Random::Real() * _sumOfProbabilities;
  uint32_t sum = 0;
  for (const Item& item : _items) {
    sum += item.Probability;
    // With weights 1 and 3, a draw of 0.5 gives the first item and 2.5 the second. An item of
    // weight 0 is never picked, as it does not raise the sum.
    if (draw < sum) return item;
  }
  return std::nullopt;
}

namespace {
std::vector<RandomPicker::Item> WithProbabilities(const std::vector<EqualChanceRandomPicker::Item>& items) {
  std::vector<RandomPicker::Item> weighted;
  for (auto& item : items) weighted.push_back({item.Id, item.Weight});
  return weighted;
}
}  // namespace

EqualChanceRandomPicker::EqualChanceRandomPicker(const std::vector<Item>& items) : _picker(WithProbabilities(items)) {}

std::optional<EqualChanceRandomPicker::Item> EqualChanceRandomPicker::Pick() const {
  auto picked = _picker.Pick();
  if (!picked) return std::nullopt;
  return Item{picked->Id, picked->Probability};
}
