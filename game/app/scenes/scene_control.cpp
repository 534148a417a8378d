/*
 * Carries out changes of place: it asks about downloads, has SceneLoader swap the scenes behind a
 * cover, and sets up cameras, windows, music and stories around that. Moves between places go
 * through Move, which holds a flag from the question about the download until the stories have
 * been continued. The steps on the way are callbacks that SceneLoader calls in a fixed order:
 * started, loader ready, source unloaded, destination loaded. The world map is different, as it is
 * loaded on top of the cafe and leaves the current place unchanged.
 */
#include "game/app/scenes/scene_control.h"

#include "game/app/assets/asset_cache.h"
#include "game/app/assets/asset_store_facade.h"
#include "game/app/assets/download_popups.h"
#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/roastery/roastery_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/ui_window.h"
#include "texts/Backend.h"

int SceneIndex::GetSceneIndexFromCurrentCafeIndex() {
  return GetSceneIndexFromCafeIndex(SceneControl::CurrentCafeIndex());
}

namespace SceneControl {

Event<> OnCafeSceneChanged;

namespace {
// Place changes only once the old scene is unloaded, so a refused or failed download leaves it as
// it was.
struct State {
  ScenePlace Place = ScenePlace::Cafe;
  bool IsMoving = false;
};
Static<State> s_state;

std::string GetSceneNameToUnload() {
  // The world map is not among these names, since it is no place of its own. LeaveCafe takes care
  // of it.
  for (auto scene : Scenes::Open())
    for (auto& place : {SceneName::Cafe, SceneName::Roastery, SceneName::SeasonalEvent})
      if (scene->Name.starts_with(place)) return scene->Name;
  return "";
}

// The counterpart comes once the player can act again, where EnablePanZoomCamera is called next to
// OpenHome.
void HoldCamera() {
  CameraManager::Instance()->DisableOrbitCamera();
  CameraManager::Instance()->DisablePanZoomCamera();
}

// Runs when the loader is ready, before the old scene is unloaded. It is used for leaving any
// place, so there may be no cafe to stop.
void LeaveCafe() {
  UINavigation::PopAll();
  if (auto cafe = Scenes::FindFirst<CafeSceneManager>()) cafe->StopRoutines();
  // Nobody waits for this answer; the loader handles it as a request of its own, next to the
  // running one.
  if (SceneUtil::IsSceneLoaded(SceneName::WorldMap)) UnloadWorldMapScene();
}

// Reads the current cafe from the save, so the new index has to be written before this runs.
// ChangeToCafeScene does that when the old scene is gone.
void SetUpCafe() {
  SoundManager::Instance()->PlayCafeBGM(CurrentCafeIndex());
  Wardrobe::InitializeSkins();
  OnCafeSceneChanged.Raise();
  QuestManager::Instance()->Initialize();
  NotificationContainerContext::RefreshAllNotifications();
  GameLogic::Content().CheckContentUnlock();
  SkillManager::Instance()->RefreshShowcaseSynergySkill();
  CameraManager::Instance()->RefreshCameraValuesByCafeId();
}

// Runs after the transition has ended. For the roastery and the events it only resumes a story, as
// first visits and the chapter intro belong to cafes.
Task<> ContinueStories(bool isCafe) {
  auto story = StoryManager::Instance();
  if (isCafe) {
    auto cafe = CafeSceneManager::Instance();
    // The same question was asked when the scene was loaded. There the home window was held back
    // for the intro, so it is opened here once the intro is over.
    if (cafe->IsRequireIntro()) {
      co_await cafe->ChapterIntroRoutine();
      UINavigation::OpenHome();
      CameraManager::Instance()->EnablePanZoomCamera();
      co_await NextFrame();
    }
    // Stories are unlocked before an unwatched one is looked for, so that those unlocked by this
    // very visit are found too.
    story->UnlockStoryAndFeed(StoryConditionType::FirstVisit);
    story->PlayUnwatchedConditionStory(StoryConditionType::FirstVisit, 0, 0, true);
    story->StartForceStoryTrigger();
  }
  story->ResumeStory(true, isCafe);
}

// Returns none if the size cannot be determined.
Task<std::optional<int64_t>> DownloadSizeOf(std::string scene) {
  if (SceneUtil::IsBuiltInScene(scene)) co_return 0;
  try {
    co_return co_await AssetStore::GetDownloadSize({SceneUtil::ConvertToAssetSceneKey(scene)});
  } catch (const std::exception& error) {
    Log::Error("Failed to get download size for {}: {}", scene, error.what());
    co_return std::nullopt;
  }
}

Answer<bool> AskToRetry(const std::string& title) { return DownloadPopups::AskToRetry(title, true); }

// Returns true if the scene is on the device, or if the player agrees to download it.
Task<bool> CheckIfSceneLoadableCoroutine(std::string scene) {
  do {
    // Three outcomes: size 0 gives true without a question, any other known size returns the
    // player's answer, and only an unknown size goes on to the question about trying again.
    if (auto size = co_await DownloadSizeOf(scene))
      co_return *size == 0 || co_await DownloadPopups::AskToDownload(*size, true);
  } while (co_await AskToRetry(ScriptLocalization::Backend::GetDownloadSizeAssetStoreFailed()));
  co_return false;
}

// After a failed download the player is still in the old place, and may try again.
Task<bool> TransitionWithRetry(std::string scene, SceneLoadOptions options) {
  bool hasDownloadFailed = false;
  // The callback refers to a local variable of this coroutine. That holds because the transition
  // is awaited here, so the variable outlives each call.
  options.OnDownloadFailed = [&] { hasDownloadFailed = true; };
  while (!co_await SceneLoader::Transition(GetSceneNameToUnload(), scene, options)) {
    // A false without a failed download means that the loader refused the request or broke off
    // later, and trying again is not offered. The exchange also clears the flag for the next
    // round.
    if (!std::exchange(hasDownloadFailed, false)) co_return false;
    if (!co_await AskToRetry(ScriptLocalization::Backend::PreDownloadAssetStoreFailed())) co_return false;
    co_await AssetStoreFacade::InitializeAsync({.UpdateCatalogsManually = true});  // the bundle may have been replaced
  }
  co_return true;
}

// All changes of place run through this: one at a time, and only to another place. No story begins meanwhile, not even
// while the player is asked about a download.
Task<bool> Move(std::string scene, SceneLoadOptions options, ScenePlace place) {
  if (s_state->IsMoving) {
    Log::Error("Scene is already changing.");
    co_return false;
  }
  // Nothing is awaited between the check and this line, so two moves can never both get through.
  s_state->IsMoving = true;
  bool isLoadable = co_await CheckIfSceneLoadableCoroutine(scene);
  if (!isLoadable) Log::Warning("Failed to load {} scene because it's not loadable.", scene);
  bool isDone = isLoadable && co_await TransitionWithRetry(scene, options);
  // The flag is still up during the chapter intro, so another move is refused until the intro is
  // over.
  if (isDone) co_await ContinueStories(place == ScenePlace::Cafe);
  s_state->IsMoving = false;
  co_return isDone;
}
}  // namespace

int CurrentCafeIndex() {
  // Without a loaded save the first cafe, index 0, counts as the current one.
  auto cafes = Saved::Cafes();
  return cafes ? cafes->CurrentCafeIndex : 0;
}
ScenePlace CurrentPlace() { return s_state->Place; }
bool IsSceneMoving() { return s_state->IsMoving; }

int CurrentPlayingSceneBuildIndex() {
  if (!IsCafeSceneUnloaded()) return SceneIndex::GetSceneIndexFromCurrentCafeIndex();
  return CurrentPlace() == ScenePlace::Roastery ? SceneIndex::Roastery : SceneIndex::SeasonalEvent;
}

// The callbacks run long after this function has returned, so they capture its arguments by value.
Answer<bool> ChangeToCafeScene(int cafeIndex, Action onDestinationSceneLoaded) {
  auto onUnloaded = [=] {
    // The place and the cafe index change together, between unloading and loading. Earlier, a
    // failed download would leave the save pointing to a cafe the player never reached; later,
    // SetUpCafe would still see the old index.
    CameraManager::Instance()->SetActiveCamera(CameraType::Main, true);
    s_state->Place = ScenePlace::Cafe;
    Saved::Cafes()->SetCurrentCafeIndex(cafeIndex);
  };
  auto onLoaded = [=] {
    SetUpCafe();
    if (auto cafe = CafeSceneManager::Instance(); cafe->IsRequireIntro()) {
      cafe->ShowChapterCard();  // before the loading screen goes, so that no bare floor is seen
    } else {
      UINavigation::OpenHome();
      CameraManager::Instance()->EnablePanZoomCamera();
    }
    if (onDestinationSceneLoaded) onDestinationSceneLoaded();
  };
  auto onStarted = [] {
    HoldCamera();
    // SetUpCafe initializes the quests again when the new cafe is there.
    QuestManager::Instance()->ResetMainQuest();
  };
  return Begin(Move(SceneName::GetCafe(cafeIndex),
                    {.OnSceneProcessingStarted = onStarted,
                     .OnLoaderSceneReady = LeaveCafe,
                     .OnSourceSceneUnloaded = onUnloaded,
                     .OnDestinationSceneLoaded = onLoaded},
                    ScenePlace::Cafe));
}

namespace {
// The common part of leaving the cafes for the roastery or an event. The saved cafe index stays
// untouched, which is why the music still goes by the current cafe.
Answer<bool> LeaveFor(ScenePlace place, const std::string& scene, WindowName window, Action onDestinationSceneLoaded) {
  auto onStarted = [] {
    HoldCamera();
    // If a download is needed, this runs only after it has succeeded. Until then the window stays
    // usable, as the player may have to remain.
    if (auto world = UIWindow::Get(WindowName::World)) world->SetInteractable(false);
  };
  auto onUnloaded = [=] {
    CameraManager::Instance()->SetActiveCamera(CameraType::Main, false);
    s_state->Place = place;
  };
  auto onLoaded = [=] {
    SoundManager::Instance()->PlayCafeBGM(CurrentCafeIndex());
    // The manager is made ready before the roastery's window is pushed.
    if (place == ScenePlace::Roastery) RoasteryManager::Instance()->Ready();
    NotificationContainerContext::RefreshAllNotifications();  // badges that call to the floor are off here
    UINavigation::Push(window);
    if (onDestinationSceneLoaded) onDestinationSceneLoaded();
  };
  return Begin(Move(scene,
                    {.OnSceneProcessingStarted = onStarted,
                     .OnLoaderSceneReady = LeaveCafe,
                     .OnSourceSceneUnloaded = onUnloaded,
                     .OnDestinationSceneLoaded = onLoaded},
                    place));
}

Task<bool> MoveToRoastery(Action onDestinationSceneLoaded) {
  // The hint has to wait for the whole move, including the resumed story, and is left out if the
  // move failed.
  if (!co_await LeaveFor(ScenePlace::Roastery, SceneName::Roastery, WindowName::RoastHome, onDestinationSceneLoaded))
    co_return false;
  if (Saved::Stories()->HasWatchedMainStory(StoryId::Roasting))
    StoryManager::Instance()->PlayHint(StoryId::BeanPackaging);
  co_return true;
}
}  // namespace

Answer<bool> ChangeToRoasteryScene(Action onDestinationSceneLoaded) {
  return Begin(MoveToRoastery(std::move(onDestinationSceneLoaded)));
}
Answer<bool> ChangeToSeasonalEventScene(int seasonIndex, Action onDestinationSceneLoaded) {
  return LeaveFor(ScenePlace::SeasonalEvent, SceneName::GetSeasonalEvent(seasonIndex), WindowName::DiceGameEvent,
                  std::move(onDestinationSceneLoaded));
}

Answer<bool> ChangeToSceneInternal(const std::string& sceneName, int index, Action onDestinationSceneLoaded) {
  // The name only needs to begin with the kind of place. The index is that of the cafe or of the
  // season; the roastery ignores it.
  if (sceneName.starts_with(SceneName::Cafe)) return ChangeToCafeScene(index, onDestinationSceneLoaded);
  if (sceneName.starts_with(SceneName::Roastery)) return ChangeToRoasteryScene(onDestinationSceneLoaded);
  if (sceneName.starts_with(SceneName::SeasonalEvent))
    return ChangeToSeasonalEventScene(index, onDestinationSceneLoaded);
  Log::Error("Failed to load {} scene because it's not valid scene name.", sceneName);
  return Given(false);
}

namespace {
// Does not use Move, because a transition to a scene that is already loaded is refused. It sets
// the same flag itself, so that no move can start meanwhile. Place and cafe index stay the same,
// and no download is asked for.
Task<bool> ReloadCafe() {
  s_state->IsMoving = true;
  auto onLoaded = [] {
    SetUpCafe();
    UINavigation::OpenHome();
    CameraManager::Instance()->EnablePanZoomCamera();
  };
  bool isDone = co_await SceneLoader::Reload(SceneName::GetCafe(CurrentCafeIndex()),
                                             {.OnLoaderSceneReady = LeaveCafe, .OnDestinationSceneLoaded = onLoaded});
  if (isDone) {
    CameraManager::Instance()->Move(CameraAnchorType::Cafe, 0.01f);
    // Unlike after a move, no stories of a first visit are looked for, since the player was
    // already here.
    StoryManager::Instance()->StartForceStoryTrigger();
    StoryManager::Instance()->ResumeStory(true, true);
  }
  s_state->IsMoving = false;
  co_return isDone;
}
}  // namespace
Answer<bool> ReloadCurrentCafeScene() {
  if (IsCafeSceneUnloaded()) {
    Log::Error("Cafe scene not loaded");
    return Given(false);
  }
  // The flag below covers only moves and reloads. The loader is asked as well, because the world
  // map is loaded without setting that flag. Being busy in this way is no error, so nothing is
  // logged.
  if (SceneLoader::IsSceneLoading()) return Given(false);
  if (IsSceneMoving()) {
    Log::Error("Scene is already changing.");
    return Given(false);
  }
  return Begin(ReloadCafe());
}

// ---- the world map lies over the cafe

namespace {
void EnableMainCamera(bool isEnabled) { CameraManager::Instance()->GetCamera(CameraType::Main)->SetEnabled(isEnabled); }

void EnableFloorTouches(bool isEnabled) {
  // There may be no raycaster among the scenes, and then there is nothing to switch.
  if (auto raycaster = Scenes::FindFirst<CameraRaycaster>(true)) raycaster->SetEnabled(isEnabled);
}
}  // namespace

// The cafe remains loaded under the map, so it is silenced instead: camera controls and floor
// touches go first, and its main camera only once the map is there to be seen.
Answer<bool> LoadWorldMapScene() {
  auto onStarted = [] {
    HoldCamera();
    EnableFloorTouches(false);
  };
  auto onLoaded = [] {
    EnableMainCamera(false);
    // While a story is playing, its sound effects have to remain audible.
    if (!StoryManager::Instance()->IsPlayingStory()) SoundManager::Instance()->SetVolume(SoundChannel::SFX, 0);
  };
  return SceneLoader::Load(SceneName::WorldMap, {.OnSceneProcessingStarted = onStarted,
                                                 .OnLoaderSceneReady = [] { UINavigation::PopAll(); },
                                                 .OnDestinationSceneLoaded = onLoaded});
}

// Undoes what LoadWorldMapScene switched off. Floor touches come back last, when the whole
// operation has ended, so that a tap during the transition does not reach the cafe.
Answer<bool> UnloadWorldMapScene() {
  auto onUnloaded = [] {
    EnableMainCamera(true);
    SoundManager::Instance()->ApplyVolumePreferences();
    if (!IsSceneMoving()) CameraManager::Instance()->EnablePanZoomCamera();  // otherwise the new place decides
  };
  return SceneLoader::Unload(SceneName::WorldMap, {.OnSourceSceneUnloaded = onUnloaded,
                                                   .OnSceneProcessingEnded = [] { EnableFloorTouches(true); }});
}

// ---- restart

void GoToSplash() {
  // The backup has to be finished before saving is disabled. After that nothing more is written
  // while the game is taken down.
  if (SaveLoadFacade::IsSavable()) SaveLoadFacade::Backup(false, false).Wait();
  SaveLoadFacade::DisableSave();
  SceneLoader::ClearSceneLoadOps();
  AssetCache::ClearAllCaches();
  Program::Reset();  // also clears the tables, but only after this frame, which still reads them
}

}  // namespace SceneControl
