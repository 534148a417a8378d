#pragma once

namespace engine {

// Like std::map, but in the order of insertion. Entries keep their address.
template <class K, class V>
class OrderedMap {
  using Entries = std::list<std::pair<const K, V>>;

 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<const K, V>;
  using iterator = typename Entries::iterator;
  using const_iterator = typename Entries::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (auto& entry : entries) emplace(entry.first, entry.second);
  }
  OrderedMap(const OrderedMap& other) { *this = other; }
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap&&) = default;
  OrderedMap& operator=(const OrderedMap& other) {
    if (this == &other) return *this;
    clear();
    for (auto& entry : other) emplace(entry.first, entry.second);
    return *this;
  }

  V* Find(const K& key) {
    auto place = _places.find(key);
    return place == _places.end() ? nullptr : &place->second->second;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool contains(const K& key) const { return _places.count(key) > 0; }
  size_t count(const K& key) const { return _places.count(key); }
  V& at(const K& key) {
    if (auto value = Find(key)) return *value;
    throw std::out_of_range("no such key");
  }
  const V& at(const K& key) const { return const_cast<OrderedMap*>(this)->at(key); }
  V& operator[](const K& key) { return emplace(key).first->second; }

  // Adds an entry at the end; an entry with this key stays as it is.
  template <class... A>
  std::pair<iterator, bool> emplace(const K& key, A&&... value) {
    if (auto place = _places.find(key); place != _places.end()) return {place->second, false};
    _entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                          std::forward_as_tuple(std::forward<A>(value)...));
    auto entry = std::prev(_entries.end());
    _places.emplace(key, entry);
    return {entry, true};
  }
  size_t erase(const K& key) {
    auto place = _places.find(key);
    if (place == _places.end()) return 0;
    _entries.erase(place->second);
    _places.erase(place);
    return 1;
  }
  iterator erase(iterator entry) {
    _places.erase(entry->first);
    return _entries.erase(entry);
  }
  void clear() {
    _places.clear();
    _entries.clear();
  }

  size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  value_type& back() { return _entries.back(); }
  value_type& front() { return _entries.front(); }
  bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

 private:
  Entries _entries;
  std::unordered_map<K, iterator> _places;
};

using TextMap = OrderedMap<std::string, std::string>;

}  // namespace engine
