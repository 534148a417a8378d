#pragma once

#include "game/data/tables/story.h"

class StoryWindowContext;

// For writers: shows one line of a story at a time, whole and without its commands, and steps on with the arrow keys.
// It stands in the scene debug_story.
class DebugStory : public Component {
 public:
  using Line = DataTable::Story;

  Ref<ContextHolder> StoryWindowContextHolder;
  Ref<ContextHolder> Inspector;  // gets the panel that edits what follows

  // The wanted line.
  std::string Language;  // none: the device's
  DataTable::StoryType StoryType{};
  int StoryParamIndex = 0;  // the cat of a cat story
  int StoryIndex = StoryId::Opening;

  void NavigateStory();      // shows the wanted line
  void OnLanguageChanged();  // shows the line again, in the wanted language
  static std::vector<std::string> GetAllLanguages() { return Localization::Languages(); }

  static const Line* GetStory(DataTable::StoryType type, int storyIndex, int storyParamIndex);
  static std::vector<const Line*> GetStoryList(DataTable::StoryType type);  // by key

  void Started() override;

 private:
  void OpenWindow();
  Task<> StepRoutine();
  int GetStoryListIndex(const Line* line) const;  // -1: it is not there
  const Line* GetStoryFromListIndex(int listIndex) const;
  void SetStory(const Line* line);
  void ReadStoryText(const Line& line);

  std::shared_ptr<StoryWindowContext> _window;
  DataTable::StoryType _shownType{};  // the wanted one may be edited meanwhile
  const Line* _currentStory = nullptr;
  int _storyListIndex = 0;
};
