#pragma once

// What all managers share: hooks for their life and for scene changes.
class SingletonBase : public Component {
 public:
  bool IsPersistent = true;  // survives scene loads

  void Started() final;

 protected:
  virtual void OnAwake() {}
  virtual void OnStart() {}
  virtual void OnDestroySingleton() {}
  virtual void OnSceneLoaded(Scene* scene, bool isAdditional) {}
  virtual void OnActiveSceneChanged(Scene* previous, Scene* next) {}

  static SceneObject& CreateObject(const std::type_info& type);
  static void WarnOfDuplicates(const std::type_info& type, size_t count);
  static void WarnOfEnd(const std::type_info& type);
};

// Base of every manager: a component that exists once, `class SoundManager : public Singleton<SoundManager>`.
// Instance() finds or makes it; ask at each use. One that does not come back stays away once it was destroyed.
template <class T, bool ComesBack = true>
class Singleton : public SingletonBase {
 public:
  static Ref<T> Instance() {
    auto& state = *s_state;
    if (IsGone()) return WarnOfEnd(typeid(T)), nullptr;
    if (state.Instance) return state.Instance;
    auto found = Scenes::FindAll<T>();
    if (found.empty()) return CreateObject(typeid(T)).template Add<T>();
    if (found.size() > 1) WarnOfDuplicates(typeid(T), found.size());
    for (size_t i = 1; i < found.size(); i++) found[i]->Destroy();
    static_cast<Singleton*>(found[0])->Register();
    return found[0];
  }

  // For clean-up code, which must not create one.
  static bool HasInstance() { return !IsGone() && s_state->Instance; }

  void Created() final {
    if (s_state->Instance == static_cast<T*>(this)) return;
    if (s_state->Instance) return Object().Destroy();
    Register();
    s_state->IsQuitting = false;
    if (IsPersistent) Object().Keep();
    OnAwake();
  }

  void Destroyed() final {
    if (_wasInstance) OnDestroySingleton();
  }

 private:
  struct State {
    Ref<T> Instance;
    bool IsQuitting = false, HadInstance = false;
  };

  static bool IsGone() {
    auto& state = *s_state;
    return state.IsQuitting || (!ComesBack && state.HadInstance && !state.Instance);
  }

  void Register() {
    s_state->Instance = static_cast<T*>(this);
    s_state->HadInstance = _wasInstance = true;
    Listen(Program::OnQuit, [] { s_state->IsQuitting = true; });
  }

  bool _wasInstance = false;
  static inline const Static<State> s_state;
};
