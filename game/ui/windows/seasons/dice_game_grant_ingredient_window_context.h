#pragma once

#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

// An ingredient that can be chosen.
class GrantableIngredientCellContext : public Context {
 public:
  const int IngredientId;
  Event<int> OnAddRequested, OnRemoveRequested;
  Property<std::shared_ptr<::ItemCellContext>> ItemCellContext;
  Property<int> IngredientCount;  // chosen so far

  explicit GrantableIngredientCellContext(int ingredientId);
  void AddIngredient() { OnAddRequested.Raise(IngredientId); }
  void RemoveIngredient() { OnRemoveRequested.Raise(IngredientId); }
};

// One of the three places in the cup.
class StoredIngredientCellContext : public Context {
 public:
  Property<std::shared_ptr<::ItemCellContext>> ItemCellContext;
  Property<bool> HasItem;
  Property<bool> IsStoredAlready;  // by the dice: it stays, and costs nothing

  explicit StoredIngredientCellContext(std::optional<int> storedIngredientId = {});
  void AddItem(int ingredientId);
  void RemoveItem();
  std::optional<int> ChosenIngredient() const;
};

// Exchanges throws for ingredients of the player's choice.
class DiceGameGrantIngredientWindowContext : public WindowContext {
 public:
  Property<int> DiceThrowCount;                      // the throws that would be left
  Property<int> IngredientSelectableDiceThrowCount;  // the price of one
  Property<bool> IsConfirmActive;
  Collection<GrantableIngredientCellContext> GrantableIngredientCells;
  Collection<StoredIngredientCellContext> StoredIngredientCells;

  void Initialize() override;
  void Dispose() override;
  void PressConfirmButton();
  void PressCancelButton();

 private:
  void OnShowing() override;
  void OnAddIngredient(int ingredientId);
  void OnRemoveIngredient(int ingredientId);

  std::vector<int> ChosenIngredients() const;
  int Price() const;
  int GetCurrentDiceThrowCount() const;
  void Refresh();

  int _seasonIndex = 0;
};
