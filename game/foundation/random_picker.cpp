#include "game/foundation/random_picker.h"

RandomPicker::RandomPicker(const std::vector<Item>& items) {
  for (const Item& item : items) {
    _sumOfProbabilities += item.Probability;
    if (std::ranges::find(_items, item.Id, &Item::Id) == _items.end()) _items.push_back(item);
  }
}

std::optional<RandomPicker::Item> RandomPicker::Pick() const {
  double draw = Random::Real() * _sumOfProbabilities;
  uint32_t sum = 0;
  for (const Item& item : _items) {
    sum += item.Probability;
    if (draw < sum) return item;
  }
  return std::nullopt;
}
