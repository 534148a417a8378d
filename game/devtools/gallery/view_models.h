#pragma once

// The amount of an ingredient.
class IngredientStorageContext : public Context {
 public:
  Property<int> IngredientId, Count;
  Property<Picture> Sprite;  // follows the id
  explicit IngredientStorageContext(int id = 0, int count = 0) : IngredientId(id), Count(count) {}
  void Initialize() override;

 private:
  void SetSprite();
};

// A switch with its look: the template "toggle_switch" shows it.
class ToggleContext : public Context {
 public:
  Property<bool> IsOn;
  Property<Rgba> BackgroundColor;
  Property<vec3> HandlePosition;
  Event<bool> OnValueChanged;
  explicit ToggleContext(bool isOn = false) : IsOn(isOn) {}
  void Initialize() override;

 private:
  void RefreshLook();
};
