#pragma once

#include "game/data/items/app.h"
#include "game/foundation/announced.h"
#include "game/ui/window_name.h"
#include "game/ui/windows/story/guide_type.h"

using CellFilter = std::function<bool(Context& viewModel)>;

// The first cell whose view-model is a T for which `fits` is true.
template <class T>
CellFilter CellOf(std::function<bool(T&)> fits = {}) {
  return [fits](Context& viewModel) {
    auto cell = dynamic_cast<T*>(&viewModel);
    return cell && (!fits || fits(*cell));
  };
}

// A spot that a line of a story points at, for the player to tap or just to see. Each GuideType has one:
// ANNOUNCE(GuideSpot{.Type = GuideType::FocusUpgradeButton, .Path = "FocusMode/LevelUp", .Click = LevelUp});
struct GuideSpot {
  static constexpr vec2 Everywhere{9900};  // a size

  GuideType Type;

  // An element in a window. Each step of "Window/Name/#2" is a name at any depth, or the number of a child. The window
  // alone means the element that a <GuideTypeTransformReturner> marks.
  std::string Path;
  CellFilter Cell;     // a cell below that, found by its data
  std::string InCell;  // the path below the cell

  // Without a path: a place on the floor, or else the middle of the screen, and the size of the spot.
  std::function<std::optional<vec3>()> OnFloor;
  vec2 Size{500};

  Action SetUp;                  // before the guide opens; the home screen opens automatically
  Action BeforeLookUp;           // at each line, even if the guide is already open
  Action Click;                  // none: the story just continues
  bool ShowsStoryAgain = false;  // the tap may have closed the story's window

  // The icon of an app, which the tap opens.
  static GuideSpot OfApp(GuideType type, AppType app, Action afterOpening = {});
  static std::optional<vec3> Over(const Component* thing, float height = 3);  // none without the thing

  static const GuideSpot* Find(GuideType type);  // or none
  std::optional<WindowName> Window() const;
  void Prepare() const;              // opens what it needs
  SceneObject* FindElement() const;  // or none
};

// Marks the element of a guide spot whose path names only the window.
class GuideTypeTransformReturner : public Component {
 public:
  ::GuideType GuideType{};
};
