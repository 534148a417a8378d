#pragma once

namespace engine {

// Everything that Program::Reset clears, newest first.
namespace Statics {
void Add(Action clear);
void ClearAll();
}  // namespace Statics

// A single state for the whole program, made on first use.
template <class T>
class Static {
 public:
  T& operator*() const { return Get(); }
  T* operator->() const { return &Get(); }
  bool IsMade() const { return _value != nullptr; }

 private:
  T& Get() const {
    if (!_value) {
      _value = new T();
      Statics::Add([this] { delete std::exchange(_value, nullptr); });
    }
    return *_value;
  }
  mutable T* _value = nullptr;
};

}  // namespace engine
