#pragma once

namespace engine {

// A value whose changes are announced at once. Setting an equal value announces nothing.
template <class T>
class Property {
 public:
  using ValueType = T;
  Property() = default;
  Property(T value) : _value(std::move(value)) {}
  const T& Get() const { return _value; }
  void Set(T value) {
    if (value == _value) return;
    _value = std::move(value);
    OnChanged.Raise(_value);
  }
  Event<T> OnChanged;

 private:
  T _value{};
};

// Texts by key: the parameters of a term.
class Dictionary {
 public:
  Dictionary() = default;
  Dictionary(std::initializer_list<TextMap::value_type> texts) : _texts(texts) {}
  Dictionary(const TextMap& texts) : _texts(texts) {}
  void Set(const std::string& key, const std::string& text);
  void Remove(const std::string& key);
  void Clear();
  const TextMap& Get() const { return _texts; }
  Event<> OnChanged;
  bool operator==(const Dictionary& other) const { return _texts == other._texts; }

 private:
  TextMap _texts;
};

}  // namespace engine
