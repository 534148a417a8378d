#pragma once

#include "game/data/tables/story.h"

class StoryWindowContext;

// For writers: shows one line of a story at a time, complete and without its commands. The arrow keys step through the
// lines. Used in the scene debug_story.
class DebugStory : public Component {
 public:
  using Line = DataTable::Story;

  Ref<ContextHolder> StoryWindowContextHolder;
  Ref<ContextHolder> Inspector;  // gets the panel that edits the fields below

  // The wanted line.
  std::string Language;  // empty: the device's
  DataTable::StoryType StoryType{};
  int StoryParamIndex = 0;  // the cat of a cat story
  int StoryIndex = StoryId::Opening;

  void NavigateStory();      // shows the wanted line
  void OnLanguageChanged();  // shows the line again, in the wanted language
  static std::vector<std::string> GetAllLanguages() { return Localization::Languages(); }

  static const Line* GetStory(DataTable::StoryType type, int storyIndex, int storyParamIndex);
  static std::vector<const Line*> GetStoryList(DataTable::StoryType type);  // sorted by key

  void Started() override;

 private:
  void OpenWindow();
  Task<> StepRoutine();
  int GetStoryListIndex(const Line* line) const;  // -1 if it is not in the list
  const Line* GetStoryFromListIndex(int listIndex) const;
  void SetStory(const Line* line);
  void ReadStoryText(const Line& line);

  std::shared_ptr<StoryWindowContext> _window;
  DataTable::StoryType _shownType{};  // StoryType may be edited in the meantime
  const Line* _currentStory = nullptr;
  int _storyListIndex = 0;
};
