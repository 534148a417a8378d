/*
 * Spawns a story window around a view-model that it keeps, and shows one story line in it at a
 * time. The wanted line is held in the editable fields, the shown one in _shownType,
 * _storyListIndex and _currentStory, so edits have no effect until NavigateStory copies them over.
 * The arrow keys step through the sorted list of the shown type. Both ways end in SetStory, which
 * fills the view-model and then replaces its message with the plain translation.
 */
#include "game/devtools/debug_story.h"

#include "game/app/assets/reference_containers.h"
#include "game/data/data_container.h"
#include "game/devtools/overlay/options_panel_context.h"
#include "game/devtools/packaged_tables.h"
#include "game/progression/story/story_text.h"
#include "game/ui/ui_tags.h"
#include "game/ui/ui_window.h"
#include "game/ui/windows/story/story_window_context.h"

FIELDS(DebugStory, StoryWindowContextHolder, Inspector, StoryType, StoryParamIndex, StoryIndex, NavigateStory, Language,
       OnLanguageChanged)

namespace {

// Empty if there is none. The game would show the first language's text instead, which hides the gap.
std::string Translation(const std::string& term) {
  // The texts of a term are picked by the position of the current language in Languages(), so both
  // must have the same order.
  auto texts = Localization::Find(term);
  auto languages = Localization::Languages();
  return texts ? texts->at(std::ranges::find(languages, Localization::Language()) - languages.begin()) : "";
}

}  // namespace

void DebugStory::Started() {
  if (StoryWindowContextHolder)
    _window = std::dynamic_pointer_cast<StoryWindowContext>(StoryWindowContextHolder->Get());
  // A holder with another kind of view-model also ends here, since the cast then gives null.
  // SetStory checks _window too, so later calls from the panel show nothing.
  if (!_window) {
    Log::Error("[DebugStory] The holder has no view-model of the story window");
    return;
  }
  // The tables must be loaded before the first look-up of a line further down.
  PackagedTables::Load();
  GameReferenceContainer::Instance().InitializeAssetReferences();  // the portraits
  if (Language.empty()) Language = Localization::Language();
  Localization::SetLanguage(Language);
  OpenWindow();
  if (Inspector)
    Inspector->Set(OptionsPanelContext::Of(*this, {{"StoryType", OptionOffer::OfEnum<DataTable::StoryType>()},
                                                   {"Language", {.Choices = GetAllLanguages()}}}));
  // Must be set before the next line, because GetStoryListIndex searches the list of _shownType. A
  // wanted line that does not exist gives -1, which becomes 0, the first line.
  _shownType = StoryType;
  _storyListIndex = std::max(0, GetStoryListIndex(GetStory(StoryType, StoryIndex, StoryParamIndex)));
  StartRoutine("Step", StepRoutine());
}

void DebugStory::OpenWindow() {
  AddUITags();
  auto& window = Assets::Get<Template>("story").Spawn(&StoryWindowContextHolder->Object());
  window.Get<ContextHolder>()->Set(_window);
  window.Get<UIWindow>()->ShowImmediate();
}

// ---- which line

const DebugStory::Line* DebugStory::GetStory(DataTable::StoryType type, int storyIndex, int storyParamIndex) {
  auto data = DataContainer::Instance();
  if (type == DataTable::StoryType::MainStory) return data->MainStoryDict.Find(storyIndex);
  // Searches by cat and index together, as lines of different cats may share a StoryIndex.
  for (auto& [key, line] : data->CatStoryDict)
    if (line.CatIndex == storyParamIndex && line.StoryIndex == storyIndex) return &line;
  return nullptr;
}

std::vector<const DebugStory::Line*> DebugStory::GetStoryList(DataTable::StoryType type) {
  std::vector<const Line*> lines;
  if (type == DataTable::StoryType::MainStory)
    for (auto& [key, line] : DataContainer::Instance()->MainStoryDict) lines.push_back(&line);
  else
    for (auto& [key, line] : DataContainer::Instance()->CatStoryDict) lines.push_back(&line);
  std::ranges::sort(lines, {}, [=](auto line) { return KeyOfLine(type, *line); });
  return lines;
}

// Compares addresses, not contents, so the line must come from the same dictionaries as the list.
int DebugStory::GetStoryListIndex(const Line* line) const {
  auto lines = GetStoryList(_shownType);
  auto place = std::ranges::find(lines, line);
  return place == lines.end() ? -1 : static_cast<int>(place - lines.begin());
}

const DebugStory::Line* DebugStory::GetStoryFromListIndex(int listIndex) const {
  return GetStoryList(_shownType).at(listIndex);
}

Task<> DebugStory::StepRoutine() {
  while (!GetStoryList(_shownType).empty()) {
    // The list is read anew in each round, because NavigateStory may change type and index during
    // the wait. Stepping stops at the ends: with 3 lines, Right at index 2 gives 3, which is
    // clamped back to 2.
    _storyListIndex = std::clamp(_storyListIndex, 0, static_cast<int>(GetStoryList(_shownType).size()) - 1);
    SetStory(GetStoryFromListIndex(_storyListIndex));
    co_await Until([] { return Input::WentDown("Right") || Input::WentDown("Left"); });
    // If both keys go down together, Right wins.
    _storyListIndex += Input::WentDown("Right") ? 1 : -1;
  }
}

void DebugStory::NavigateStory() {
  auto line = GetStory(StoryType, StoryIndex, StoryParamIndex);
  if (line) {
    // The type comes first, because the index and the text's term both depend on it. If no line is
    // found, the shown one stays and the arrows go on from there.
    _shownType = StoryType;
    _storyListIndex = GetStoryListIndex(line);
    SetStory(line);
  } else if (StoryType == DataTable::StoryType::CatStory) {
    Log::Error("CatStory {}, Index {} is not found.", StoryParamIndex, StoryIndex);
  } else {
    Log::Error("MainStory Index {} is not found.", StoryIndex);
  }
}

void DebugStory::OnLanguageChanged() {
  Localization::SetLanguage(Language);
  SetStory(_currentStory);
}

// ---- showing it

void DebugStory::SetStory(const Line* line) {
  constexpr int wholeText = 9999;
  if (!_window || !line) return;
  _currentStory = line;
  _window->SetStory(_shownType, *line, true);
  // Follows the view-model's own SetStory, so that the full length and the plain text are what
  // remains.
  _window->MessageMaxVisibleCharacters.Set(wholeText);
  ReadStoryText(*line);
}

void DebugStory::ReadStoryText(const Line& line) {
  auto term = fmt::format("{}/{}", EnumName(_shownType), KeyOfLine(_shownType, line));
  _window->Message.Set(WithoutStoryCommands(Translation(term)));
}
