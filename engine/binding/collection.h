/*
 * Keeps view-models in order and raises OnChanged after a change, so that handlers already see the
 * new contents.
 */
#pragma once

namespace engine {

// The part of a collection that lists use.
class CollectionBase {
 public:
  virtual ~CollectionBase() = default;
  virtual int Count() const = 0;
  virtual std::shared_ptr<Context> At(int index) const = 0;
  Event<> OnChanged;
};

// An ordered collection of view-models.
template <class T>
class Collection : public CollectionBase {
 public:
  using Item = std::shared_ptr<T>;
  Collection() = default;
  Collection(const Collection&) = delete;
  int Count() const override { return static_cast<int>(_items.size()); }
  std::shared_ptr<Context> At(int index) const override { return _items.at(index); }
  const Item& operator[](int index) const { return _items.at(index); }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }
  const std::vector<Item>& All() const { return _items; }

  void Add(Item item) {
    _items.push_back(std::move(item));
    OnChanged.Raise();
  }
  void Insert(int index, Item item) {
    _items.insert(_items.begin() + index, std::move(item));
    OnChanged.Raise();
  }
  void Set(int index, Item item) {
    if (_items.at(index) == item) return;
    // The old item stays alive in the parameter until the handlers have run.
    std::swap(_items[index], item);
    OnChanged.Raise();
  }
  // The target index counts after the removal: with A, B, C, moving 0 to 2 gives B, C, A.
  void Move(int from, int to) {
    auto item = _items.at(from);
    _items.erase(_items.begin() + from);
    _items.insert(_items.begin() + to, std::move(item));
    OnChanged.Raise();
  }
  void Remove(const Item& item) {
    // The copy is needed because the argument may refer to an element of _items, which erasing
    // overwrites. Every equal entry goes, with one announcement.
    if (std::erase(_items, Item(item))) OnChanged.Raise();
  }
  void RemoveAt(int index) {
    _items.erase(_items.begin() + index);
    OnChanged.Raise();
  }
  void Clear() {
    // _items is empty before handlers run, while the old items are held until they return.
    if (auto items = std::exchange(_items, {}); !items.empty()) OnChanged.Raise();
  }

 private:
  std::vector<Item> _items;
};

// Disposes each item and empties the collection.
template <class T>
void DisposeAll(Collection<T>& collection) {
  // Loops over a copy, since Dispose may run code that changes the collection.
  for (auto& item : std::vector(collection.All())) item->Dispose();
  collection.Clear();
}

}  // namespace engine
