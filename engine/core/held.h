/*
 * Shares ownership through a plain counter inside the object: each Held that points to it adds
 * one, and the last to let go deletes it.
 */
#pragma once

namespace engine {

// A reference-counted object for the main thread only, which makes it cheaper than std::shared_ptr.
struct Counted {
  int Holders = 0;
};

template <class T>
class Held {
 public:
  Held() = default;
  // The count lives in the object, so a raw pointer may be wrapped again while others hold it.
  explicit Held(T* object) : _object(object) { Hold(); }
  Held(const Held& other) : _object(other._object) { Hold(); }
  Held(Held&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
  // The parameter holds the new object before the old one is released, so self-assignment works.
  Held& operator=(Held other) noexcept {
    std::swap(_object, other._object);
    return *this;
  }
  ~Held() {
    if (_object && --_object->Holders == 0) delete _object;
  }
  T* Get() const { return _object; }
  T* operator->() const { return _object; }
  T& operator*() const { return *_object; }
  explicit operator bool() const { return _object; }
  bool operator==(const Held&) const = default;

 private:
  void Hold() {
    if (_object) ++_object->Holders;
  }
  T* _object = nullptr;
};

}  // namespace engine
