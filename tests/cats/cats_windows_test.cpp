#include "game/cafe/showcase/pickup_case.h"
#include "game/data/tables/recipe.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "tests/ui/window_ways.h"

namespace {

constexpr int Drizzle = 20000, Umbrella = 2000002, FirstStory = 100;

// With a little save there is one post and no order.
void MeetRegulars(TestGame&, SaveSize size) {
  if (size == SaveSize::Little) return;
  Saved::Stories()->AddWatchedCatStoryIndex(Drizzle, FirstStory);
  if (size == SaveSize::Huge) Saved::Stories()->AddWatchedCatStoryIndex(CatId::Pumpkin, FirstStory);
  StoryManager::Instance()->UnlockStoryAndFeed(StoryConditionType::ReachFame, size == SaveSize::Huge ? 9000 : 3000, 0);
  QuestManager::Instance()->AchieveSpecialOrderQuest(RecipeId::Latte);
}

const WindowWays AllWays({
    .Feature = "cats",
    .Fame = 2200,
    .Prepare = MeetRegulars,
    .Windows =
        {
            {WindowName::CatBook, Ways::InPhone(WindowName::CatBook)},
            {WindowName::CatBookProfile,
             [](TestGame&) { CatBookWindowContext::OpenPost(Drizzle, Umbrella); },
             {"Story/Watch", "Story/Again"}},
            {WindowName::SpecialOrder, [](TestGame&) { PickupCase::Get()->Focus(true); }},
        },
});

const UnboundMembers Unbound({
    {"SpecialOrderWindowContext", "CoinReward", "never set: an order is paid in the cat book"},
});

}  // namespace
