#pragma once

#include "game/data/items/app.h"
#include "game/foundation/announced.h"
#include "game/ui/window_name.h"
#include "game/ui/windows/story/guide_type.h"

using CellFilter = std::function<bool(Context& viewModel)>;

// The first cell whose view-model is a T and fits.
template <class T>
CellFilter CellOf(std::function<bool(T&)> fits = {}) {
  return [fits](Context& viewModel) {
    auto cell = dynamic_cast<T*>(&viewModel);
    return cell && (!fits || fits(*cell));
  };
}

// A spot that a line of a story points at, to be tapped or only seen. Each GuideType has one:
// ANNOUNCE(GuideSpot{.Type = GuideType::FocusUpgradeButton, .Path = "FocusMode/LevelUp", .Click = LevelUp});
struct GuideSpot {
  static constexpr vec2 Everywhere{9900};  // a size

  GuideType Type;

  // In a window. The steps of "Window/Name/#2" are a name at any depth, or the child of that number. The window
  // alone means the element that a <GuideTypeTransformReturner> marks.
  std::string Path;
  CellFilter Cell;     // then, below that, a cell by its data
  std::string InCell;  // and on from there

  // Or without a path: a place on the floor, else the middle of the screen; and how much around it.
  std::function<std::optional<vec3>()> OnFloor;
  vec2 Size{500};

  Action SetUp;                  // before the guide opens; the home screen comes by itself
  Action BeforeLookUp;           // at each line, also when the guide is open already
  Action Click;                  // none: the story only goes on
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
