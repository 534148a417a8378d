/*
 * Describes to the window tests how the cats feature is reached: the game state to prepare and a
 * way into the cat book, a cat's post and the special order window. MeetRegulars fills the save by
 * size, and for the largest size it calls HearEverything, which walks the whole CatBookDict. The
 * two static objects at the end hand these descriptions over when they are constructed.
 */
#include "game/cafe/showcase/pickup_case.h"
#include "game/data/data_container.h"
#include "game/data/tables/recipe.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

constexpr int Drizzle = 20000, Umbrella = 2000002, FirstStory = 100;

// Adds all posts, orders and stories of all cats. Only Pumpkin's last story is still unseen.
void HearEverything() {
  auto stories = Saved::Stories();
  for (auto& [index, post] : DataContainer::Instance()->CatBookDict) {
    stories->AddCatBookFeed(index);
    if (post.QuestIndex) QuestManager::Instance()->AddSpecialOrderQuest(1, post.QuestIndex);
    if (post.CatIndex != CatId::Pumpkin) stories->RemoveUnwatchedCatBookFeed(index);
    // An index of 0 means that the post has no story, so nothing is unlocked for it.
    if (!post.StoryIndex) continue;
    stories->AddUnlockedCatStoryIndex(post.CatIndex, post.StoryIndex);
    // The last post is the one with no post at the next index, so this relies on Pumpkin's posts
    // standing at the end of the dictionary without gaps.
    bool isLast = post.CatIndex == CatId::Pumpkin && !DataContainer::Instance()->CatBookDict.contains(index + 1);
    if (!isLast) stories->AddWatchedCatStoryIndex(post.CatIndex, post.StoryIndex);
  }
}

// With SaveSize::Little, there is one post and no order.
void MeetRegulars(TestGame&, SaveSize size) {
  if (size == SaveSize::Little) return;
  Saved::Stories()->AddWatchedCatStoryIndex(Drizzle, FirstStory);
  // Huge comes on top of what follows, so it also gets the fame and the finished latte order.
  if (size == SaveSize::Huge) HearEverything();
  Saved::CurrentCafe()->AddFame(800);
  QuestManager::Instance()->AchieveSpecialOrderQuest(RecipeId::Latte);
}

const WindowWays AllWays({
    .Feature = "cats",
    .Fame = FameFor(ContentType::CatBook),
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
