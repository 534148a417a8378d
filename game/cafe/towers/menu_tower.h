#pragma once

#include "game/cafe/towers/tower.h"
#include "game/data/items/skill.h"

// Cooks one menu after another and sells it. The price adds up what this tower and the ingredient towers that supply it
// earn. What has not been cooked for long comes more often; orders of the player come first.
class MenuTower : public Tower {
 public:
  Event<> OnIngredientCountChanged;
  OrderedMap<int, int> PutIngredients;  // delivered for the running menu
  bool IsCooking = false;
  std::vector<int> MakeOrderQueue;

  static MenuTower* GetMenuTower(int seatIndex);  // or none

  // ---- deliveries
  vec3 IngredientEntrancePosition() const;
  vec3 NavTargetPosition() const { return IngredientEntrancePosition(); }  // where workers walk to
  vec3 NextThrowingPlace();                                       // around it: those who come together stand apart
  bool CanAddIngredient(int ingredientId) const { return true; }  // it has room for any amount
  void AddIngredient(int ingredientId);
  void SetIngredients(OrderedMap<int, int> putIngredients);
  void SetIngredientSprite(int ingredientId);  // what the machine shows; 0 is nothing
  void ShowNextIngredient();                   // of the menu, for each round of its work

  // ---- menus
  static int OrderLimit();
  void EnqueueOrder(int recipeIndex);
  void DequeueOrder(int place);
  BigNumber CalculateMenuPrice(int menuIndex) const;

  void OnClickInFocusMode() override { Speak(); }  // once more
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
  int _rounds = 0;   // that the machine has worked on this menu
  float _speed = 1;  // at which it is seen to work
};
