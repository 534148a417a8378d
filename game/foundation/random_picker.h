#pragma once

// Draws one of its items at random, by their weights.
class RandomPicker {
 public:
  struct Item {
    int Id;
    uint32_t Probability;
  };

  explicit RandomPicker(const std::vector<Item>& items);

  const std::vector<Item>& Items() const { return _items; }  // each id once

  // Empty if no item has a weight, or if the draw falls on the weight of a repeated id.
  std::optional<Item> Pick() const;

 private:
  std::vector<Item> _items;
  uint32_t _sumOfProbabilities = 0;
};

// The same, for items with a `Weight`.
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
