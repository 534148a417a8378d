#pragma once

namespace engine {

// Remembers recently made values. A value is forgotten when it has not been used while `most` others were.
template <class Key, class Value, class Hash = std::hash<Key>>
class Recent {
 public:
  explicit Recent(size_t most) : _most(most) {}

  template <class Make>
  Value& Get(const Key& key, Make make) {
    if (auto known = _young.find(key); known != _young.end()) return known->second;
    if (_young.size() >= _most) _old = std::exchange(_young, {});
    if (auto known = _old.extract(key)) return _young.insert(std::move(known)).position->second;
    return _young.emplace(key, make()).first->second;
  }

 private:
  size_t _most;
  std::unordered_map<Key, Value, Hash> _young, _old;
};

// The same for use in a Static, which is made without arguments.
template <size_t Most, class Key, class Value, class Hash = std::hash<Key>>
struct Remembered : Recent<Key, Value, Hash> {
  Remembered() : Recent<Key, Value, Hash>(Most) {}
};

}  // namespace engine
