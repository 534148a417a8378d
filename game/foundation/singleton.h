#pragma once

// The common base of all managers, with hooks for their lifetime and for scene changes.
class SingletonBase : public Component {
 public:
  bool IsPersistent = true;  // survives scene loads

  void Created() final;
  void Started() final;
  void Destroyed() final;

 protected:
  // Describes a class of managers, and the state of its one instance.
  struct State {
    Ref<SingletonBase> Instance;
    bool IsQuitting = false, HadInstance = false;
  };
  struct Kind {
    const std::type_info& Type;
    bool ComesBack;
    bool (*Includes)(SingletonBase& manager);
    SingletonBase* (*New)();
    Static<State> Known;
  };

  explicit SingletonBase(const Kind& kind) : _kind(kind) {}
  static SingletonBase* FindOrMake(const Kind& kind);
  static bool IsGone(const Kind& kind);

  virtual void OnAwake() {}
  virtual void OnStart() {}
  virtual void OnDestroySingleton() {}
  virtual void OnSceneLoaded(Scene* scene, bool isAdditional) {}
  virtual void OnActiveSceneChanged(Scene* previous, Scene* next) {}

 private:
  void Register();
  const Kind& _kind;
  bool _wasInstance = false;
};

// Base of every manager: a component that exists once, `class SoundManager : public Singleton<SoundManager>`.
// Instance() finds or creates it; call it at each use. Without `ComesBack`, it is not created again once destroyed.
template <class T, bool ComesBack = true>
class Singleton : public SingletonBase {
 public:
  Singleton() : SingletonBase(s_kind) {}
  static Ref<T> Instance() { return static_cast<T*>(FindOrMake(s_kind)); }
  // For clean-up code, which must not create one.
  static bool HasInstance() { return !IsGone(s_kind) && s_kind.Known->Instance; }

 private:
  static bool Includes(SingletonBase& manager) { return dynamic_cast<T*>(&manager); }
  static SingletonBase* New() { return new T(); }
  static inline const Kind s_kind{typeid(T), ComesBack, &Includes, &New};
};
