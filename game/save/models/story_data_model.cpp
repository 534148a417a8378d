/*
 * Records which main and cat stories are unlocked or watched, and which cat book feeds were added,
 * liked or not yet seen. Main stories are grouped by cafe and cat stories by cat; unwatched
 * stories are not stored but worked out as unlocked less watched. Adding goes through sets, so a
 * repeated story or feed changes nothing and raises no event.
 */
#include "game/save/models/story_data_model.h"

#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"

namespace {
using Stories = StoryDataModel::Stories;

int CurrentCafe() { return Saved::Cafes()->CurrentCafeIndex; }

int CafeOf(int storyIndex) {
  auto info = DataContainer::Instance()->GetStoryInfo(DataTable::StoryType::MainStory, 0, storyIndex);
  // Without a cafe the story could not be filed, so an unknown index throws before any set is
  // touched.
  if (!info) throw std::runtime_error(fmt::format("main story {} is unknown", storyIndex));
  return info->CafeId;
}

Stories Union(const OrderedMap<int, Stories>& dict) {
  Stories all;
  for (auto& [key, stories] : dict) all.insert(stories.begin(), stories.end());
  return all;
}

// The first set is taken by value, so the saved one stays whole: {1, 2, 3} less {2} gives {1, 3}.
Stories Less(Stories stories, const Stories& others) {
  std::erase_if(stories, [&](int story) { return others.contains(story); });
  return stories;
}

}  // namespace

void StoryDataModel::Store(SaveFields& save) {
  save("u_m_str_idxs", UnlockedMainStoryIndexDict, "w_m_str_idxs", WatchedMainStoryIndexDict);
  save("wi_m_str_idx", WatchingMainStoryIndex);
  save("u_c_str_idxs", UnlockedCatStoryIndexDict, "w_c_str_idxs", WatchedCatStoryIndexDict);
  save("cb_fds", CatBookFeeds, "cb_lks", CatBookLikes, "uw_cb_fds", UnwatchedCatBookFeeds);
}

// Indexing creates an empty set for a cafe without entries, which is why this is not const. The
// reference shows later changes; callers that need a fixed list must copy it.
const Stories& StoryDataModel::GetUnlockedMainStoryIndex() { return UnlockedMainStoryIndexDict[CurrentCafe()]; }
const Stories& StoryDataModel::GetWatchedMainStoryIndex() { return WatchedMainStoryIndexDict[CurrentCafe()]; }
Stories StoryDataModel::GetUnwatchedMainStoryIndex() {
  return Less(GetUnlockedMainStoryIndex(), GetWatchedMainStoryIndex());
}
Stories StoryDataModel::GetUnlockedMainStoryIndexAllCafe() const { return Union(UnlockedMainStoryIndexDict); }
Stories StoryDataModel::GetWatchedMainStoryIndexAllCafe() const { return Union(WatchedMainStoryIndexDict); }
Stories StoryDataModel::GetUnwatchedMainStoryIndexAllCafe() const {
  return Less(GetUnlockedMainStoryIndexAllCafe(), GetWatchedMainStoryIndexAllCafe());
}
bool StoryDataModel::HasWatchedMainStory(int storyIndex) const {
  // The cafe is not needed here, so an index that the tables do not know gives false instead of
  // throwing.
  return std::ranges::any_of(WatchedMainStoryIndexDict, [=](auto& entry) { return entry.second.contains(storyIndex); });
}
const Stories& StoryDataModel::GetUnlockedCatStoryIndex(int catIndex) { return UnlockedCatStoryIndexDict[catIndex]; }
const Stories& StoryDataModel::GetWatchedCatStoryIndex(int catIndex) { return WatchedCatStoryIndexDict[catIndex]; }

void StoryDataModel::SetWatchingMainStoryIndex(int storyIndex) {
  WatchingMainStoryIndex = storyIndex;
  Changed();
}

void StoryDataModel::AddUnlockedMainStoryIndex(int storyIndex) {
  // Index 0 is turned away before CafeOf looks it up.
  if (storyIndex == 0 || !UnlockedMainStoryIndexDict[CafeOf(storyIndex)].insert(storyIndex).second) return;
  Changed(false, ChangeEventType::UnlockedStory);
}

void StoryDataModel::AddWatchedMainStoryIndex(int storyIndex) {
  if (!WatchedMainStoryIndexDict[CafeOf(storyIndex)].insert(storyIndex).second) return;
  // Watching a story also shrinks the unlocked but unwatched ones, so listeners to either event
  // are told.
  Changed(false, ChangeEventType::UnlockedStory);
  Changed(false, ChangeEventType::WatchedStory);
}

void StoryDataModel::RemoveWatchedMainStoryIndex(int cafeIndex, int storyIndex) {
  // Find adds no empty set for an unknown cafe, and a change is reported only if the story was
  // there.
  if (auto stories = WatchedMainStoryIndexDict.Find(cafeIndex); stories && stories->erase(storyIndex)) Changed();
}

void StoryDataModel::AddUnlockedCatStoryIndex(int catIndex, int storyIndex) {
  if (!UnlockedCatStoryIndexDict[catIndex].insert(storyIndex).second) return;
  Changed(false, ChangeEventType::UnlockedStory);
  // Raised after the story is in the set, so a listener that asks for the cat's stories already
  // finds it.
  OnCatStoryUnlocked->Raise(catIndex, storyIndex);
}

void StoryDataModel::AddWatchedCatStoryIndex(int catIndex, int storyIndex) {
  if (WatchedCatStoryIndexDict[catIndex].insert(storyIndex).second) Changed(false, ChangeEventType::WatchedStory);
}

void StoryDataModel::AddCatBookFeed(int catBookIndex) {
  // A feed that is already known stops here, so it is not marked as unwatched again after the
  // player has seen it.
  if (!CatBookFeeds.insert(catBookIndex).second) return;
  AddUnwatchedCatBookFeed(catBookIndex);
  Changed(false, ChangeEventType::CatBookFeed);
  OnCatBookFeedAdded->Raise(catBookIndex);
}

void StoryDataModel::AddUnwatchedCatBookFeed(int catBookIndex) {
  if (UnwatchedCatBookFeeds.insert(catBookIndex).second) Changed();
}

void StoryDataModel::RemoveUnwatchedCatBookFeed(int catBookIndex) {
  if (UnwatchedCatBookFeeds.erase(catBookIndex)) Changed();
}

void StoryDataModel::ToggleCatBookLike(int catBookIndex) {
  // Erase returns 0 if there was no like, and only then is one added.
  if (!CatBookLikes.erase(catBookIndex)) CatBookLikes.insert(catBookIndex);
  Changed();
}
