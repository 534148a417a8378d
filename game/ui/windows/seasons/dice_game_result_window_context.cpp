/*
 * Shows the finished drink and what the dice brought for it. SetWindowData fills all the
 * properties from the recipe and the stored dice faces, and it can be called again for another
 * drink because it clears the cells first.
 */
#include "game/ui/windows/seasons/dice_game_result_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/data/names.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/ui/ui_navigation.h"

FIELDS(DiceGameResultWindowContext, Title, IsNewMenu, HasStoredRewards, MenuSprite, Ingredients, StoredRewardItems,
       PressConfirmButton)

void DiceGameResultWindowContext::SetWindowData(int seasonIndex, const std::vector<int>& storedDiceIndexes,
                                                int recipeIndex, bool isNew) {
  Title.Set(SeasonalProductNameOf(recipeIndex));
  IsNewMenu.Set(isNew);
  MenuSprite.Set(ObjectFactory::GetSeasonalMenuSprite(recipeIndex));
  DisposeAll(Ingredients);
  DisposeAll(StoredRewardItems);
  for (auto& item : SeasonalEventLogic::GetItemsOfFaces(seasonIndex, storedDiceIndexes)) {
    // The type of the item decides its list: a SeasonalProduct is an ingredient, and whatever else
    // the faces gave is a present.
    auto& cells = item.ItemType == ItemType::SeasonalProduct ? Ingredients : StoredRewardItems;
    cells.Add(Make<ItemCellContext>(item));
  }
  // Set after the loop, since it depends on how many presents were sorted out.
  HasStoredRewards.Set(StoredRewardItems.Count() > 0);
}

void DiceGameResultWindowContext::OnShown() { SoundManager::Instance()->Play(SoundChannel::SFX, "QuestClear"); }

void DiceGameResultWindowContext::PressConfirmButton() { UINavigation::Pop(); }

void DiceGameResultWindowContext::Dispose() {
  DisposeAll(Ingredients);
  DisposeAll(StoredRewardItems);
  WindowContext::Dispose();
}
