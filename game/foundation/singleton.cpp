#include "game/foundation/singleton.h"

#include <cxxabi.h>

FIELDS(SingletonBase, IsPersistent)

static std::string NameOf(const std::type_info& type) {
  std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                   std::free);
  return name ? name.get() : type.name();
}

void SingletonBase::Started() {
  Listen(Scenes::OnLoaded, &SingletonBase::OnSceneLoaded);
  Listen(Scenes::OnActiveChanged, &SingletonBase::OnActiveSceneChanged);
  OnStart();
}

SceneObject& SingletonBase::CreateObject(const std::type_info& type) {
  Log::Info(
      "[Singleton<{}>] An instance is needed in the scene and no existing instances were found, so a new instance will "
      "be created.",
      NameOf(type));
  return SceneObject::Create(fmt::format("(Singleton){}", NameOf(type)));
}

void SingletonBase::WarnOfDuplicates(const std::type_info& type, size_t count) {
  Log::Warning(
      "[Singleton<{0}>] There should never be more than one Singleton of type {0} in the scene, but {1} were found. "
      "The first instance found will be used, and all others will be destroyed.",
      NameOf(type), count);
}

void SingletonBase::WarnOfEnd(const std::type_info& type) {
  Log::Warning("[Singleton] Instance '{}' already destroyed on application quit. Won't create again - returning null.",
               NameOf(type));
}
