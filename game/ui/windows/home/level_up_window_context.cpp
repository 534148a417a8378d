/*
 * Fills one shared window that celebrates progress in masteries, achievements, recipes, managers
 * and the player's level. Each setter calls Begin to set the headings and clear what the last
 * celebration left in the levels and lists, then adds its own content. The data has to be in place
 * before the window is pushed, as the two static openers do. Recipes and managers also switch on a
 * camera for their model, which OnHiding switches off again.
 */
#include "game/ui/windows/home/level_up_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/manager_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/manager_level_info_context.h"
#include "game/ui/windows/mastery/mastery_upgrade_context.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "texts/UI.h"

FIELDS(LevelUpWindowContext, LevelUpType, Title, SubTitle, ContentTitle, ExtraText, BeforeLevel, AfterLevel, IconSprite,
       HasModel, Descriptions, Rewards, Confirm)

namespace {
constexpr const char* Green = "<color=#60c965>";
}  // namespace

void LevelUpWindowContext::OnShown() {
  SoundManager::Instance()->Play(SoundChannel::SFX, "Roasting_LevelUp", false, true);
  HapticUtil::PlayPresetSuccess();
}

void LevelUpWindowContext::OnHiding() {
  // Both cameras are switched off whatever was celebrated, so this does not depend on the type
  // that was set.
  for (auto type : {CameraType::Menu, CameraType::Gacha}) CameraManager::Instance()->SetActiveCamera(type, false);
}

void LevelUpWindowContext::Begin(::LevelUpType type, const std::string& title, const std::string& subTitle,
                                 const std::string& content) {
  LevelUpType.Set(type);
  Title.Set(title);
  SubTitle.Set(subTitle);
  ContentTitle.Set(content);
  // The context is reused, so without this a new recipe, which sets no levels, would show those of
  // the previous celebration. For the same reason a setter must call Begin before SetLevels,
  // Describe or Rewards.Add, or its own content would be wiped.
  SetLevels("", "");
  // These are the types whose setters create an object for the camera. Masteries and achievements
  // set IconSprite instead.
  HasModel.Set(type == LevelUpType::Manager || type == LevelUpType::RecipeLevelUp || type == LevelUpType::NewRecipe);
  DisposeAll(Descriptions);
  DisposeAll(Rewards);
}
void LevelUpWindowContext::SetLevels(const std::string& before, const std::string& after) {
  BeforeLevel.Set(before);
  AfterLevel.Set(after);
}

// Takes the level before the upgrade, unlike the recipe and manager setters, which read the level
// already reached. With beforeLevel 3 it shows 3 and 4, and the mastery needs data for both.
void LevelUpWindowContext::SetMasteryData(int masteryIndex, int beforeLevel) {
  auto& levels = DataContainer::Instance()->MasteryDict.at(masteryIndex);
  Begin(LevelUpType::Mastery, ScriptLocalization::UI::LevelUpTitle(), "", MasteryText::Title(masteryIndex));
  SetLevels(LevelTextOf(beforeLevel), LevelTextOf(beforeLevel + 1));
  IconSprite.Set(ObjectFactory::GetMasterySprite(masteryIndex));
  Describe(MasteryText::Ability(levels.at(beforeLevel + 1)));
  Describe(Green + MasteryText::Amount(levels.at(beforeLevel)) + " >> " +
           MasteryText::Amount(levels.at(beforeLevel + 1)));
}

void LevelUpWindowContext::SetAchievementData(int achievementIndex) {
  auto& achievements = GameLogic::Achievement();
  int saved = achievements.GetSavedTrophyIndex(achievementIndex), given = achievements.GetTrophyIndex(achievementIndex);
  int level = DataContainer::Instance()->AchievementDict.at(achievementIndex).Level;
  auto title = achievements.GetTrophyTypeText(achievementIndex);
  auto news = "<color=red>" + ScriptLocalization::UI_Miniroom::New() + "</color>";
  // There are three cases: level 1 brings a new trophy, a later level with a trophy reward raises
  // its grade, and any other level only raises the achievement. Level 4 without a reward thus
  // shows 3 and 4 as its levels.
  if (level == 1) {
    Begin(LevelUpType::NewTrophy, ScriptLocalization::UI_Miniroom::GetNewTrophy(), news, title);
  } else if (achievements.HasTrophyReward(achievementIndex)) {
    Begin(LevelUpType::TrophyLevelUp, ScriptLocalization::UI_Miniroom::UpgradeTrophy(), news, title);
    // The saved index counts as the grade just reached, so the one before it is the old grade.
    SetLevels(achievements.GetTrophyGradeText(saved - 1), achievements.GetTrophyGradeText(saved));
  } else {
    Begin(LevelUpType::AchievementLevelUp, "<size=80%>" + ScriptLocalization::UI_Miniroom::LevelUp() + "</size>",
          ScriptLocalization::UI::LevelUpTitle(), title);
    SetLevels(LevelTextOf(level - 1), LevelTextOf(level));
  }
  // Begin has stored the type by now, so it tells which case was taken. The picture and the
  // mission text both depend on it.
  bool hasTrophy = LevelUpType.Get() != LevelUpType::AchievementLevelUp;
  IconSprite.Set(ObjectFactory::GetTrophySprite(hasTrophy ? given : saved));
  Describe("<size=110%>" +
           (hasTrophy ? achievements.GetMissionTextWithDefaultColor(given)
                      : achievements.GetGrantedMissionTextInLevelUp(achievementIndex)) +
           "</size>");
  Describe("<size=80%><color=#808080>" + achievements.GetTrophyGrantedDate(achievementIndex) + "</color></size>");
}

