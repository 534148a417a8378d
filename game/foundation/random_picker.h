#pragma once

// Draws one of its items, each as often as its weight says.
class RandomPicker {
 public:
  struct Item {
    int Id;
    uint32_t Probability;
  };

  explicit RandomPicker(const std::vector<Item>& items);

  const std::vector<Item>& Items() const { return _items; }  // each id once

  // None when no item has a weight. The weight of an item whose id came before draws none, too.
  std::optional<Item> Pick() const;

 private:
  std::vector<Item> _items;
  uint32_t _sumOfProbabilities = 0;
};

// The same, for lists that speak of weights.
class EqualChanceRandomPicker {
 public:
  struct Item {
    int Id;
    uint32_t Weight;
  };

  explicit EqualChanceRandomPicker(const std::vector<Item>& items);

  std::optional<Item> Pick() const;

 private:
  RandomPicker _picker;
};
