/*
 * Keeps one instance per Kind in the shared state that kind.Known holds. An instance gets there
 * either through Created, when a component comes to life by itself, or through FindOrMake, which
 * searches the scenes and builds one if the search finds none. Both paths rely on Register, and
 * IsGone decides beforehand whether a lookup may go on.
 */
#include "game/foundation/singleton.h"

#include <cxxabi.h>

FIELDS(SingletonBase, IsPersistent)

static std::string NameOf(const std::type_info& type) {
  // __cxa_demangle allocates with malloc, hence std::free as the deleter. It returns null on
  // failure, and then the mangled name is used.
  std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                   std::free);
  return name ? name.get() : type.name();
}

void SingletonBase::Created() {
  auto& known = *_kind.Known;
  if (known.Instance == this) return;
  if (known.Instance) {
    // A duplicate leaves before Register, so its _wasInstance stays false and Destroyed skips
    // OnDestroySingleton for it.
    Object().Destroy();
    return;
  }
  Register();
  // A newly registered instance ends the quitting state, otherwise IsGone would keep refusing it.
  known.IsQuitting = false;
  if (IsPersistent) Object().Keep();
  OnAwake();
}

void SingletonBase::Started() {
  Listen(Scenes::OnLoaded, &SingletonBase::OnSceneLoaded);
  Listen(Scenes::OnActiveChanged, &SingletonBase::OnActiveSceneChanged);
  OnStart();
}

void SingletonBase::Destroyed() {
  if (_wasInstance) OnDestroySingleton();
}

void SingletonBase::Register() {
  _kind.Known->Instance = this;
  _kind.Known->HadInstance = _wasInstance = true;
  Listen(Program::OnQuit, [this] { _kind.Known->IsQuitting = true; });
}

bool SingletonBase::IsGone(const Kind& kind) {
  auto& known = *kind.Known;
  // HadInstance tells "not made yet" from "made and destroyed". Without it, a kind that does not
  // come back could not be created even once.
  return known.IsQuitting || (!kind.ComesBack && known.HadInstance && !known.Instance);
}

SingletonBase* SingletonBase::FindOrMake(const Kind& kind) {
  if (IsGone(kind)) {
    Log::Warning(
        "[Singleton] Instance '{}' already destroyed on application quit. Won't create again - returning null.",
        NameOf(kind.Type));
    return nullptr;
  }
  if (auto instance = kind.Known->Instance.Get()) return instance;

  auto found = Scenes::FindAll<SingletonBase>();
  // Includes is a dynamic_cast, so an instance of a class derived from the wanted one counts as
  // well.
  std::erase_if(found, [&](auto manager) { return !kind.Includes(*manager); });
  if (found.empty()) {
    Log::Info(
        "[Singleton<{}>] An instance is needed in the scene and no existing instances were found, so a new instance "
        "will be created.",
        NameOf(kind.Type));
    auto& object = SceneObject::Create(fmt::format("(Singleton){}", NameOf(kind.Type)));
    auto made = kind.New();
    object.Adopt(std::unique_ptr<Component>(made));
    return made;
  }
  if (found.size() > 1)
    Log::Warning(
        "[Singleton<{0}>] There should never be more than one Singleton of type {0} in the scene, but {1} were found. "
        "The first instance found will be used, and all others will be destroyed.",
        NameOf(kind.Type), found.size());
  for (size_t i = 1; i < found.size(); i++) found[i]->Destroy();
  found[0]->Register();
  return found[0];
}
