#pragma once

// The cup on the dice table, which fills layer by layer.
class DiceGameCupBehaviour : public Component {
 public:
  Ref<SceneObject> Layers;  // a child for each, the lowest first: its liquid, and a feedback that pours it
  Ref<SceneObject> Notes;   // a child for each layer, with an "Icon" of its ingredient
  Ref<Solid> LiquidTop;
  Ref<Feedback> Entrance;  // played backwards, it takes the cup away
  float LayerHeight = 2;
  Rgba LiquidDefaultColor{128 / 255.f, 115 / 255.f, 111 / 255.f};

  void InitializeMenu(const std::vector<int>& seasonalIngredientIndexes);
  void AddIngredient(int seasonalIngredientIndex, bool isSkipAnimation);  // unless it is full
  void AppearMenu();
  void DisappearMenu();

 private:
  int _ingredientStackCount = 0;
};
