/*
 * Pairs a list, which holds the entries in order of insertion, with a hash table from each key to
 * its place in the list. Lookups go through the table and iteration through the list, so every
 * change must update both. A pointer to a value stays valid until its entry is erased or the map
 * is cleared, assigned to or destroyed.
 */
#pragma once

namespace engine {

// Like std::map, but in the order of insertion. Entries never move in memory.
template <class K, class V>
class OrderedMap {
 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<const K, V>;

  OrderedMap() = default;
  // If a key is repeated, its first value wins, because emplace leaves an existing entry alone.
  OrderedMap(std::initializer_list<value_type> entries) {
    for (auto& entry : entries) emplace(entry.first, entry.second);
  }
  OrderedMap(const OrderedMap& other) { *this = other; }
  // Trades with the new State that the member initializer has just made, so the other map is left
  // empty but usable.
  OrderedMap(OrderedMap&& other) noexcept { std::swap(_state, other._state); }
  ~OrderedMap() { delete _state; }
  OrderedMap& operator=(OrderedMap&& other) noexcept {
    // The old entries end up in `taken` and are freed with it. Moving a map onto itself keeps its
    // entries, as they are swapped out and back in.
    OrderedMap taken(std::move(other));
    std::swap(_state, taken._state);
    return *this;
  }
  OrderedMap& operator=(const OrderedMap& other) {
    // Without this check, clear would wipe the source before it is copied.
    if (this == &other) return *this;
    clear();
    for (auto& entry : other) emplace(entry.first, entry.second);
    return *this;
  }

  V* Find(const K& key) {
    auto place = _state->Places.find(key);
    return place == _state->Places.end() ? nullptr : &place->second->second;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool contains(const K& key) const { return _state->Places.count(key) > 0; }
  size_t count(const K& key) const { return _state->Places.count(key); }
  V& at(const K& key) {
    if (auto value = Find(key)) return *value;
    if constexpr (fmt::is_formattable<K>::value)
      throw std::out_of_range(fmt::format("there is no entry {}", key));
    else
      throw std::out_of_range("there is no such entry");
  }
  const V& at(const K& key) const { return const_cast<OrderedMap*>(this)->at(key); }
  // A missing key is added at the end with a value-initialized V, so reading through this operator
  // can grow the map.
  V& operator[](const K& key) { return emplace(key).first->second; }

  // Adds an entry at the end. If the key exists already, nothing changes.
  template <class... A>
  auto emplace(const K& key, A&&... value) {
    // For an existing key the value arguments are not touched, so an rvalue passed in is not moved
    // from.
    if (auto place = _state->Places.find(key); place != _state->Places.end()) return std::pair(place->second, false);
    // Builds the key and the value in place, so V need not be movable or copyable.
    _state->Entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                                 std::forward_as_tuple(std::forward<A>(value)...));
    auto entry = std::prev(_state->Entries.end());
    _state->Places.emplace(key, entry);
    return std::pair(entry, true);
  }
  size_t erase(const K& key) {
    auto place = _state->Places.find(key);
    if (place == _state->Places.end()) return 0;
    _state->Entries.erase(place->second);
    // Erases by place and not by key, since `key` may refer to the entry that was just freed.
    _state->Places.erase(place);
    return 1;
  }
  // The constraint leaves arguments that convert to a key to the overload above. This one returns
  // the place after the erased entry, so a loop can go on from there.
  template <std::bidirectional_iterator Iterator>
    requires(!std::is_convertible_v<Iterator, K>)
  auto erase(Iterator entry) {
    // The table goes first, because the key is read from the entry that the next line frees.
    _state->Places.erase(entry->first);
    return _state->Entries.erase(entry);
  }
  void clear() {
    _state->Places.clear();
    _state->Entries.clear();
  }

  size_t size() const { return _state->Entries.size(); }
  bool empty() const { return _state->Entries.empty(); }
  auto begin() { return _state->Entries.begin(); }
  auto end() { return _state->Entries.end(); }
  auto begin() const { return _state->Entries.cbegin(); }
  auto end() const { return _state->Entries.cend(); }
  value_type& back() { return _state->Entries.back(); }
  value_type& front() { return _state->Entries.front(); }
  // Order counts: a map filled with a then b differs from one filled with b then a.
  bool operator==(const OrderedMap& other) const { return _state->Entries == other._state->Entries; }

 private:
  // Behind a pointer, so that only sources that use a map compile its containers. The tables alone have seventy maps.
  struct State {
    std::list<value_type> Entries;
    std::unordered_map<K, typename std::list<value_type>::iterator> Places;
  };
  // Made even for an empty map and never null, so the methods use it without a check.
  State* _state = new State;
};

using TextMap = OrderedMap<std::string, std::string>;

}  // namespace engine
