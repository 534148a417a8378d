#include "game/ui/ui_navigation.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/ui/window_context_container.h"

namespace UINavigation {
namespace {

struct State {
  std::vector<Ref<UIWindow>> Stack;
};
Static<State> s_state;

void BindContext(UIWindow& window, std::shared_ptr<Context> context) {
  auto holder = window.Object().Get<ContextHolder>();
  if (!holder) return Log::Error("{} missing ContextHolder.", EnumName(window.WindowName));
  if (!context && !holder->Get()) context = WindowContextContainer::Instance()->Get(window.WindowName);
  if (context) holder->Set(context);
}

void TellOfTop() {
  auto top = Current();
  OnCurrentWindowChanged.Raise(top->WindowName);
  Input::AllowManyTouches(top->MultiTouch);
}

void AllowCamera(bool isAllowed) {
  if (!CameraManager::HasInstance()) return;
  CameraManager::Instance()->AllowPan(isAllowed);
  CameraManager::Instance()->AllowZoom(isAllowed);
}

}  // namespace

Event<WindowName> OnCurrentWindowChanged;

UIWindow* Current() { return s_state->Stack.empty() ? nullptr : s_state->Stack.back().Get(); }
int Count() { return static_cast<int>(s_state->Stack.size()); }

bool ContainsWindow(WindowName name) {
  return std::ranges::any_of(s_state->Stack, [=](auto& window) { return window && window->WindowName == name; });
}

UIWindow* Push(WindowName name, const PushOptions& options) {
  auto window = UIWindow::Get(name);
  if (!window) Log::Error("[UINavigation] {} does not belong to this scene", EnumName(name));
  if (!window || ContainsWindow(name)) return nullptr;
  if (auto before = Current()) {
    if (!options.HidesBefore)
      before->SetInteractable(options.KeepsBeforeInteractable);
    else if (options.IsImmediate)
      before->HideImmediate(false);
    else
      before->Hide(false);
    before->OnDefocus.Raise();
  }
  s_state->Stack.push_back(window);
  BindContext(*window, options.WindowContext);
  if (options.IsImmediate)
    window->ShowImmediate();
  else
    window->Show(options.Duration);
  window->SetSortingOrder(Count());
  window->OnFocus.Raise();
  TellOfTop();
  return window;
}

UIWindow* Pop(float duration) {
  if (s_state->Stack.empty()) return nullptr;
  auto closed = s_state->Stack.back();
  if (closed) {
    closed->Hide(true, duration);
    closed->OnDefocus.Raise();
  }
  s_state->Stack.pop_back();
  auto top = Current();
  if (!top) return nullptr;
  if (top->IsHidden()) top->Show();
  top->SetInteractable(true);
  top->OnFocus.Raise();
  TellOfTop();
  return top;
}

void PopToRoot() {
  while (Count() > 1) Pop();
}
void PopAll() {
  while (Count() > 0) Pop();
}

UIWindow* PopUntil(WindowName name) {
  while (Count() > 0 && !(Current() && Current()->WindowName == name)) Pop();
  return Current();
}

UIWindow* PopWhile(WindowName name) {
  for (bool isDone = false; Count() > 0 && !isDone;) {
    isDone = Current() && Current()->WindowName == name;
    Pop();
  }
  return Current();
}

void OpenPhone(bool isPopAll) {
  if (isPopAll) PopAll();
  Push(WindowName::Phone, {.HidesBefore = true});
  Push(WindowName::Main, {.KeepsBeforeInteractable = true});
  if (!SceneControl::IsCafeSceneUnloaded()) AllowCamera(false);
}

void ClosePhone() {
  PopWhile(WindowName::Phone);
  if (Count() == 0 && !SceneControl::IsCafeSceneUnloaded()) {
    Push(WindowName::InGame);
    Push(WindowName::Home, {.KeepsBeforeInteractable = true});
  }
  AllowCamera(true);
}

void Reset() { s_state->Stack.clear(); }

}  // namespace UINavigation
