#include "game/foundation/singleton.h"

#include "game/foundation/type_name.h"

FIELDS(SingletonBase, IsPersistent)

void SingletonBase::Started() {
  Listen(Scenes::OnLoaded, &SingletonBase::OnSceneLoaded);
  Listen(Scenes::OnActiveChanged, &SingletonBase::OnActiveSceneChanged);
  OnStart();
}

SceneObject& SingletonBase::CreateObject(const std::type_info& type) {
  Log::Info(
      "[Singleton<{}>] An instance is needed in the scene and no existing instances were found, so a new instance will "
      "be created.",
      TypeName(type));
  return SceneObject::Create(fmt::format("(Singleton){}", TypeName(type)));
}

void SingletonBase::WarnOfDuplicates(const std::type_info& type, size_t count) {
  Log::Warning(
      "[Singleton<{0}>] There should never be more than one Singleton of type {0} in the scene, but {1} were found. "
      "The first instance found will be used, and all others will be destroyed.",
      TypeName(type), count);
}

void SingletonBase::WarnOfEnd(const std::type_info& type) {
  Log::Warning("[Singleton] Instance '{}' already destroyed on application quit. Won't create again - returning null.",
               TypeName(type));
}
