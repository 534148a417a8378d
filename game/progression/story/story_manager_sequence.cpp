/*
 * Plays a story's lines in order, from the first or from a checkpoint, and tidies up afterwards.
 * For a spoken line the camera, the actors and the cats take their places first, then the line's
 * script runs, the text is read and the player taps; a silent line shows its things and waits.
 * While the player skips, lines keep their lasting effects but lose text and waiting. The routine
 * can be stopped between any two steps, so End undoes the staging without knowing how far the
 * story came.
 */
#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/scenes/scene_util.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/cats/special_cat.h"
#include "game/data/data_container.h"
#include "game/progression/story/story_actors.h"
#include "game/progression/story/story_manager.h"
#include "game/progression/story/story_stage.h"
#include "game/progression/story/story_text.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/story_window_context.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"

using DataTable::StorySpeakerType;

namespace {
std::shared_ptr<StoryWindowContext> Window() { return ContextOf<StoryWindowContext>(); }
std::shared_ptr<TutorialGuideWindowContext> Guide() { return ContextOf<TutorialGuideWindowContext>(); }

// Null for a cat's story.
const DataTable::MainStory* AsMainStory(StoryType type, const DataTable::Story& line) {
  // The cast holds because FindLine takes the lines of main stories from MainStoryDict.
  return type == StoryType::MainStory ? static_cast<const DataTable::MainStory*>(&line) : nullptr;
}

// The cats that have come in by that line and have not left. Skipped lines count, too.
std::array<int, 2> CatsOnSeats(const StoryInfo& story, const std::function<const DataTable::Story*(int)>& findLine,
                               const DataTable::Story& last) {
  std::array<int, 2> cats{};
  for (int key = story.LocalKey; auto line = findLine(key); key++) {
    if (line->EnteredCatIndex_0) cats[0] = line->EnteredCatIndex_0;
    if (line->EnteredCatIndex_1) cats[1] = line->EnteredCatIndex_1;
    if (line == &last) break;
    if (line->IsCatLeave_0) cats[0] = 0;
    if (line->IsCatLeave_1) cats[1] = 0;
  }
  return cats;
}
}  // namespace

const DataTable::Story* StoryManager::FindLine(StoryType type, int key) const {
  auto data = DataContainer::Instance();
  if (type == StoryType::MainStory) return data->MainStoryDict.Find(key);
  return data->CatStoryDict.Find(key);
}

Task<> StoryManager::PlayLines(const StoryInfo* story, int key, bool isPopAll) {
  auto type = story->StoryType;
  OnStoryPlaying.Raise(true);
  CameraManager::Instance()->DisablePanZoomCamera();
  if (isPopAll) UINavigation::PopAll();
  UINavigation::Push(WindowName::Story);
  if (CafeSceneManager::HasInstance()) CafeSceneManager::Instance()->LeaveVisitorCat();
  _camera = CameraAnchorType::None;
  Window()->SetInvisible();
  StoryStage::Begin(*story);
  // Things from the earlier lines are shown again so that the stage looks as if the story had run
  // up to here. Cats need no such step, since SetScene works out who is seated.
  if (bool isResumed = PlaceOfLine(key) > 0; isResumed && type == StoryType::MainStory) {
    for (int earlier = story->LocalKey; earlier < key; earlier++)
      if (auto line = FindLine(type, earlier)) StoryStage::Show(line->Things);
    co_await RunCheckpointEvent(DataContainer::Instance()->MainStoryDict.at(key).CheckpointEvent);
  }
  // The first missing key ends the story, so its lines must be numbered without gaps.
  for (; auto line = FindLine(type, key); key++) {
    while (_isPaused) co_await NextFrame();
    try {
      co_await PlayLine(type, key, *line);
    } catch (const std::exception& error) {  // the story goes on without this line
      CrashLog::LogCrashReportException(error);
    }
  }
  End();
  AddWatchedStory(*story);
}

void StoryManager::End(bool isSkipUIRestore, bool isSkipCameraRestore) {
  // Cleared first, so whatever reacts to the windows and the event below finds no story playing.
  _isPlaying = _isSkipping = _isPaused = false;
  StoryActors::Leave();
  StoryStage::End();
  if (CafeSceneManager::HasInstance())
    for (int seat : {0, 1}) CafeSceneManager::Instance()->LeaveSpecialCat(seat);
  if (!isSkipUIRestore) {
    UINavigation::PopAll();
    UINavigation::OpenHome();
  }
  bool isBelowMap = SceneUtil::IsSceneLoaded(SceneName::WorldMap);  // where touches must not move the floor
  if (!isSkipCameraRestore)
    CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1, {.EnablesPanZoomAfter = !isBelowMap});
  OnStoryPlaying.Raise(false);
}

