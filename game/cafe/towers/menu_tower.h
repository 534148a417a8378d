#pragma once

#include "game/cafe/towers/tower.h"
#include "game/data/items/skill.h"

// Cooks and sells one menu after another. The price adds up what this tower and the ingredient towers that supply it
// earn. Menus that have not been cooked for a while are more likely. The player's orders come first.
class MenuTower : public Tower {
 public:
  Event<> OnIngredientCountChanged;
  OrderedMap<int, int> PutIngredients;  // delivered for the current menu
  bool IsCooking = false;
  std::vector<int> MakeOrderQueue;

  static MenuTower* GetMenuTower(int seatIndex);  // or null

  // ---- deliveries
  vec3 IngredientEntrancePosition() const;
  vec3 NavTargetPosition() const { return IngredientEntrancePosition(); }  // where workers walk to
  vec3 NextThrowingPlace();                                                // around it, so that workers stand apart
  bool CanAddIngredient(int ingredientId) const { return true; }           // it has room for any amount
  void AddIngredient(int ingredientId);
  void SetIngredients(OrderedMap<int, int> putIngredients);
  void SetIngredientSprite(int ingredientId);  // shows it on the machine; 0 shows nothing
  void ShowNextIngredient();                   // of the menu, for each round of its work

  // ---- menus
  static int OrderLimit();
  void EnqueueOrder(int recipeIndex);
  void DequeueOrder(int place);
  BigNumber CalculateMenuPrice(int menuIndex) const;

  void OnClickInFocusMode() override { Speak(); }
  void MoveTower(int newSeat) override;

 protected:
  void InitializeTower() override;
  void OnFocused() override;
  void OnFocusModeDequeued() override;

 private:
  Task<> Cook();
  int CalculateMenu();
  void SellMenu(int menuIndex, const BigNumber& price);
  void ShowProgress(float progress);
  void ShowWork(float seconds);
  void ShowMenu();
  void PlayAtSpeed(const std::string& name, TimelineEnd end, double seconds = 0);
  void RefreshSpeed(const Skill& skill);
  float Speed() const;
  void Speak();

  std::deque<int> _menuHistory;
  OrderedMap<int, double> _menuWeights;
  int _menuIndex = 0;
  int _deliveries = 0;
  int _rounds = 0;   // of work on this menu so far, one for each ingredient
  float _speed = 1;  // of its animations
};
