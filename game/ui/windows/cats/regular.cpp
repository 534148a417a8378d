/*
 * Answers questions about one cat from the save at each call and caches nothing, so the answers
 * follow every change there.
 */
#include "game/ui/windows/cats/regular.h"

#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"

std::string Regular::Name() const { return Localization::Text(fmt::format("Cat/{}", CatIndex)); }
bool Regular::IsKnownByName() const { return !Saved::Stories()->GetWatchedCatStoryIndex(CatIndex).empty(); }
std::set<int> Regular::UnlockedStories() const { return Saved::Stories()->GetUnlockedCatStoryIndex(CatIndex); }
bool Regular::HasWatched(int storyIndex) const {
  return Saved::Stories()->GetWatchedCatStoryIndex(CatIndex).contains(storyIndex);
}

bool Regular::HasNews() const {
  // A post's index divided by 100 gives its cat: post 305 belongs to cat 3.
  auto isOwn = [this](int post) { return OfPost(post).CatIndex == CatIndex; };
  // Compares only the sizes, which relies on watched stories also being unlocked: 2 watched of 3
  // unlocked is news.
  return std::ranges::any_of(Saved::Stories()->UnwatchedCatBookFeeds, isOwn) ||
         Saved::Stories()->GetWatchedCatStoryIndex(CatIndex).size() < UnlockedStories().size();
}
