/*
 * Finds and opens what a guide points at. Find picks the spot announced for a GuideType, Prepare
 * brings up its home screen if needed and puts the story window on top, and FindElement turns the
 * path into an object: the first step names the window, the rest is walked by Follow, and a cell
 * filter can narrow the result further.
 */
#include "game/ui/windows/story/guide_spot.h"

#include "engine/scene/object_tree.h"
#include "game/app/scenes/scene_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"

FIELDS(GuideTypeTransformReturner, GuideType)

namespace {

// Walks one step at a time and stops at the first that finds nothing. A null object gives null and
// an empty path gives the object itself; FindElement relies on both.
SceneObject* Follow(SceneObject* object, const std::string& path) {
  std::istringstream steps(path);
  for (std::string step; object && std::getline(steps, step, '/');)
    object =
        step[0] == '#' ? object->Child(std::stoi(step.substr(1))) : ObjectFiles::FindBelow(object->Children(), step);
  return object;
}

SceneObject* FindMarked(SceneObject& window, GuideType type) {
  for (auto marker : window.GetAll<GuideTypeTransformReturner>(true))
    if (marker->GuideType == type) return &marker->Object();
  return nullptr;
}

SceneObject* FindCell(SceneObject& around, const CellFilter& fits) {
  for (auto holder : around.GetAll<ContextHolder>(true))
    if (holder->Get() && fits(*holder->Get())) return &holder->Object();
  return nullptr;
}

}  // namespace

GuideSpot GuideSpot::OfApp(GuideType type, AppType app, Action afterOpening) {
  // Copies what it captures, since the tap comes after OfApp has returned.
  auto open = [=] {
    UINavigation::PopUntil(WindowName::Main);
    ContextOf<MainWindowContext>()->GetAppCellContext(app)->OpenApp();
    if (afterOpening) afterOpening();
  };
  return {.Type = type,
          .Path = "Main",
          .Cell = CellOf<MainAppCellContext>([=](auto& cell) { return cell.AppType == app; }),
          .Click = open,
          .ShowsStoryAgain = true};
}

std::optional<vec3> GuideSpot::Over(const Component* thing, float height) {
  if (!thing) return {};
  return thing->Object().Position() + vec3(0, height, 0);
}

const GuideSpot* GuideSpot::Find(GuideType type) {
  auto& spots = Announced<GuideSpot>();
  auto spot = std::ranges::find(spots, type, &GuideSpot::Type);
  return spot == spots.end() ? nullptr : &*spot;
}

// In the roastery, its own home window replaces the cafe's.
std::optional<WindowName> GuideSpot::Window() const {
  // Without a slash, find returns npos and substr takes the whole path.
  auto window = ParseEnum<WindowName>(Path.substr(0, Path.find('/')));
  return window == WindowName::Home && SceneControl::IsCafeSceneUnloaded() ? WindowName::RoastHome : window;
}

void GuideSpot::Prepare() const {
  auto window = Window();
  bool isAtHome = window == WindowName::Home || window == WindowName::RoastHome;
  // A home window that is already somewhere in the stack is left as it is; only a missing one
  // causes the reset.
  if (isAtHome && UIWindow::Get(*window) && !UINavigation::ContainsWindow(*window)) {
    UINavigation::PopAll();
    if (window == WindowName::Home)
      UINavigation::OpenHome();
    else
      UINavigation::Push(*window);
  }
  if (SetUp) SetUp();
  UINavigation::Push(WindowName::Story);
}

SceneObject* GuideSpot::FindElement() const {
  auto window = Window() ? UIWindow::Get(*Window()) : nullptr;
  if (!window) return nullptr;
  if (BeforeLookUp) BeforeLookUp();
  ItemList::FillChanged();  // the window may have opened in this frame
  auto slash = Path.find('/');
  bool isWholeWindow = slash == std::string::npos;
  if (isWholeWindow && !Cell) return FindMarked(window->Object(), Type);
  // A filter on a path that names just the window searches the whole window.
  auto element = Follow(&window->Object(), isWholeWindow ? "" : Path.substr(slash + 1));
  return element && Cell ? Follow(FindCell(*element, Cell), InCell) : element;
}
