#pragma once

namespace engine {

struct Life : Counted {
  bool IsOver = false;
};

// Base of everything that a Ref can point to.
class Mortal {
 public:
  Mortal() = default;
  Mortal(const Mortal&) {}
  Mortal& operator=(const Mortal&) { return *this; }
  virtual ~Mortal() { EndLife(); }
  const Held<Life>& LifeOf() const {
    if (!_life) _life = Held<Life>(new Life());
    return _life;
  }
  bool IsOver() const { return _life && _life->IsOver; }

 protected:
  void EndLife() { LifeOf()->IsOver = true; }

 private:
  mutable Held<Life> _life;
};

// Points to a scene object, a component or an interface of one. It becomes empty as soon as its target is destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : _object(object) {
    if (!object) return;
    if constexpr (std::is_base_of_v<Mortal, T>)
      _life = static_cast<const Mortal*>(object)->LifeOf();
    else
      _life = dynamic_cast<const Mortal&>(*object).LifeOf();
  }
  Ref(T& object) : Ref(&object) {}
  T* Get() const { return _life && !_life->IsOver ? _object : nullptr; }
  T* operator->() const {
    if (auto object = Get()) return object;
    throw std::runtime_error("an empty reference was used");
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return Get(); }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }

 private:
  T* _object = nullptr;
  Held<Life> _life;
};

}  // namespace engine
