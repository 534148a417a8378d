#pragma once

#include "game/cafe/camera_manager.h"

// What a layout can ask of the scene. Each offers a Value to the other attributes of its object:
//   <text active="{IsTransformActiveCheck.Value}"><IsTransformActiveCheck target="Lamp"/></text>

// Base of those that look at an object after each frame. Only a value that has changed is announced.
class LatePullProvider : public Component {
 public:
  Ref<SceneObject> Target;  // its own object unless told; once the target has gone the value stays
  void Created() override;
  void LateFrame() override;

 protected:
  virtual void Pull(SceneObject& target) = 0;
};

// Where the main camera sees it, in pixels; z is the distance.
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

// An element as it is laid out.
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

// It is active, and so is all around it.
class IsTransformActiveCheck : public LatePullProvider {
 public:
  Property<bool> Value;

 protected:
  void Pull(SceneObject& target) override { Value.Set(target.IsActive()); }
};

// Where one of the game's cameras stands and looks.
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

// Where a finger came down last on its element, in pixels.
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

// Tells when its object comes and goes.
class SceneObjectActiveChangeListener : public Component {
 public:
  Event<> ActiveStatusChanged;
  void Enabled() override { ActiveStatusChanged.Raise(); }
  void Disabled() override { ActiveStatusChanged.Raise(); }
};
