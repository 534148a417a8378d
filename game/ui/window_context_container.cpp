#include "game/ui/window_context_container.h"

#include "engine/scene/object_tree.h"

Template WindowContextContainer::TemplateOf(WindowName name) {
  std::string address;  // ReceiveItem stands in receive_item.xml
  for (char c : EnumName(name)) {
    if (std::isupper(c) && !address.empty() && address.back() != '_') address += '_';
    address += static_cast<char>(std::tolower(c));
  }
  return Assets::Get<Template>(address);
}

void WindowContextContainer::Initialize() {
  if (!_definitions.empty()) return;
  auto file = Files::ContentFolder() + "/settings/windows.json";
  auto text = Files::Read(file);
  if (!text) throw std::runtime_error("cannot read " + file);
  auto scenes = Json::parse(*text);
  for (auto& [scene, windows] : scenes.items()) {
    auto& names = _definitions.emplace_back(scene, std::vector<WindowName>()).second;
    for (auto& window : windows) {
      auto name = ParseEnum<WindowName>(window.get<std::string>());
      if (!name) throw std::runtime_error(fmt::format("{}: there is no window {}", file, window.dump()));
      names.push_back(*name);
    }
  }
}

void WindowContextContainer::OnSceneLoaded(Scene* scene, bool isAdditional) {
  if (scene->Number > 1 || scene->Number < 0) Refresh();  // not for the first pictures of the start
}

void WindowContextContainer::Refresh() {
  _validWindows.clear();
  for (auto& [scene, windows] : _definitions)
    if (scene.empty() || (Scenes::Get(scene) && Scenes::Get(scene)->IsLoaded()))
      _validWindows.insert(_validWindows.end(), windows.begin(), windows.end());

  std::vector<WindowName> gone;
  for (auto& [name, context] : _contexts)
    if (std::ranges::find(_validWindows, name) == _validWindows.end()) gone.push_back(name);
  for (auto name : gone) {
    _contexts.at(name)->Dispose();
    _contexts.erase(name);
  }
  for (auto name : _validWindows) {
    auto layout = TemplateOf(name);
    auto type = layout ? layout.Data()->Root.ContextClass : nullptr;
    if (type && !_contexts.contains(name)) _contexts[name] = Context::Create(Classes::NameOf(*type));
  }
  OnContextRefreshed.Raise();
}

std::shared_ptr<Context> WindowContextContainer::Get(WindowName name) const {
  auto context = _contexts.Find(name);
  return context ? *context : nullptr;
}

void WindowContextContainer::InitializeWindowContexts() {
  for (auto& [name, context] : OrderedMap(_contexts)) context->InitializeOnce();
}

void WindowContextContainer::ClearContextInfos() {
  for (auto& [name, context] : std::exchange(_contexts, {})) context->Dispose();
}
