#pragma once

namespace engine {

// What lies below it is laid out in units that are fitted into the screen.
struct Canvas : Component {
  int Order = 0;
  bool IsInWorld = false;
  vec2 Size{1080, 1920};

  static SceneObject* At(vec2 point, const Names& layers = {});  // the topmost element that takes touches there
  static SceneObject* Selected();
  static bool Tap(SceneObject& element);  // clicks its middle at once; false when something covers it

  vec2 Extent() const;  // the screen in units
  void Enabled() override, Disabled() override;
  static const std::vector<Canvas*>& All();  // the enabled ones, by Order
};

// The place of an element: its corners as fractions of the parent, and what is added to that.
struct Panel : Component {
  vec4 Anchor{0, 0, 1, 1};
  vec2 Pivot{.5f}, Offset{0}, Size{0};
  bool IsFree = false;  // from the stack around it
  vec2 Extent() const { return _extent; }
  void SetExtent(vec2 extent) { _extent = extent; }  // for layouts
  Rect Area() const;                                 // in the element's own units, the pivot at 0 0

 private:
  vec2 _extent{0};
};

ENUM(StackWay, Column, Row, Grid)

// Places its active children in order.
struct Stack : Component {
  StackWay Way = StackWay::Column;
  vec4 Padding{0};  // left, bottom, right, top
  vec2 Spacing{0}, Cell{0};
  bool IsFitting = false;  // takes the size of its children
};

struct Group : Component {
  float Alpha = 1;
  bool IsInteractable = true, BlocksTouches = true;
  static float AlphaAt(const SceneObject& object);  // of all groups around it
};

}  // namespace engine
