#pragma once

#include "game/ui/window_context.h"

class MenuTower;

// A recipe to choose: for the queue of a menu tower, or for the showcase.
class OrderRecipeCellContext : public Context {
 public:
  Property<int> RecipeIndex;
  Property<std::string> MenuNameText;
  Property<bool> IsLocked;  // the cafe cannot make it now
  Property<bool> IsNotFirstCell;
  Property<Picture> MenuSprite, MenuCategorySprite;

  explicit OrderRecipeCellContext(int recipeIndex);
  OrderRecipeCellContext(int recipeIndex, bool isNotFirstCell);  // only for display, in a row of several
  void OnClick();
  void AddMenuToShowcase();
};

// A place in the queue: locked, empty or with an order, which a tap cancels.
class OrderQueueCellContext : public Context {
 public:
  Property<bool> IsLocked, IsEmpty, HasMenu;
  Property<Picture> MenuSprite;

  OrderQueueCellContext(int place, int recipeIndex);  // 0: no order
  void OnClick();

 private:
  int _place;
};

// What the menu tower in focus should cook next.
class MakeOrderWindowContext : public WindowContext {
 public:
  Property<bool> IsFocusTower;
  Property<std::string> MenuName;  // ordered last
  Collection<OrderQueueCellContext> OrderQueues;
  Collection<OrderRecipeCellContext> OrderRecipes;

  void SetContext(MenuTower& tower);
  void RefreshQueue();
  void EnqueueOrder(int recipeIndex);
  void DequeueOrder(int place);
  void Escape();
  void OnBack() override { Escape(); }

 private:
  Ref<MenuTower> _tower;
};
