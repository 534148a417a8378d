/*
 * Lets the player trade saved dice throws for ingredients of their choice. The slots hold both the
 * ingredients already stored and the new picks, and the price, the counts and the remaining throws
 * are all derived from the slots, so there is no second tally to keep in step. Adding and removing
 * change the slots and then call Refresh. Nothing is paid or handed over until PressConfirmButton.
 */
#include "game/ui/windows/seasons/dice_game_grant_ingredient_window_context.h"

#include "game/cafe/seasons/dice_game_manager.h"
#include "game/data/data_container.h"
#include "game/data/rows_under.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/ui/ui_navigation.h"

FIELDS(GrantableIngredientCellContext, ItemCellContext, IngredientCount, AddIngredient, RemoveIngredient)
FIELDS(StoredIngredientCellContext, ItemCellContext, HasItem, IsStoredAlready)
FIELDS(DiceGameGrantIngredientWindowContext, DiceThrowCount, IngredientSelectableDiceThrowCount, IsConfirmActive,
       GrantableIngredientCells, StoredIngredientCells, PressConfirmButton, PressCancelButton)

namespace {

// Stands outside the cell classes because they have a property called ItemCellContext, which would
// hide the type of that name inside them.
std::shared_ptr<ItemCellContext> CellOf(int ingredientId) {
  return Make<ItemCellContext>(Item(ItemType::SeasonalProduct, 1, ingredientId));
}

}  // namespace

GrantableIngredientCellContext::GrantableIngredientCellContext(int ingredientId)
    : IngredientId(ingredientId), ItemCellContext(CellOf(ingredientId)) {}

// Marks for good whether the slot was filled before the window opened. Such a slot is never
// counted, priced or removed as a pick.
StoredIngredientCellContext::StoredIngredientCellContext(std::optional<int> storedIngredientId)
    : IsStoredAlready(storedIngredientId.has_value()) {
  if (storedIngredientId) AddItem(*storedIngredientId);
}

void StoredIngredientCellContext::AddItem(int ingredientId) {
  // The item is set before HasItem, and RemoveItem clears them the other way round, so HasItem is
  // never true while the item is null.
  ItemCellContext.Set(CellOf(ingredientId));
  HasItem.Set(true);
}

void StoredIngredientCellContext::RemoveItem() {
  HasItem.Set(false);
  ItemCellContext.Set(nullptr);
}

// Empty slots and ones stored earlier both give nothing. With slots A (stored), B (picked) and an
// empty one, just B yields its id.
std::optional<int> StoredIngredientCellContext::ChosenIngredient() const {
  if (!HasItem.Get() || IsStoredAlready.Get()) return std::nullopt;
  return ItemCellContext.Get()->Item->Id;
}

// ---- the window

void DiceGameGrantIngredientWindowContext::Initialize() {
  IngredientSelectableDiceThrowCount.Set(DataContainer::Instance()->Config.SeasonalIngredientSelectableCount);
}

void DiceGameGrantIngredientWindowContext::Dispose() {
  DisposeAll(GrantableIngredientCells);
  DisposeAll(StoredIngredientCells);
  WindowContext::Dispose();
}

void DiceGameGrantIngredientWindowContext::OnShowing() {
  // Kept for as long as the window shows, so the list, the price and the payment all refer to the
  // same season.
  _seasonIndex = GameLogic::SeasonalEvent().CurrentEnteredSeasonIndex;
  // Both lists are rebuilt on each showing, which also drops picks that were never confirmed.
  DisposeAll(GrantableIngredientCells);
  for (auto& [id, product] : RowsUnder(DataContainer::Instance()->SeasonalProductDict, _seasonIndex)) {
    if (product.Type != DataTable::SeasonalProductType::Ingredient) continue;
    auto row = Make<GrantableIngredientCellContext>(id);
    Listen(row->OnAddRequested, &DiceGameGrantIngredientWindowContext::OnAddIngredient);
    Listen(row->OnRemoveRequested, &DiceGameGrantIngredientWindowContext::OnRemoveIngredient);
    GrantableIngredientCells.Add(row);
  }
  DisposeAll(StoredIngredientCells);
  for (int id : GameLogic::SeasonalEvent().GetStoredIngredientList(_seasonIndex))
    StoredIngredientCells.Add(Make<StoredIngredientCellContext>(id));
  // Fills up with empty slots. If a menu takes 3 ingredients and 1 is stored, 2 slots stay open
  // for picks.
  while (StoredIngredientCells.Count() < SeasonalEventLogic::IngredientsPerMenu)
    StoredIngredientCells.Add(Make<StoredIngredientCellContext>());
  Refresh();
}

