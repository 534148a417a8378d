#pragma once

#include "game/foundation/singleton.h"
#include "game/ui/window_name.h"

// The windows that belong to the loaded scenes, each with its view-model. content/settings/windows.json tells which
// windows there are; a view-model stays while its window belongs to a loaded scene.
class WindowContextContainer : public Singleton<WindowContextContainer> {
 public:
  Event<> OnContextRefreshed;  // other windows belong here now

  void Initialize();                // reads the list, once
  void InitializeWindowContexts();  // when the save is loaded
  const std::vector<WindowName>& ValidWindows() const { return _validWindows; }
  std::shared_ptr<Context> Get(WindowName name) const;  // or none
  template <class T>
  std::shared_ptr<T> Get() const {
    for (auto& [name, context] : _contexts)
      if (auto found = std::dynamic_pointer_cast<T>(context)) return found;
    return nullptr;
  }
  void ClearContextInfos();  // disposes them all, for the soft restart
  static Template TemplateOf(WindowName name);

 protected:
  void OnSceneLoaded(Scene* scene, bool isAdditional) override;
  void OnDestroySingleton() override { ClearContextInfos(); }

 private:
  void Refresh();
  std::vector<std::pair<std::string, std::vector<WindowName>>> _definitions;  // by scene; "": every one
  std::vector<WindowName> _validWindows;
  OrderedMap<WindowName, std::shared_ptr<Context>> _contexts;
};

// The view-model of a window, by its class. None while the window belongs to no loaded scene.
template <class T>
std::shared_ptr<T> ContextOf() {
  return WindowContextContainer::Instance()->Get<T>();
}
