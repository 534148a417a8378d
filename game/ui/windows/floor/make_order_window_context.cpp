/*
 * Lets the player choose recipes for a menu tower's order queue, or put one into the cafe's main
 * showcase. SetContext must run first: it stores the tower that the queue methods work on, and
 * without one they do nothing. A tap on a cell goes through the shared window context to the
 * tower, and the queue cells are then rebuilt from the tower's own queue, so they hold no state
 * that could drift from it.
 */
#include "game/ui/windows/floor/make_order_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/names.h"
#include "game/data/tables/showcase.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/mastery/mastery_upgrade_context.h"
#include "texts/UI.h"

FIELDS(OrderRecipeCellContext, RecipeIndex, MenuNameText, IsLocked, IsNotFirstCell, MenuSprite, MenuCategorySprite,
       OnClick, AddMenuToShowcase)
FIELDS(OrderQueueCellContext, IsLocked, IsEmpty, HasMenu, MenuSprite, OnClick)
FIELDS(MakeOrderWindowContext, IsFocusTower, MenuName, OrderQueues, OrderRecipes, Escape)

namespace {
// Cells keep no pointer to their window. They look it up at the moment of the tap.
auto OrderWindow() { return ContextOf<MakeOrderWindowContext>(); }
}  // namespace

// ---- a recipe

OrderRecipeCellContext::OrderRecipeCellContext(int recipeIndex, bool isNotFirstCell)
    : RecipeIndex(recipeIndex),
      IsNotFirstCell(isNotFirstCell),
      MenuSprite(ObjectFactory::GetMenuSprite(recipeIndex)),
      MenuCategorySprite(
          ObjectFactory::GetGreenRecipeCategorySprite(ShowcaseLogic::GetRecipeCategoryIndex(recipeIndex))) {}

OrderRecipeCellContext::OrderRecipeCellContext(int recipeIndex) : OrderRecipeCellContext(recipeIndex, false) {
  // Checks against the whole cafe's recipes, not one tower's. The two-argument constructor skips
  // this, so its cells get neither a name nor a lock state.
  auto available = GameLogic::Recipe().CalculateAvailableRecipes(SceneControl::CurrentCafeIndex());
  IsLocked.Set(!std::ranges::count(available, recipeIndex));
  MenuNameText.Set(ProductNameOf(recipeIndex));
}

void OrderRecipeCellContext::OnClick() { OrderWindow()->EnqueueOrder(RecipeIndex.Get()); }

void OrderRecipeCellContext::AddMenuToShowcase() {
  if (IsLocked.Get()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Showcase::Warning0);
    return;
  }
  // Comes before the check for a full showcase, so the recipe stops counting as new even if it
  // cannot be added this time.
  if (auto recipe = Saved::Recipes()->RecipeModelDict.Find(RecipeIndex.Get())) recipe->ClearIsNewFlag();
  int showcase = MainShowcaseOf(SceneControl::CurrentCafeIndex());
  if (GameLogic::Showcase().IsShowcaseFull(showcase)) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Showcase::Warning2);
    return;
  }
  GameLogic::Showcase().EnqueueMenu(showcase, RecipeIndex.Get(), BigNumber());
  // Told only after the recipe is in the queue. The two early returns above must not count as a
  // filled showcase.
  Tell(Deed::FillShowcase);
}

// ---- a place in the queue

OrderQueueCellContext::OrderQueueCellContext(int place, int recipeIndex) : _place(place) {
  // Places count from 0. With a limit of 3, places 0 to 2 are open and 3 and 4 are locked. Exactly
  // one of the three flags is true.
  IsLocked.Set(place >= MenuTower::OrderLimit());
  IsEmpty.Set(!IsLocked.Get() && !recipeIndex);
  HasMenu.Set(!IsLocked.Get() && recipeIndex);
  if (HasMenu.Get()) MenuSprite.Set(ObjectFactory::GetMenuSprite(recipeIndex));
}

void OrderQueueCellContext::OnClick() {
  if (HasMenu.Get()) OrderWindow()->DequeueOrder(_place);
  // The limit has to reach the place's number plus one: place 3 opens at a limit of 4, so that is
  // the value the message asks for.
  if (IsLocked.Get()) ContextControl::ToastSystemMessage(MasteryText::Wanted(MasteryId::MakeOrder, _place + 1));
}

// ---- the window

void MakeOrderWindowContext::SetContext(MenuTower& tower) {
  _tower = &tower;
  MenuName.Set("");
  DisposeAll(OrderRecipes);
  for (int recipe : GameLogic::Recipe().CalculateAvailableRecipes(tower.TowerIndex(), SceneControl::CurrentCafeIndex()))
    OrderRecipes.Add(Make<OrderRecipeCellContext>(recipe));
  // Reads the tower stored above, so it has to follow that assignment.
  RefreshQueue();
}

void MakeOrderWindowContext::RefreshQueue() {
  constexpr int places = 5;
  DisposeAll(OrderQueues);
  if (!_tower) return;
  // Count() grows with each cell and so gives the next place its number. Two orders fill places 0
  // and 1, then the loop below pads 2 to 4 with recipe 0, which means no order. A queue longer
  // than five is shown whole.
  for (int recipe : _tower->MakeOrderQueue) OrderQueues.Add(Make<OrderQueueCellContext>(OrderQueues.Count(), recipe));
  while (OrderQueues.Count() < places) OrderQueues.Add(Make<OrderQueueCellContext>(OrderQueues.Count(), 0));
}

void MakeOrderWindowContext::EnqueueOrder(int recipeIndex) {
  if (!_tower) return;
  MenuName.Set(ProductNameOf(recipeIndex));
  _tower->EnqueueOrder(recipeIndex);
  RefreshQueue();
}
void MakeOrderWindowContext::DequeueOrder(int place) {
  if (!_tower) return;
  _tower->DequeueOrder(place);
  RefreshQueue();
}

void MakeOrderWindowContext::Escape() {
  // The focus mode window gets its flag back before this window is popped. The back action also
  // comes through here, so both ways out leave the same state.
  ContextOf<FocusModeWindowContext>()->IsMakeOrderActive.Set(true);
  UINavigation::Pop();
}