Task<> StoryManager::PlayLine(StoryType type, int key, const DataTable::Story& line) {
  IsClickGuideClickable = false;
  _lineKey = key;
  auto main = AsMainStory(type, line);
  // Saved before the line plays, so an interruption during it resumes at this same line.
  if (main && main->IsCheckpoint) Saved::Stories()->SetWatchingMainStoryIndex(key);
  if (main) EventAnalyticsManager::TrackEvent("story_start", {{"story_id", key}});
  CloudServicesManager::LogDesignEvent(fmt::format("Story:Cafe{}:{}:Start", SceneControl::CurrentCafeIndex(), key));
  bool isSkippable = line.SpeakerType > StorySpeakerType::System && line.Event.empty() && !(main && main->HasGuide());
  Window()->IsSkipEnable.Set(isSkippable);
  // An event, a guide or a line without an ordinary speaker ends the skipping, and the player has
  // to skip again after it.
  if (!isSkippable) _isSkipping = false;
  if (_isSkipping) {
    StoryStage::Show(line.Things);
    LeaveCats(line);
    // A skipped line may still unlock content, so its script runs. Cats that enter on skipped
    // lines appear at the next spoken line that is shown.
    co_await RunScript(type, line);
    co_return;
  }

  Window()->SetLetterBoxShown(type, line);
  if (line.SpeakerType == StorySpeakerType::None)
    co_await PlaySilentLine(type, key, line);
  else
    co_await PlaySpokenLine(type, key, line);
}

// Nobody speaks: there is only something to see or hear.
Task<> StoryManager::PlaySilentLine(StoryType type, int key, const DataTable::Story& line) {
  Window()->SetInvisible();
  StoryStage::Show(line.Things);
  // Text that consists of commands alone is run for its effects; if words remain, the text is not
  // read.
  if (WithoutStoryCommands(StoryText(type, key)).empty()) co_await ReadText(type, key, line);  // only sounds
  if (line.Delay > 0) co_await Seconds(line.Delay);
  co_await RunScript(type, line);
}

Task<> StoryManager::PlaySpokenLine(StoryType type, int key, const DataTable::Story& line) {
  if (line.Delay > 0) {
    Window()->SetInvisible();
    co_await Seconds(line.Delay);
  }
  if (!SceneControl::IsCafeSceneUnloaded()) co_await SetScene(line);
  // PlayLine has set this for the current line. Other lines wait for the camera, so that their
  // event or guide meets a view at rest.
  bool isSkippable = Window()->IsSkipEnable.Get();  // then the text begins while the camera moves
  while (!isSkippable && CameraManager::Instance()->IsCameraMoving()) co_await NextFrame();
  StoryStage::Show(line.Things);
  // Runs before the text, so an event that pauses the story holds the words back until the player
  // has done the task.
  co_await RunScript(type, line);
  auto main = AsMainStory(type, line);
  if (main) Guide()->SetTutorialGuide(*main);
  Window()->SetStory(type, line, IsDebugging);
  co_await ReadText(type, key, line);
  // The player may have begun to skip while the text was read; then no tap is awaited.
  if (!_isSkipping) co_await WaitForTap(main);
  LeaveCats(line);
}

Task<> StoryManager::WaitForTap(const DataTable::MainStory* line) {
  IsClickGuideClickable = true;
  // With a guide, only a click on its button counts, not a touch elsewhere.
  if (line && Guide()->IsClickGuideVisible.Get()) {
    co_await Until([] { return Guide()->IsClickGuideButtonClicked; });
    co_await NextFrame();
    co_return;
  }
  Window()->IsNextVisible.Set(true);
  co_await Until([] { return MobileInputManager::HasTouch(TouchPhase::Ended); });
  SoundManager::Instance()->Play(SoundChannel::SFX, "Button");
  co_await NextFrame();  // this tap must not skip the next line
}

// ---- who is there, and what the player looks at

Task<> StoryManager::SetScene(const DataTable::Story& line) {
  // None means that the view stays as it is. _camera remembers the last anchor, so following lines
  // with the same one do not move the camera again.
  if (line.CameraType != _camera && line.CameraType != CameraAnchorType::None) {
    Window()->SetInvisible();
    CameraManager::Instance()->Move(line.CameraType, 1, {.EnablesPanZoomAfter = false});
    _camera = line.CameraType;
  }
  StoryActors::Enter(line.SpeakerType);
  auto cafe = CafeSceneManager::Instance();
  auto findLine = [this](int key) { return FindLine(_story->StoryType, key); };
  auto cats = CatsOnSeats(*_story, findLine, line);
  for (int seat : {1, 0}) {  // the cat on the right goes first
    // A cat that is already there from an earlier line is not created twice.
    if (!cats[seat] || cafe->SpecialCats[seat]) continue;
    Window()->SetInvisible();
    while (CameraManager::Instance()->IsCameraMoving()) co_await NextFrame();
    cafe->CreateSpecialCat(cats[seat], seat);
    co_await NextFrame();
  }
  co_await WaitForCats();
}

Task<> StoryManager::WaitForCats() {
  auto& cats = CafeSceneManager::Instance()->SpecialCats;
  // All cats are sent off before the first is awaited, so they walk at the same time.
  for (auto& cat : cats)
    if (cat) cat->MoveToSeat();
  for (auto& cat : cats)
    for (; cat && !cat->IsReachTarget(); co_await NextFrame()) Window()->SetInvisible();
}

void StoryManager::LeaveCats(const DataTable::Story& line) {
  // Stories can also play where no cafe is loaded; PlaySpokenLine leaves out SetScene for the same
  // reason.
  if (SceneControl::IsCafeSceneUnloaded()) return;
  if (line.IsCatLeave_0) CafeSceneManager::Instance()->LeaveSpecialCat(0);
  if (line.IsCatLeave_1) CafeSceneManager::Instance()->LeaveSpecialCat(1);
}