void DiceGameGrantIngredientWindowContext::OnAddIngredient(int ingredientId) {
  auto& slots = StoredIngredientCells.All();
  auto free = std::ranges::find_if(slots, [](auto& slot) { return !slot->HasItem.Get(); });
  // Compares with what is left after the current picks. At 50 throws each and 120 saved, two picks
  // leave 70 and then 20, and a third is refused.
  if (free == slots.end() || GetCurrentDiceThrowCount() < IngredientSelectableDiceThrowCount.Get()) return;
  (*free)->AddItem(ingredientId);
  Refresh();
}

void DiceGameGrantIngredientWindowContext::OnRemoveIngredient(int ingredientId) {
  // Searches from the end, so the latest pick of that ingredient goes first. Stored slots give no
  // id and are passed over, even if they hold the same ingredient.
  for (auto& slot : StoredIngredientCells.All() | std::views::reverse) {
    if (slot->ChosenIngredient() != ingredientId) continue;
    slot->RemoveItem();
    break;
  }
  Refresh();
}

std::vector<int> DiceGameGrantIngredientWindowContext::ChosenIngredients() const {
  std::vector<int> chosen;
  for (auto& slot : StoredIngredientCells.All())
    if (auto id = slot->ChosenIngredient()) chosen.push_back(*id);
  return chosen;
}

// Stored ingredients cost nothing here: with 50 throws each, one stored and two picked come to
// 100.
int DiceGameGrantIngredientWindowContext::Price() const {
  return static_cast<int>(ChosenIngredients().size()) * IngredientSelectableDiceThrowCount.Get();
}

// The count still to spend, not the saved one, which stays untouched until the player confirms.
int DiceGameGrantIngredientWindowContext::GetCurrentDiceThrowCount() const {
  return GameLogic::SeasonalEvent().GetDiceThrowCount(_seasonIndex) - Price();
}

// Has to follow each change to the slots, as the rows, the confirm button and the throw count are
// not updated anywhere else.
void DiceGameGrantIngredientWindowContext::Refresh() {
  auto chosen = ChosenIngredients();
  for (auto& row : GrantableIngredientCells)
    row->IngredientCount.Set(static_cast<int>(std::ranges::count(chosen, row->IngredientId)));
  IsConfirmActive.Set(!chosen.empty());
  DiceThrowCount.Set(GetCurrentDiceThrowCount());
}

void DiceGameGrantIngredientWindowContext::PressConfirmButton() {
  // The button's state is tested again here, so a press without any picks does nothing, and the
  // manager must be ready to take the ingredients.
  if (!IsConfirmActive.Get() || !DiceGameManager::Instance()->IsReady()) return;
  // Price and ChosenIngredients both read the slots, so the slots must not change between these
  // two calls. A Refresh in between would show the price taken off twice.
  GameLogic::SeasonalEvent().SubtractDiceThrowCount(_seasonIndex, Price());
  DiceGameManager::Instance()->AddIngredient(ChosenIngredients());
  UINavigation::Pop();
}

// Needs no undoing, since the picks exist just in this window's slots.
void DiceGameGrantIngredientWindowContext::PressCancelButton() { UINavigation::Pop(); }