void LevelUpWindowContext::SetRecipeData(const RecipeModel& recipe) {
  auto name = ProductNameOf(recipe.Index);
  // A recipe at level 1 has just been learned, so it gets its name and description and no levels.
  // At level 4 the window compares level 3 with 4, and the multipliers of both.
  if (recipe.Level == 1) {
    Begin(LevelUpType::NewRecipe, name, ScriptLocalization::UI_Congratulation_Recipe::SubTitle(), name);
    Describe(Localization::Text(ProductTermOf(recipe.Index) + "_Description"));
  } else {
    Begin(LevelUpType::RecipeLevelUp, ScriptLocalization::UI::LevelUpTitle(), "",
          ScriptLocalization::UI_UpgradeRecipe::Title());
    SetLevels(LevelTextOf(recipe.Level - 1), LevelTextOf(recipe.Level));
    Describe(WithValue(ScriptLocalization::UI::Tower_Price_Exp(), name));
    Describe(Green + RecipeInfoWindowContext::MultiplierText(recipe.Level - 1) + " >> " +
             RecipeInfoWindowContext::MultiplierText(recipe.Level));
  }
  CameraManager::Instance()->SetActiveCamera(CameraType::Menu, true);
  constexpr float size = 1.4f, tallest = 2.4f, lift = 0.15f;  // between the title and the level
  // The lift is added to the height that CreateMenuObject has chosen, so it raises the dish
  // without undoing that placement.
  ObjectFactory::CreateMenuObject(recipe.Index, size, tallest).LocalPosition.y += lift;
}

void LevelUpWindowContext::SetManagerData(const ManagerModel& manager) {
  Begin(LevelUpType::Manager, ScriptLocalization::UI::LevelUpTitle(), "",
        ScriptLocalization::UI_Manager_Management_Information_Level::Title());
  // The model already holds the new level: a manager at 5 is shown going from 4 to 5, with the
  // description of 5.
  SetLevels(LevelTextOf(manager.Level - 1), LevelTextOf(manager.Level));
  Describe(ManagerLevelInfoCellContext::DescriptionOf(DataContainer::Instance()->ManagerLevelDict.at(manager.Level)));
  CameraManager::Instance()->SetActiveCamera(CameraType::Gacha, true);
  ObjectFactory::CreateManagerMouseObject(manager.Index, true, 0);
}

void LevelUpWindowContext::SetUserLevelData(int beforeLevel, int afterLevel, const std::vector<Item>& rewards) {
  Begin(LevelUpType::UserLevel, LevelTextOf(afterLevel), ScriptLocalization::UI_Congratulation_Levelup::SubTitle(),
        ScriptLocalization::UI_ReceiveItem_Title::Default());
  // Both levels come from the caller, so a jump from 4 to 7 can be shown in one window.
  SetLevels(LevelTextOf(beforeLevel), LevelTextOf(afterLevel));
  ExtraText.Set(LevelBadgeOf(afterLevel));
  for (auto& item : rewards) Rewards.Add(Make<ItemCellContext>(item));
}

void LevelUpWindowContext::Confirm() {
  UINavigation::Pop();
  // Relies on the order of the enum: AchievementLevelUp and all values after it lead to the
  // achievement window. A new type that should not go there has to be declared before it.
  if (LevelUpType.Get() >= LevelUpType::AchievementLevelUp) {
    UINavigation::OpenPhone(true);
    UINavigation::Push(WindowName::Achievement);
  }
  // Comes last, so that the story goes on only after the windows have been changed.
  StoryManager::Instance()->ResumeStory(false, false);
}

void LevelUpWindowContext::OpenMastery(int masteryIndex, int beforeLevel) {
  ContextOf<LevelUpWindowContext>()->SetMasteryData(masteryIndex, beforeLevel);
  UINavigation::Push(WindowName::LevelUp);
}

void LevelUpWindowContext::OpenNewRecipe(int recipeIndex) {
  // The recipe must already be among the saved ones, since the result of Find is dereferenced.
  // ShowNews on the home screen therefore unlocks it first and passes on its index.
  ContextOf<LevelUpWindowContext>()->SetRecipeData(*Saved::Recipes()->RecipeModelDict.Find(recipeIndex));
  UINavigation::Push(WindowName::LevelUp);
}
