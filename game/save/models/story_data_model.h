#pragma once

#include "game/save/save_data_model.h"

// Which stories the player may see and has seen, by cafe or cat, and the cats' entries in the cat book.
class StoryDataModel : public SaveDataModel {
 public:
  using Stories = std::set<int>;

  // News in the cat book.
  static inline const Static<Event<int, int>> OnCatStoryUnlocked;  // with the cat and the story
  static inline const Static<Event<int>> OnCatBookFeedAdded;       // with the post

  OrderedMap<int, Stories> UnlockedMainStoryIndexDict, WatchedMainStoryIndexDict;  // by cafe
  int WatchingMainStoryIndex = 0;                                                // from its last checkpoint on; 0: none
  OrderedMap<int, Stories> UnlockedCatStoryIndexDict, WatchedCatStoryIndexDict;  // by cat
  Stories CatBookFeeds, CatBookLikes, UnwatchedCatBookFeeds;                     // an index / 100 is the cat

  SaveDataName TableName() const override { return SaveDataName::StoryData; }
  void Store(SaveFields& save) override;

  // Of the current cafe
  const Stories& GetUnlockedMainStoryIndex();
  const Stories& GetWatchedMainStoryIndex();
  Stories GetUnwatchedMainStoryIndex();
  Stories GetUnlockedMainStoryIndexAllCafe() const;
  Stories GetWatchedMainStoryIndexAllCafe() const;
  Stories GetUnwatchedMainStoryIndexAllCafe() const;
  bool HasWatchedMainStory(int storyIndex) const;  // in any cafe
  const Stories& GetUnlockedCatStoryIndex(int catIndex);
  const Stories& GetWatchedCatStoryIndex(int catIndex);

  void SetWatchingMainStoryIndex(int storyIndex);
  void AddUnlockedMainStoryIndex(int storyIndex);
  void AddWatchedMainStoryIndex(int storyIndex);
  void RemoveWatchedMainStoryIndex(int cafeIndex, int storyIndex);  // for migration

  void AddUnlockedCatStoryIndex(int catIndex, int storyIndex);
  void AddCatBookFeed(int catBookIndex);
  void AddWatchedCatStoryIndex(int catIndex, int storyIndex);
  void AddUnwatchedCatBookFeed(int catBookIndex);
  void RemoveUnwatchedCatBookFeed(int catBookIndex);
  void ToggleCatBookLike(int catBookIndex);
};
