#pragma once

#include "game/data/tables/seasonal.h"
#include "game/ui/mission_cell_context.h"

// An ingredient of a recipe, and whether the cup holds it now.
class SeasonalLimitedRewardIngredientCellContext : public Context {
 public:
  Property<Picture> Icon;
  Property<bool> IsStored;

  explicit SeasonalLimitedRewardIngredientCellContext(int ingredientId);
};

// A drink of a season. Making it for the first time earns gems.
class SeasonalLimitedRewardMissionCellContext : public MissionCellContext {
 public:
  Property<Picture> MenuSprite;
  Collection<SeasonalLimitedRewardIngredientCellContext> IngredientCells;

  SeasonalLimitedRewardMissionCellContext(int seasonIndex, const DataTable::SeasonalRecipe& recipe);
  void Initialize() override;
  void Dispose() override;

  int MissionIndex() const override { return _recipe.Index; }
  int MissionOrder() const override { return _recipe.Index; }

 private:
  MissionButtonType GetButtonType() const override;
  std::string GetTitle() const override;
  bool GetIsDailyMission() const override { return false; }
  std::string GetProgressText() const override { return ""; }
  float GetProgressRatio() const override { return 0; }
  std::string GetRewardText() const override;
  Item GetReward() const override;
  void OnRefreshed() override;
  void GrantedMissionReward() override;

  int _seasonIndex;
  const DataTable::SeasonalRecipe& _recipe;
};
