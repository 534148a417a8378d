/*
 * A singleton through which other code asks about stories and starts them. The queries in this
 * class answer false or zero, and its commands have empty bodies.
 */
#pragma once

#include "game/data/tables/story.h"
#include "game/foundation/singleton.h"

using DataTable::StoryConditionType;
using DataTable::StoryType;

// Plays the stories of the owner and the cats, and unlocks them.
class StoryManager : public Singleton<StoryManager> {
 public:
  // Raised with true before the first line plays, and with false at the end, when the flags for
  // playing, skipping and pausing are already cleared.
  Event<bool> OnStoryPlaying;
  bool IsPlayingStory() { return false; }
  bool IsStoryPaused() { return false; }
  int StoryIndex() { return 0; }
  bool IsFirstTutorial() { return false; }
  bool HasWatchedStory(StoryType type, int typeParam, int storyIndex) { return false; }

  void UnlockStoryAndFeed(StoryConditionType type, int parameter0, int parameter1) {}
  void UnlockStoryWhenLocked(StoryType type, int typeParam, int storyIndex) {}
  void StartForceStoryTrigger() {}
  bool PlayUnwatchedNextForceStory() { return false; }
  void PlayUnwatchedConditionStory(StoryConditionType type, int parameter0, int parameter1, bool isUIPopAll) {}
  void PlayOnceIfUnwatchedStory(StoryType type, int typeParam, int storyIndex, bool isUIPopAll) {}
  void PlayStory(StoryType type, int typeParam, int storyIndex, bool isUIPopAll) {}
  void ResumeStory(bool isPopAll, bool isResetCurrentCamera) {}
};
