#pragma once

#include "game/data/tables/story.h"
#include "game/foundation/singleton.h"

using DataTable::StoryConditionType;
using DataTable::StoryInfo;
using DataTable::StoryType;

// Unlocks the stories of the owner and the cats as the player progresses, and plays them line by line.
// story_manager.cpp           which story, and when
// story_manager_sequence.cpp  its lines: who is there, and what the player looks at
// story_manager_text.cpp      their texts, letter by letter
// story_events.cpp            what else happens in them
class StoryManager : public Singleton<StoryManager> {
 public:
  Event<bool> OnStoryPlaying;
  bool IsPlayingStory() const { return _isPlaying; }
  bool IsPlaying(int mainStory) const;
  bool IsStoryPaused() const { return _isPaused; }  // the player has something to do before the next line
  const StoryInfo* PlayingStory() const { return _isPlaying ? _story : nullptr; }
  int StoryIndex() const { return _lineKey; }
  bool KeepsGuestsAway() const;
  bool IsFirstTutorial() const;  // no story of this cafe was seen yet
  bool IsFirstVisit() const;     // and no quest was done: the cafe's chapter begins
  void ShowChapterTitle();
  bool HasStory(StoryType type, int typeParam, int storyIndex) const;  // with lines
  bool HasWatchedStory(StoryType type, int typeParam, int storyIndex) const;
  bool IsClickGuideClickable = false;  // the current line is complete
  bool IsDebugging = false;            // the window names each line

  // Main stories that are unlocked but not seen yet, and the conditions that unlocked them.
  std::vector<const StoryInfo*> GetUnwatchedMainStoryInfo() const;
  std::vector<const DataTable::StoryUnlockCondition*> GetUnwatchedMainStoryFromUnlockCondition() const;

  // ---- unlocking
  void UnlockStoryAndFeed(StoryConditionType type);              // when such a condition may now be met in this cafe
  void UnlockStoriesOfTower(int towerIndex, int towerSubIndex);  // when the player looks at it
  void UnlockStoryWhenLocked(StoryType type, int typeParam, int storyIndex);

  // ---- playing. The index may name a line in the middle: the story starts there
  void PlayStory(StoryType type, int typeParam, int storyIndex, bool isUIPopAll);
  void PlayOnceIfUnwatchedStory(StoryType type, int typeParam, int storyIndex, bool isUIPopAll);
  void PlayHint(int storyIndex);  // explains a feature when the player first meets it, over its windows
  void PlayUnwatchedConditionStory(StoryConditionType type, int parameter0, int parameter1, bool isUIPopAll);
  bool PlayUnwatchedNextForceStory();
  void StartForceStoryTrigger();  // plays what is due when the player is idle at home
  Task<> QuietMomentAtHome();     // comes when no such story is due: no reward then flies across its first line
  void PauseStory();
  void ResumeStory(bool isPopAll, bool isResetCurrentCamera);
  void SkipStory();                                                // up to the next line that needs the player
  void KillStory(bool isSkipUIRestore, bool isSkipCameraRestore);  // at once; it counts as seen

 protected:
  void OnAwake() override;

 private:
  void UnlockStoryWhenLocked(const DataTable::StoryUnlockCondition& condition);
  bool UnlockFeed(const DataTable::StoryUnlockCondition& condition);
  void CheckUnlockStoryAllCafe();
  void AddWatchedStory(const StoryInfo& story);
  bool IsIdleAtHome() const;
  Task<> ForceStoryTrigger();
  bool IsOverdue(const StoryInfo& story) const;
  bool IsOutOfReach(const StoryInfo& story) const;

  const DataTable::Story* FindLine(StoryType type, int key) const;
  Task<> PlayLines(const StoryInfo* story, int key, bool isPopAll);
  Task<> PlayLine(StoryType type, int key, const DataTable::Story& line);
  Task<> PlaySilentLine(StoryType type, int key, const DataTable::Story& line);
  Task<> PlaySpokenLine(StoryType type, int key, const DataTable::Story& line);
  Task<> SetScene(const DataTable::Story& line);
  Task<> WaitForCats();
  Task<> WaitForTap(const DataTable::MainStory* line);
  static void LeaveCats(const DataTable::Story& line);
  void End(bool isSkipUIRestore = false, bool isSkipCameraRestore = false);

  static Task<> RunCheckpointEvent(std::string name);
  static Task<> RunScript(StoryType type, const DataTable::Story& line);
  static Task<> RunEvent(std::string name);
  Task<> ReadText(StoryType type, int key, const DataTable::Story& line);

  bool _isPlaying = false, _isPaused = false, _isSkipping = false;
  const StoryInfo* _story = nullptr;  // the one that plays, or played last
  int _lineKey = 0;
  std::optional<std::set<int>> _overdue;  // main stories that were due when the game started
  bool _hasToldOverdue = false;
  std::optional<Answer<bool>> _travel;  // to the cafe of a story
  std::set<int> _unreachedCafes;        // the player declined to download them, or it failed
  CameraAnchorType _camera = CameraAnchorType::None;
};
