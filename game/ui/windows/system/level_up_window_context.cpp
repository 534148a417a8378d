/*
 * Fills the one level-up window for a mastery, a recipe, a manager or the player's own level. Each
 * of the Set...Data methods calls Begin first, which clears the levels and lists of the last use,
 * and then adds only what its case needs. Confirm closes the window and lets a story that was
 * paused go on.
 */
#include "game/ui/windows/system/level_up_window_context.h"

#include "game/app/services/sound_manager.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/foundation/haptic_util.h"
#include "game/foundation/localize_extensions.h"
#include "game/progression/story_manager.h"
#include "game/save/models/manager_model.h"
#include "game/save/models/recipe_model.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"

FIELDS(LevelUpWindowContext, LevelUpType, Title, SubTitle, ContentTitle, ExtraText, BeforeLevel, AfterLevel, IconSprite,
       Descriptions, Rewards, Confirm)

namespace {
// The tag is not closed, so it colours everything after it in the same text.
constexpr const char* kGreen = "<color=#60c965>";
std::string LevelText(int level) { return fmt::format("Lv.{}", level); }
// Rounds instead of cutting off, because 0.29 * 100 is slightly below 29 as a double and would
// become 28. Fractions under half a percent give 0.
int Percent(double fraction) { return static_cast<int>(std::lround(fraction * 100)); }
}  // namespace

void LevelUpWindowContext::Initialize() {
  if (auto window = UIWindow::Get(WindowName::LevelUp))
    Listen(window->OnShown, [] {
      SoundManager::Instance()->Play(SoundChannel::SFX, "Roasting_LevelUp", false, true);
      HapticUtil::PlayPresetSuccess();
    });
}

void LevelUpWindowContext::Begin(::LevelUpType type, const std::string& title, const std::string& subTitle,
                                 const std::string& content) {
  LevelUpType.Set(type);
  Title.Set(title);
  SubTitle.Set(subTitle);
  ContentTitle.Set(content);
  BeforeLevel.Set("");
  AfterLevel.Set("");
  // Without this, the lines and reward cells of the previous level-up would stay above the new
  // ones. ExtraText and IconSprite are not reset here, so a case that shows them has to set them
  // itself.
  DisposeAll(Descriptions);
  DisposeAll(Rewards);
}
void LevelUpWindowContext::SetLevels(int before, int after) {
  BeforeLevel.Set(LevelText(before));
  AfterLevel.Set(LevelText(after));
}

void LevelUpWindowContext::SetMasteryData(int masteryIndex, int beforeLevel) {
  // Both beforeLevel and beforeLevel + 1 need a row in this table, since at() throws for a missing
  // key.
  auto& levels = DataContainer::Instance()->MasteryDict.at(masteryIndex);
  auto category = fmt::format("UI/Mastery/Category/{}/", masteryIndex);
  Begin(LevelUpType::Mastery, Localization::Text("UI/LevelUpTitle"), "", Localization::Text(category + "Title"));
  SetLevels(beforeLevel, beforeLevel + 1);
  IconSprite.Set(ObjectFactory::GetMasterySprite(masteryIndex));
  Describe(Localization::Text(category + "Ability"));
  // Each level is written with the text and the parameters of its own row, so the two sides of the
  // arrow may differ in wording as well as in numbers.
  auto effect = [&](int level) {
    auto& row = levels.at(level);
    return Localization::Fill(Localization::Text(row.CountLocalKey),
                              {{"VALUE", std::to_string(row.Param0)}, {"VALUE1", std::to_string(row.Param1)}});
  };
  Describe(kGreen + effect(beforeLevel) + " >> " + effect(beforeLevel + 1));
}

void LevelUpWindowContext::SetRecipeData(const RecipeModel& recipe) {
  auto product = fmt::format("Product/{}", recipe.Index);
  auto name = Localization::Text(product);
  // Level 1 means that the recipe was just gained, so it is introduced with its description and no
  // levels are compared.
  if (recipe.Level == 1) {
    Begin(LevelUpType::NewRecipe, name, Localization::Text("UI/Congratulation/Recipe/SubTitle"), name);
    Describe(Localization::Text(product + "_Description"));
  } else {
    Begin(LevelUpType::RecipeLevelUp, Localization::Text("UI/LevelUpTitle"), "",
          Localization::Text("UI/UpgradeRecipe/Title"));
    // The model already holds the new level: a recipe at level 4 shows "Lv.3" and "Lv.4". With
    // multipliers of 1.5 and 1.75 for these, the line below reads "150% >> 175%".
    SetLevels(recipe.Level - 1, recipe.Level);
    Describe(Localization::Fill(Localization::Text("UI/Tower_Price_Exp"), {{"VALUE", name}}));
    auto& levels = DataContainer::Instance()->RecipeLevelDict;
    Describe(fmt::format("{}{}% >> {}%", kGreen, Percent(levels.at(recipe.Level - 1).Multiplier),
                         Percent(levels.at(recipe.Level).Multiplier)));
  }
  IconSprite.Set(ObjectFactory::GetMenuSprite(recipe.Index));
}

void LevelUpWindowContext::SetManagerData(const ManagerModel& manager) {
  Begin(LevelUpType::Manager, Localization::Text("UI/LevelUpTitle"), "",
        Localization::Text("UI/Manager/Management/Information/Level/Title"));
  SetLevels(manager.Level - 1, manager.Level);
  auto& level = DataContainer::Instance()->ManagerLevelDict.at(manager.Level);
  std::string line, terms = "UI/Manager/Management/Level/";
  // A new passive skill takes precedence over a higher efficiency, so at most one of them is
  // described. Both are tested after rounding, and a level with neither leaves the line empty.
  if (Percent(level.AddPassiveSkill) != 0)
    line = Localization::Text(terms + "AddPassiveSkill/Description");
  else if (int more = Percent(level.AddSkillEfficiency))
    line = Localization::Fill(Localization::Text(terms + "UpgradeFixedPassiveSkill/Description"),
                              {{"VALUE", std::to_string(more)}});
  Describe(line);
  IconSprite.Set(ObjectFactory::GetManagerSprite(manager.Index));
}

void LevelUpWindowContext::SetUserLevelData(int beforeLevel, int afterLevel, const std::vector<Item>& rewards) {
  Begin(LevelUpType::UserLevel, LevelText(afterLevel), Localization::Text("UI/Congratulation/Levelup/SubTitle"),
        Localization::Text("UI/ReceiveItem/Title/Default"));
  // Several levels may be gained at once, so both ends are passed in, unlike for a mastery, which
  // goes up by one.
  SetLevels(beforeLevel, afterLevel);
  // Level 12 gives a half-size "LV" with a black "12" in full size on the line below.
  ExtraText.Set(fmt::format("<size=50%>LV</size><color=#000000>\n{}", afterLevel));
  for (auto& item : rewards) Rewards.Add(Make<ItemCellContext>(item));
}

void LevelUpWindowContext::Confirm() {
  // Closed before the story resumes, so that windows the story opens are not the ones popped here.
  UINavigation::Pop();
  if (auto story = StoryManager::Instance(); story->IsStoryPaused()) story->ResumeStory(false, false);
}

void LevelUpWindowContext::OpenMastery(int masteryIndex, int beforeLevel) {
  WindowContextContainer::Instance()->Get<LevelUpWindowContext>()->SetMasteryData(masteryIndex, beforeLevel);
  UINavigation::Push(WindowName::LevelUp);
}
