#pragma once

#include "game/cafe/camera_manager.h"

// Values that a layout reads from the scene. Each component offers a Value to the other attributes of its object:
//   <text active="{IsTransformActiveCheck.Value}"><IsTransformActiveCheck target="Lamp"/></text>

// Base of components that read something from an object after each frame. Only changes are announced.
class LatePullProvider : public Component {
 public:
  Ref<SceneObject> Target;  // by default its own object; when the target is gone, the value stays
  void Created() override;
  void LateFrame() override;

 protected:
  virtual void Pull(SceneObject& target) = 0;
};

// Where the main camera shows the target, in pixels; z is the distance.
class WorldToScreenTransformPositionProvider : public LatePullProvider {
 public:
  Property<vec3> Value;

 protected:
  void Pull(SceneObject& target) override;
};

// The same in the units of the canvas around the provider.
class WorldToLocalPositionProvider : public LatePullProvider {
 public:
  Property<vec3> Value;

 protected:
  void Pull(SceneObject& target) override;
};

// The position and size of an element after layout.
class RectTransformProvider : public LatePullProvider {
 public:
  float Padding = 0;
  Property<vec3> Position;  // on the screen
  Property<vec2> Size;
  Property<float> Height;  // with the padding

 protected:
  void Pull(SceneObject& target) override;
};

class SiblingIndexProvider : public LatePullProvider {
 public:
  Property<int> Value;

 protected:
  void Pull(SceneObject& target) override { Value.Set(target.Index()); }
};

// Whether the target and all its parents are active.
class IsTransformActiveCheck : public LatePullProvider {
 public:
  Property<bool> Value;

 protected:
  void Pull(SceneObject& target) override { Value.Set(target.IsActive()); }
};

// The position and rotation of one of the game's cameras.
class CameraTransformProvider : public LatePullProvider {
 public:
  CameraType CamType{};
  Property<vec3> Position;
  Property<quat> Rotation;
  void Created() override {}
  void Started() override;

 protected:
  void Pull(SceneObject& target) override;
};

// Where a finger last touched its element, in pixels.
class LastClickPositionProvider : public Component {
 public:
  Property<vec3> Value;
  void Created() override;
};

// In pixels; 0 without a picture.
class TextureSizeProvider : public Component {
 public:
  Picture Texture;
  Property<float> Width, Height;
  void Changed() override;
};

// A value that commands set: click="Box:SetDynamicValue(0 40)".
class DynamicVector2Object : public Component {
 public:
  Property<vec2> Value;
  void SetDynamicValue(vec2 value) { Value.Set(value); }
};

// Raises an event when its object becomes active or inactive.
class SceneObjectActiveChangeListener : public Component {
 public:
  Event<> ActiveStatusChanged;
  void Enabled() override { ActiveStatusChanged.Raise(); }
  void Disabled() override { ActiveStatusChanged.Raise(); }
};
