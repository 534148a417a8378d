/*
 * Connects the recipe book to the rest of the game: its badge, its app on the phone, the places
 * where the guide points, a story event and an onboarding mission. The guide's clicks do not go
 * through the buttons. They first pop back to the window they need and then call the same methods
 * of its context that the player's press would reach.
 */
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/recipes/recipe_red_dots.h"
#include "game/ui/windows/recipes/recipe_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

// The entry points to the recipe book.

namespace {

using RecipeNotificationContext = RuleNotificationContext<RecipeAppRedDotSO>;

// The cells that the guide presses are counted within the selected tab, so the guide starts from a
// known one.
void SelectCoffee() { ContextOf<RecipeWindowContext>()->SelectCategory(DataTable::RecipeCategory::Coffee); }

// Place and Command are template arguments, so that each use is a plain function that can serve as
// a Click. If the tab holds too few recipes, nothing happens: PressCell<1, ...> needs at least two
// cells.
template <int Place, void (RecipeCellContext::*Command)()>
void PressCell() {
  UINavigation::PopUntil(WindowName::Recipe);
  if (auto& cells = ContextOf<RecipeWindowContext>()->RecipeCells; Place < cells.Count()) (*cells[Place].*Command)();
}

// Acts on the recipe that the page was last set to. The pop comes first because the upgrade popup
// is pushed on top of that page.
void PressUpgrade() {
  UINavigation::PopUntil(WindowName::RecipeInfo);
  ContextOf<RecipeInfoWindowContext>()->UpgradeRecipe();
}

}  // namespace

ANNOUNCE(Badge::Of<RecipeNotificationContext>(BadgeType::Recipe));
ANNOUNCE(PhoneApp{.Type = AppType::Recipe,
                  .Content = ContentType::Recipe,
                  .Window = WindowName::Recipe,
                  .Badge = BadgeType::Recipe,
                  .IsInstalledInStory = true});

ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneRecipe, AppType::Recipe, SelectCoffee));
// The #0 in the path and the 0 of PressCell have to name the same cell, or the guide would point
// at one recipe and press another. The same goes for #1 below.
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeGet,
                   .Path = "Recipe/Scroll View/Layout/#0/Space",
                   .Click = PressCell<0, &RecipeCellContext::UnlockRecipe>,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneDonut, .Path = "Recipe/Scroll View/Layout/#0/Space"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeMenu, .Path = "Recipe/TutorialBox"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeInfo,
                   .Path = "Recipe/Scroll View/Layout/#1",
                   .Click = PressCell<1, &RecipeCellContext::OpenRecipe>,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeUpgrade,
                   .Path = "RecipeInfo/Contents/Button",
                   .Click = PressUpgrade,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeUpgradeBonus, .Path = "RecipeInfo/UpgradeIncomeBonusGuideArea"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeUpgradeCondition, .Path = "RecipeUpgrade/Contents/Conditions"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneRecipeUpgradeButton, .Path = "RecipeUpgrade/Contents/Button"});

// Writes straight to the saved recipes, so the window for a new recipe, which a press on the cell
// opens, does not appear.
ANNOUNCE(StoryEvent{"UnlockEspressoRecipe", [] { Saved::Recipes()->UnlockRecipe(RecipeId::Espresso); }});
ANNOUNCE(MissionWay{.Type = OnboardingMission::UpgradeRecipe,
                    .Content = ContentType::RecipeUpgrade,
                    .Lead = HomeWindowContext::OpenRecipe});
