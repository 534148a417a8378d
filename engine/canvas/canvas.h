#pragma once

namespace engine {

struct Panel;
struct Stack;
struct Group;
struct Scroll;
struct Touchable;
struct Visual;

// One active object of a canvas, with the components that matter there.
struct Element {
  SceneObject* Object = nullptr;
  engine::Panel* Panel = nullptr;
  engine::Stack* Stack = nullptr;
  engine::Group* Group = nullptr;
  engine::Scroll* Scroll = nullptr;
  std::vector<Visual*> Visuals;
  std::vector<engine::Touchable*> Touchables;
  int Parent = -1, End = 0;  // places in the list: its parent, and the next one that is not below it
};

// Lays out everything below it in units that are scaled to fit the screen. Its own transform turns units into pixels,
// so Position() of an element is in pixels. In the world, the object's scale sets the length of a unit.
struct Canvas : Component {
  int Order = 0;
  bool IsInWorld = false;
  vec2 Size{1080, 1920};

  static SceneObject* At(vec2 point, const Names& layers = {});  // the topmost element that takes touches there
  static std::vector<SceneObject*> AllAt(vec2 point, const Names& layers = {});  // all of them, the topmost first
  static SceneObject* Selected();
  static bool Tap(SceneObject& element);  // clicks its middle at once; false when something covers it

  vec2 Extent() const;                     // the screen in units
  const std::vector<Element>& Elements();  // laid out and in painting order; the first one is its own object

  void Enabled() override;
  void Disabled() override;
  static const std::vector<Canvas*>& All();  // the enabled ones, by Order

 private:
  void List(SceneObject& object, int parent);
  Canvas* Around() const;  // an inner canvas is a panel of the outer one, with its own order
  std::vector<Element> _elements;
  int64_t _revision = -1;  // the revision of the tree that _elements lists
  uint64_t _layout = 0;    // the hash of everything that affected the last layout
};

// The place of an element: its corners as fractions of the parent, plus an offset.
struct Panel : Component {
  vec4 Anchor{0, 0, 1, 1};
  vec2 Pivot{.5f}, Offset{0}, Size{0};
  bool IsFree = false;  // the stack around it does not place it
  vec2 Extent() const { return _extent; }
  void SetExtent(vec2 extent) { _extent = extent; }  // for layouts
  Rect Area() const;                                 // in the element's own units, the pivot at 0 0
  std::optional<vec2> PointAt(vec2 screen) const;  // the element's point at this place on the screen, in the same units

 private:
  vec2 _extent{0};
};

ENUM(StackWay, Column, Row, Grid)

// Places its active children in order. They keep their own size. In the other direction, a child without a size fills
// the stack.
struct Stack : Component {
  StackWay Way = StackWay::Column;
  vec4 Padding{0};  // left, bottom, right, top
  vec2 Spacing{0}, Cell{0};
  bool IsFitting = false;  // takes the size of its children
};

struct Group : Component {
  float Alpha = 1;
  bool IsInteractable = true, BlocksTouches = true;
  static float AlphaAt(const SceneObject& object);  // multiplied over all groups around it
};

}  // namespace engine
