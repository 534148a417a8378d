#pragma once

// The scene list_exercise uses these to try out the bindings of a scrolling list.

class ItemCellTestContext : public Context {
 public:
  Property<int> ItemCount;  // its number
  Property<Picture> ItemTexture;
  Property<Rgba> ItemBackgroundColor{{0.5f, 0.5f, 0.5f, 1}};
  Event<> RotateTrigger;

  void Initialize() override;
  void Dispose() override;
  void ChangeBackgroundColor();
};

class ListExerciseContext : public Context {
 public:
  Property<bool> IsScrollViewActive;
  Property<bool> IsButtonCActive;  // stays off
  Property<bool> IsButtonDActive;  // a cell is visible
  Collection<ItemCellTestContext> ItemCells;

  void ToggleScrollView();
  void AddItem();
  void RemoveItem();  // the last one
  void RotateItem();  // the first one

 private:
  void UpdateButtonD();
};

// Turns an object once about its own z axis.
class CellRotator : public Component {
 public:
  Ref<SceneObject> CellTransform;
  float RotationSpeed = 200;  // degrees per second

  void RotateObject();  // does nothing while it turns
  void Frame() override;

 private:
  bool _isRotating = false;
  float _rotationAmount = 0;
};
