/*
 * Turns the names written in story lines into calls to the features that announced them, and makes
 * the line wait until they are done. RunScript first handles content that a main story line
 * unlocks, then the line's own event. RunEvent looks the name up and runs what it finds in a fixed
 * order: begin, finish, then the list moves. A pause is split over two of these steps, one setting
 * the manager's flag and the other waiting until it is cleared.
 */
#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/story/story_window_context.h"

// Events at the lines of a story. Features announce their own events; here are those of the story itself.

namespace {

void HideStory() { ContextOf<StoryWindowContext>()->SetInvisible(); }

// The guide of the line before may still be open.
void CloseStoryWindow() {
  // Either window may lie on top of the other, so both are tested again after each pop, and the
  // loop stops at the first other window.
  while (UINavigation::IsCurrent(WindowName::Story) || UINavigation::IsCurrent(WindowName::TutorialGuide))
    UINavigation::Pop();
}

void KillStory() {
  CloseStoryWindow();  // before the next story may open it again
  // The first argument keeps the remaining windows open; the second leaves the camera where it is
  // while the focus mode window is open.
  StoryManager::Instance()->KillStory(true, UINavigation::ContainsWindow(WindowName::FocusMode));
  if (!UINavigation::Current()) UINavigation::OpenHome();  // the story had closed them all
}

void PauseStory() {
  CloseStoryWindow();
  if (!UINavigation::Current()) UINavigation::OpenHome();  // the player has something to do now
  HideStory();
  StoryManager::Instance()->PauseStory();
}
Task<> UntilResumed() {
  co_await Until([] { return !StoryManager::Instance()->IsStoryPaused(); });
  UINavigation::Push(WindowName::Story);
}

// Taken by value, so the coroutine keeps its own copy while it waits. The scrolls are not awaited
// one by one but start together: two lists take 0.5 + 0.5 seconds, just as one does.
Task<> MoveLists(std::vector<StoryEvent::ListMove> moves) {
  constexpr double pause = 0.5, moving = 0.5;
  HideStory();
  co_await Seconds(pause);
  for (auto& move : moves) {
    GuideSpot list{.Path = move.List};
    if (!UINavigation::ContainsWindow(*list.Window())) continue;
    auto element = list.FindElement();
    if (auto scroll = element ? element->GetBelow<Scroll>() : nullptr) scroll->ScrollTo({0, move.Offset}, moving);
  }
  co_await Seconds(pause);
}

}  // namespace

ANNOUNCE(StoryEvent{"KillStory", KillStory});
ANNOUNCE(StoryEvent{"PauseStory", PauseStory, UntilResumed});

const StoryEvent* StoryEvent::Find(const std::string& name) {
  auto& events = Announced<StoryEvent>();
  // An event with BeginAt matches by prefix, so "TerrainStage_3" finds "TerrainStage_"; others
  // need the exact name. The first match wins.
  auto event = std::ranges::find_if(
      events, [&](auto& event) { return event.BeginAt ? name.starts_with(event.Name) : name == event.Name; });
  return event == events.end() ? nullptr : &*event;
}

Task<> StoryManager::RunScript(StoryType type, const DataTable::Story& line) {
  if (type == StoryType::MainStory) {
    for (auto& [content, row] : DataContainer::Instance()->ContentUnlockDict) {
      if (row.UnlockCafeId != SceneControl::CurrentCafeIndex() || row.UnlockMainStoryIndex != line.StoryIndex) continue;
      co_await PhoneApp::InstallInStory(content);
      co_await RunEvent("Unlock/" + EnumName(content));
      // Comes last, so a story stopped during the installation or the event has not unlocked the
      // content yet.
      GameLogic::Content().Unlock(content);
    }
  }
  co_await RunEvent(line.Event);
  auto event = StoryEvent::Find(line.Event);
  if (type == StoryType::MainStory && event && event->IsGift)
    Saved::Stories()->SetWatchingMainStoryIndex(line.StoryIndex + 1);
}

// An interrupted story resumes here.
Task<> StoryManager::RunCheckpointEvent(std::string name) { co_await RunEvent("Checkpoint/" + name); }

// Unknown names are ignored, so the story goes on.
Task<> StoryManager::RunEvent(std::string name) {
  auto event = StoryEvent::Find(name);
  if (!event) co_return;
  if (event->Begin) event->Begin();
  // What follows the prefix must start with a number, as std::stoi throws otherwise:
  // "TerrainStage_3" leaves "3" and passes 3.
  if (event->BeginAt) event->BeginAt(std::stoi(name.substr(event->Name.size())));
  if (event->Finish) co_await event->Finish();
  if (!event->ListMoves.empty()) co_await MoveLists(event->ListMoves);
}
