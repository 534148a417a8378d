#pragma once

namespace engine {

// Remembers what was made lately. What was not asked for while `most` others came is forgotten.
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

// The same as a Static, which is made without arguments.
template <size_t Most, class Key, class Value, class Hash = std::hash<Key>>
struct Remembered : Recent<Key, Value, Hash> {
  Remembered() : Recent<Key, Value, Hash>(Most) {}
};

}  // namespace engine
