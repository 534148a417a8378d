#pragma once

// A random item. Throws if there is none.
template <std::ranges::range Items>
auto AnyOf(const Items& items) {
  if (std::ranges::empty(items)) throw std::out_of_range("there is nothing to choose from");
  return *std::next(std::ranges::begin(items), Random::Int(0, std::ssize(items)));
}

// The items in random order.
template <std::ranges::range Items>
auto Shuffle(const Items& items) {
  std::vector<std::ranges::range_value_t<Items>> shuffled(std::ranges::begin(items), std::ranges::end(items));
  for (int i = 0; i + 1 < std::ssize(shuffled); i++)
    std::swap(shuffled[i], shuffled[Random::Int(i, std::ssize(shuffled))]);
  return shuffled;
}

// Sorts the items that a list shows. Equal ones keep their order.
template <class T, class Less>
void Sort(Collection<T>& items, Less isBefore) {
  auto sorted = items.All();
  std::ranges::stable_sort(sorted, isBefore);
  for (int i = 0; i < items.Count(); i++) items.Set(i, sorted[i]);
}
