#pragma once

namespace engine {

// Base of view-models. Create them only with Make or Context::Create. When the last holder lets go, a context stops
// listening, and is freed at the end of the frame, since its own code may still be running.
class Context : public Listener, public std::enable_shared_from_this<Context> {
 public:
  virtual void Initialize() {}
  virtual void Dispose() { EndAll(); }  // may be called twice
  void InitializeOnce();
  static std::shared_ptr<Context> Create(const std::string& className);  // initialised when a ContextHolder takes it

  template <class T>
  static std::shared_ptr<T> Own(T* context) {
    return std::shared_ptr<T>(context, [](T* released) { Release(released); });
  }
  static void FreeReleased();  // for Program, at the end of a frame

 private:
  static void Release(Context* context);
  bool _isInitialized = false;
};

// Constructs an object, then lets it initialise itself.
template <class T, class... A>
std::shared_ptr<T> Make(A&&... values) {
  if constexpr (std::is_base_of_v<Context, T>) {
    auto made = Context::Own(new T(std::forward<A>(values)...));
    made->InitializeOnce();
    return made;
  } else {
    auto made = std::make_shared<T>(std::forward<A>(values)...);
    if constexpr (requires { made->Initialize(); }) made->Initialize();
    return made;
  }
}

}  // namespace engine
