/*
 * Presents a season's recipe as a mission that pays once for making the drink. The cell holds one
 * small cell per ingredient and marks those that are in the cup at each refresh. A claim is
 * recorded in the seasonal logic, after which the pass window that lists the cells refreshes.
 */
#include "game/ui/windows/seasons/seasonal_limited_reward_mission_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/names.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/seasons/dice_game_pass_window_context.h"
#include "texts/UI.h"

FIELDS(SeasonalLimitedRewardIngredientCellContext, Icon, IsStored)
FIELDS(SeasonalLimitedRewardMissionCellContext, MenuSprite, IngredientCells)

SeasonalLimitedRewardIngredientCellContext::SeasonalLimitedRewardIngredientCellContext(int ingredientId)
    : Icon(ObjectFactory::GetItemTypeSprite(ItemType::SeasonalProduct, ingredientId)) {}

SeasonalLimitedRewardMissionCellContext::SeasonalLimitedRewardMissionCellContext(
    int seasonIndex, const DataTable::SeasonalRecipe& recipe)
    : MissionCellContext(ItemChangeReason::SeasonalEvent),
      MenuSprite(ObjectFactory::GetSeasonalMenuSprite(recipe.Index)),
      _seasonIndex(seasonIndex),
      _recipe(recipe) {}

void SeasonalLimitedRewardMissionCellContext::Initialize() {
  // One cell per ingredient in the recipe's order, duplicates included. OnRefreshed relies on both
  // lists sharing the same indexes.
  for (int id : _recipe.Ingredients) IngredientCells.Add(Make<SeasonalLimitedRewardIngredientCellContext>(id));
}

void SeasonalLimitedRewardMissionCellContext::Dispose() {
  DisposeAll(IngredientCells);
  MissionCellContext::Dispose();
}

MissionButtonType SeasonalLimitedRewardMissionCellContext::GetButtonType() const {
  auto& seasons = GameLogic::SeasonalEvent();
  return ButtonTypeOf(seasons.IsLimitedRewardGranted(_seasonIndex, _recipe.Index),
                      seasons.IsLimitedRewardGrantable(_seasonIndex, _recipe.Index));
}

std::string SeasonalLimitedRewardMissionCellContext::GetTitle() const {
  return Localization::Fill(ScriptLocalization::UI_SeasonEvent_MenuMakeMission::Title(),
                            {{LocalizeParams::Menu, SeasonalProductNameOf(_recipe.Index)}});
}

std::string SeasonalLimitedRewardMissionCellContext::GetRewardText() const {
  // The amount comes from GetReward, so the text can't differ from what the cell declares as its
  // reward.
  return fmt::format("<sprite=\"Gem\" index= 0> {}", GetReward().Amount);
}

Item SeasonalLimitedRewardMissionCellContext::GetReward() const { return SeasonalEventLogic::LimitedReward(); }

// An ingredient that the recipe needs twice must be in the cup twice.
void SeasonalLimitedRewardMissionCellContext::OnRefreshed() {
  // A local copy, so erasing from it leaves the cup untouched.
  auto stored = GameLogic::SeasonalEvent().GetStoredIngredientList(_seasonIndex);
  for (int i = 0; i < IngredientCells.Count(); i++) {
    auto found = std::ranges::find(stored, _recipe.Ingredients[i]);
    IngredientCells[i]->IsStored.Set(found != stored.end());
    // Each stored ingredient can match only once. For a recipe of 4, 4, 7 and a cup with 4 and 7,
    // the first 4 uses up the stored one, the second finds none, and 7 matches.
    if (found != stored.end()) stored.erase(found);
  }
}

void SeasonalLimitedRewardMissionCellContext::GrantedMissionReward() {
  GameLogic::SeasonalEvent().SetLimitedRewardAsGranted(_seasonIndex, _recipe.Index);
  // The whole window is refreshed because it sorts its rows by button type, which this claim
  // changes.
  ContextOf<DiceGamePassWindowContext>()->Refresh();
}
