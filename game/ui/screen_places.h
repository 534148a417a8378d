#pragma once

#include "game/data/items/item.h"

// The view-model of an element that follows something on the cafe floor.
class FollowingContext : public Context {
 public:
  Ref<SceneObject> FollowTarget;
  vec3 Pivot{0};  // offset from the target, in canvas units

  explicit FollowingContext(SceneObject& target, vec3 pivot = vec3(0)) : FollowTarget(&target), Pivot(pivot) {}
};

// Keeps its element over the target of its view-model.
class FollowTarget : public Component {
 public:
  vec3 Pivot{0};  // added to the view-model's
  float PivotScale = 1;
  float Height = 7;             // of the target, in metres: the closer the camera, the higher the element floats
  bool IsKeptBelowTop = false;  // of the screen, while the target itself is visible
  void Enabled() override { LateFrame(); }  // otherwise it would flash up in the middle of the screen
  void LateFrame() override;
};

// Places its element where a view-model says: <ScreenPlace position="{Position}"/>, in pixels. It stays at that place
// of the picture when the window changes its size.
class ScreenPlace : public Component {
 public:
  vec3 Position{0};
  void Changed() override { _screen = Screen::Size(); }
  void LateFrame() override { Object().SetPosition(Position * vec3(Screen::Size() / _screen, 1)); }

 private:
  vec2 _screen = Screen::Size();  // when the view-model said it
};

// Where the main camera sees a place of the world, for a ScreenPlace; z is the distance.
class WorldToScreenPointConverter : public Component {
 public:
  vec3 Position{0};
  Property<vec3> Value;
  void LateFrame() override;
};

// Points at an element of a window while it is shown, from the right, where the player's hand covers least of it.
class ElementPointer : public Component {
 public:
  Ref<SceneObject> Element;
  void LateFrame() override;
};

// Tells the counter around it where its icon is, so that rewards fly there.
class IconPlace : public Component {
 public:
  Ref<SceneObject> Icon;
  void LateFrame() override;
};

// Rewards of these kinds fly to its element while no counter shows them.
class CollectEffectDefaultDestinationSetter : public Component {
 public:
  std::vector<ItemType> ItemTypes;
  float Delay = 0.1f;  // until the layout has settled
  void Enabled() override;
};

// Tells the item cell of its view-model where it is on the screen, so that the item flies from there.
class ItemCell : public Component {
 public:
  void LateFrame() override;
};
