/*
 * Keeps one stack of window references, whose last entry is the current window. Push takes the
 * focus from the window below, adds the new one, renumbers the stack, binds a view-model and shows
 * the window. Pop hides the top window, removes it and gives touches and focus back to the one
 * beneath. Most other functions that change the stack are built from these two. Events raised on
 * the way can call back into this code, so results read before an event may be outdated after it.
 */
#include "game/ui/ui_navigation.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/ui/window_context.h"
#include "game/ui/window_context_container.h"

namespace UINavigation {
namespace {

struct State {
  std::vector<Ref<UIWindow>> Stack;
};
Static<State> s_state;

// Leaves out windows that were destroyed with their scene.
std::vector<Ref<UIWindow>>& Open() {
  std::erase_if(s_state->Stack, [](auto& window) { return !window; });
  return s_state->Stack;
}

void BindContext(UIWindow& window, std::shared_ptr<Context> context) {
  auto holder = window.Object().Get<ContextHolder>();
  if (!holder) {
    Log::Error("{} missing ContextHolder.", EnumName(window.WindowName));
    return;
  }
  // A context passed to Push comes first, then the one already in the holder, and last the
  // window's own from the container.
  if (!context && !holder->Get()) context = WindowContextContainer::Instance()->Get(window.WindowName);
  if (auto follower = std::dynamic_pointer_cast<WindowContext>(context)) follower->FollowWindow(window);
  if (context) holder->Set(context);
}

// Handlers may open and close other windows, so each step reads the stack again.
void Focus(UIWindow& top) {
  top.OnFocus.Raise();
  if (Current() == &top) OnCurrentWindowChanged.Raise(top.WindowName);
}

void TakeOut(const UIWindow* closed) {
  std::erase_if(Open(), [=](auto& window) { return window == closed; });
}
void Number() {
  // The bottom window gets 1, the next 2. A window with FixedOrder ignores its number but still
  // uses it up.
  for (int order = 0; auto& window : Open()) window->SetSortingOrder(++order);
}

}  // namespace

Event<WindowName> OnCurrentWindowChanged;

const std::vector<Ref<UIWindow>>& WindowStack() { return Open(); }
UIWindow* Current() { return Open().empty() ? nullptr : Open().back().Get(); }
int Count() { return static_cast<int>(Open().size()); }

bool IsCurrent(WindowName name) { return Current() && Current()->WindowName == name; }
bool ContainsWindow(WindowName name) {
  return std::ranges::any_of(Open(), [=](auto& window) { return window->WindowName == name; });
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
  // Added before it is shown, so that handlers of OnShowing already find it as the current window.
  Open().push_back(window);
  Number();
  // Bound before the show, or the view-model would miss OnShowing.
  BindContext(*window, options.WindowContext);
  if (options.IsImmediate)
    window->ShowImmediate();
  else
    window->Show(options.Duration);
  // A handler may have opened another window over this one or closed it; then the focus is not its
  // own.
  if (Current() == window) Focus(*window);
  return window;
}

UIWindow* PushToTop(WindowName name) {
  if (IsCurrent(name)) return Current();
  // Leaves its old place without hide or dequeue events, because Push refuses a name that is still
  // on the stack.
  TakeOut(UIWindow::Get(name));
  return Push(name);
}

UIWindow* Pop(float duration) {
  auto closed = Current();
  if (!closed) return nullptr;
  // The window is still on the stack during its hiding, dequeueing and defocus events.
  closed->Hide(true, duration);
  closed->OnDefocus.Raise();
  bool isCovered = Current() != closed;  // a handler has opened another window
  TakeOut(closed);
  Number();
  auto top = Current();
  // If closing A made a handler open B, Push has already shown and focused B, so nothing below
  // needs to be restored.
  if (!top || isCovered) return top;
  // A window that was covered without HidesBefore is still visible and only needs its touches
  // back.
  if (top->IsHidden()) top->Show();
  top->SetInteractable(true);
  Focus(*top);
  return Current();
}

void PopToRoot() {
  while (Count() > 1) Pop();
}
void PopAll() {
  while (Count() > 0) Pop();
}

// Without that window on the stack, all of them close and the result is null.
UIWindow* PopUntil(WindowName name) {
  while (Count() > 0 && !IsCurrent(name)) Pop();
  return Current();
}

UIWindow* PopWhile(WindowName name) {
  for (bool isDone = false; Count() > 0 && !isDone;) {
    // Read before Pop, which takes the window away. With InGame, Phone and Main open,
    // PopWhile(Phone) closes Main, then Phone, and returns InGame.
    isDone = IsCurrent(name);
    Pop();
  }
  return Current();
}

void OpenHome() {
  if (SceneControl::CurrentPlace() == ScenePlace::Roastery) {
    Push(WindowName::RoastHome);
    return;
  }
  if (SceneControl::CurrentPlace() == ScenePlace::SeasonalEvent) {
    Push(WindowName::DiceGameEvent);
    return;
  }
  Push(WindowName::InGame);
  Push(WindowName::Home, {.KeepsBeforeInteractable = true});
}

void OpenPhone(bool isPopAll) {
  if (isPopAll) PopAll();
  // Hides whatever isPopAll left open; it reappears when the phone closes.
  Push(WindowName::Phone, {.HidesBefore = true});
  Push(WindowName::Main, {.KeepsBeforeInteractable = true});
  if (!SceneControl::IsCafeSceneUnloaded()) AllowCamera(false);
}

void ClosePhone() {
  // An empty stack goes on, so that the home windows open below.
  if (Count() > 0 && !ContainsWindow(WindowName::Phone)) return;  // it is not open
  PopWhile(WindowName::Phone);
  if (Count() == 0 && !SceneControl::IsCafeSceneUnloaded()) OpenHome();
  AllowCamera(true);
}

void AllowCamera(bool isAllowed) {
  if (!CameraManager::HasInstance()) return;
  CameraManager::Instance()->AllowPan(isAllowed);
  CameraManager::Instance()->AllowZoom(isAllowed);
}

void Reset() { s_state->Stack.clear(); }

}  // namespace UINavigation
