#pragma once

#include "game/foundation/singleton.h"
#include "game/ui/window_layout.h"

// The windows that belong to the loaded scenes, each with its view-model. The layouts define which windows exist. A
// view-model lives as long as its window belongs to a loaded scene.
class WindowContextContainer : public Singleton<WindowContextContainer> {
 public:
  Event<> OnContextRefreshed;  // the set of windows may have changed

  void Initialize();                // finds the layouts, once
  void InitializeWindowContexts();  // when the save is loaded; those of later scenes follow automatically
  const std::vector<WindowName>& ValidWindows() const { return _validWindows; }
  std::shared_ptr<Context> Get(WindowName name) const;  // or none
  template <class T>
  std::shared_ptr<T> Get() const {
    for (auto& [name, context] : _contexts)
      if (auto found = std::dynamic_pointer_cast<T>(context)) return found;
    return nullptr;
  }
  void Add(WindowName name, std::shared_ptr<Context> context);  // for a window that has none
  void ClearContextInfos();                                     // disposes them all, for the soft restart
  Template TemplateOf(WindowName name) const;

 protected:
  void OnSceneLoaded(Scene* scene, bool isAdditional) override;
  void OnDestroySingleton() override { ClearContextInfos(); }

 private:
  void Refresh();
  std::vector<WindowLayout> _layouts;
  std::vector<WindowName> _validWindows;
  OrderedMap<WindowName, std::shared_ptr<Context>> _contexts;
  bool _isSaveLoaded = false;
};

// The view-model of a window, by its class. None if the window belongs to no loaded scene.
template <class T>
std::shared_ptr<T> ContextOf() {
  return WindowContextContainer::Instance()->Get<T>();
}
