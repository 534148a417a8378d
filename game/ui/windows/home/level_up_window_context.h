/*
 * Holds everything the congratulation window binds to: the kind of level-up, its texts, an icon or
 * a live model, description lines and reward cells. A caller fills these through the Set...Data
 * method for the event, while the static Open... methods need only plain indexes. One set of
 * fields serves all kinds, so what one kind leaves out has to be empty or hidden for the layout.
 */
#pragma once

#include "game/ui/context_control.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"

class ManagerModel;
class RecipeModel;

ENUM(LevelUpType, Mastery, BeanCard, Manager, RecipeLevelUp, NewRecipe, Fame, UserLevel, AchievementLevelUp, NewTrophy,
     TrophyLevelUp)

// Congratulates the player. The code that raised a level fills and opens this window.
class LevelUpWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<::LevelUpType> LevelUpType;
  Property<std::string> Title, SubTitle, ContentTitle, ExtraText, BeforeLevel, AfterLevel;
  Property<Picture> IconSprite;
  Property<bool> HasModel;  // a live model replaces the icon
  Collection<StringContext> Descriptions;
  Collection<ItemCellContext> Rewards;

  void SetMasteryData(int masteryIndex, int beforeLevel);
  void SetAchievementData(int achievementIndex);
  void SetRecipeData(const RecipeModel& recipe);
  void SetManagerData(const ManagerModel& manager);
  void SetUserLevelData(int beforeLevel, int afterLevel, const std::vector<Item>& rewards);
  void Confirm();
  // Back takes the same way out as confirming, so the player can't leave by the back button
  // without running Confirm.
  void OnBackRequested() override { Confirm(); }

  static void OpenMastery(int masteryIndex, int beforeLevel);
  static void OpenNewRecipe(int recipeIndex);

 protected:
  void OnShown() override;
  void OnHiding() override;

 private:
  void Begin(::LevelUpType type, const std::string& title, const std::string& subTitle, const std::string& content);
  void SetLevels(const std::string& before, const std::string& after);
  void Describe(const std::string& line) { Descriptions.Add(Make<StringContext>(line)); }
};
