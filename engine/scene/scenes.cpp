namespace engine {

struct SceneList {
  Scene Kept;
  std::vector<std::unique_ptr<Scene>> Known;
  Scene* Active = nullptr;
};
namespace {
Static<SceneList> s_scenes;
}

namespace Scenes {

Event<Scene*, bool> OnLoaded;
Event<Scene*, Scene*> OnActiveChanged;

Answer<> Load(const std::string& name, bool isAdditional) { return {}; }
std::vector<Scene*> All() { return {}; }
std::vector<Scene*> Open() { return {&Kept()}; }
Scene* Active() { return s_scenes->Active; }
Scene& Kept() { return s_scenes->Kept; }

void RemoveAll() {
  for (auto scene : Open())
    while (!scene->Objects().empty()) scene->Objects().back()->Destroy();
}

}  // namespace Scenes

void FrameSteps::FinishLoads() {}

}  // namespace engine
