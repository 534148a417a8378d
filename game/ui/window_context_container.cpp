/*
 * Keeps the view-models of the windows that the loaded scenes allow. Initialize has to find the
 * layouts first; a refresh then recomputes the valid names, disposes what has left, creates what
 * is missing and tells the listeners. View-models are initialized once the save is loaded, and
 * from then on at the end of each refresh.
 */
#include "game/ui/window_context_container.h"

#include "engine/scene/object_tree.h"

Template WindowContextContainer::TemplateOf(WindowName name) const {
  auto layout = std::ranges::find(_layouts, name, &WindowLayout::Name);
  return layout == _layouts.end() ? Template() : Assets::Get<Template>(layout->Address);
}

void WindowContextContainer::Initialize() {
  if (_layouts.empty()) _layouts = WindowLayout::ReadAll();
}

void WindowContextContainer::OnSceneLoaded(Scene* scene, bool isAdditional) {
  if (scene->Number > 1 || scene->Number < 0) Refresh();  // not for the first scenes of the start-up
}

void WindowContextContainer::Refresh() {
  _validWindows.clear();
  for (auto& layout : _layouts)
    if (layout.BelongsToLoadedScene()) _validWindows.push_back(layout.Name);

  // Collected first, because erasing inside the loop would invalidate its iterator.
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
    if (type && !_contexts.contains(name)) Add(name, Context::Create(Classes::NameOf(*type)));
  }
  // Raised before the initialization, so that UIPool can spawn the new windows and attach their
  // view-models first.
  OnContextRefreshed.Raise();
  if (_isSaveLoaded) InitializeWindowContexts();
}

void WindowContextContainer::Add(WindowName name, std::shared_ptr<Context> context) {
  // On a duplicate the registered context stays and the new one is dropped.
  if (!_contexts.emplace(name, std::move(context)).second)
    Log::Error("Context of {} already registered.", EnumName(name));
}

std::shared_ptr<Context> WindowContextContainer::Get(WindowName name) const {
  auto context = _contexts.Find(name);
  return context ? *context : nullptr;
}

void WindowContextContainer::InitializeWindowContexts() {
  _isSaveLoaded = true;
  // Loops over a copy, so that an initialization may add contexts.
  for (auto& [name, context] : OrderedMap(_contexts)) context->InitializeOnce();
}

void WindowContextContainer::ClearContextInfos() {
  _isSaveLoaded = false;
  // The map is emptied first, so a Dispose that looks up another view-model finds none.
  for (auto& [name, context] : std::exchange(_contexts, {})) context->Dispose();
}
