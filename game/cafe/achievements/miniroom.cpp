/*
 * Runs the room that shows the player's level, the trophies and the owner. Focusing it moves the
 * camera in and opens the room's window; Celebrate opens the same window without focus, and
 * IsLevelUp then makes OnShowing play the trophy sequence, which ends in the level-up window.
 * OnWindowClosed cleans up after both ways. In between, save changes and received trophies keep
 * the sign and the stands up to date.
 */
#include "game/cafe/achievements/miniroom.h"

#include "game/cafe/achievements/owner.h"
#include "game/cafe/achievements/trophy.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/photographer.h"
#include "game/cafe/scenery/whole_width.h"
#include "game/cafe/towers/tower.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"

FIELDS(Miniroom, Trophies, Sign, Owner, Guest, OwnerCoffee, CamBounds)

namespace {
constexpr float Flight = 0.5f;  // seconds, to the room and back
}

Miniroom* Miniroom::Get() { return Scenes::FindFirst<Miniroom>(); }

void Miniroom::Started() {
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &Miniroom::OnSaveChanged);
  Listen(GameLogic::Achievement().OnReceiveTrophy, &Miniroom::InitializeTrophyObject);
  // The events above report only changes, so the present state is shown once by hand.
  RefreshSign();
  InitializeTrophyObject();
  StartRoutine("FindDripTower", FindDripTowerWithDelay());
  BeginOwnersDay();
  Listen(StoryManager::Instance()->OnStoryPlaying, &Miniroom::FollowStory);
  FollowStory();
}

void Miniroom::OnSaveChanged(ChangeEventType type, const std::any& details) {
  if (type == ChangeEventType::Fame) RefreshSign();
  // The pointer form of any_cast gives null for details of another type instead of throwing. Only
  // a new drip tower gets past the next line; the owner is then hidden and the search for the
  // tower starts again.
  auto added = type == ChangeEventType::TowerAdded ? std::any_cast<TowerEventArgs>(&details) : nullptr;
  if (!added || added->TowerCore->TowerIndex != TowerId::Drip) return;
  HideOwner();
  StartRoutine("FindDripTower", FindDripTowerWithDelay());
}

void Miniroom::RefreshSign() { Sign->Text = std::to_string(Saved::Resources()->Level); }

// ---- in focus

void Miniroom::OnClickObject() {
  if (CanTapFloor()) Focus(true);
}

// The room's own window has the buttons.
void Miniroom::ShowInFocusMode() {
  FocusableObject::ShowInFocusMode();
  ContextOf<FocusModeWindowContext>()->ToggleCamera(false);
  ContextOf<FocusModeWindowContext>()->DisableCancelButton();
}

void Miniroom::OnFocused() {
  UINavigation::Push(WindowName::Miniroom, {.KeepsBeforeInteractable = true});
  Object().Get<TouchBox>()->SetEnabled(false);  // so that taps reach the things inside
  auto camera = CameraManager::Instance();
  auto view = ViewPoint();
  camera->DisableOrbitCamera();
  camera->Spotlight(&Object());
  camera->Move(view, Flight);
  camera->ResetCameraRotation(Flight);
  // The CamBounds are offsets from the view point, the first two for y and the last two for x, so
  // the limits follow the place of the room.
  camera->SetCameraBoundary(view.y + CamBounds[0], view.y + CamBounds[1], view.x + CamBounds[2], view.x + CamBounds[3]);
}

vec3 Miniroom::ViewPoint() const {
  constexpr float distance = 47, height = 16;  // the whole width of the room fits
  // Distance and height grow by the same factor, which keeps the angle of view. With a factor of
  // 1.5, they become 70.5 and 24.
  float farther = TallnessOfScreen();
  return CameraManager::GetFocusPosition(Object().Position(), distance * farther, height * farther);
}

void Miniroom::OnWindowClosed() {
  auto camera = CameraManager::Instance();
  // Closing the window can cut the sequence short. So the flag is cleared here as well as in
  // GetLevelUpWindow, and InitializeTrophyObject below brings back a stand that the sequence had
  // hidden.
  StopRoutine("UpgradeTrophy");
  IsLevelUp = false;
  camera->Spotlight(nullptr);
  InitializeTrophyObject();
  Object().Get<TouchBox>()->SetEnabled(true);
  camera->ResetCameraBoundary();
  if (!IsFocused) {
    camera->MoveToLastPanZoomCameraDisabledPosition(Flight);  // after a celebration, which does not focus the room
    return;
  }
  camera->Move(ViewPoint(), 0, {.EnablesPanZoomAfter = false});  // stops panning, but keeps the place to return to
  // Focus and photo mode are read a frame later, when the closing has settled. In photo mode the
  // room gets back the orbit camera that OnFocused turned off.
  After(NextFrame(), [this] {
    if (!IsFocused || !Photographer::Instance()->IsPhotoMode()) return;
    auto view = View();
    CameraManager::Instance()->EnableOrbitCamera(Object(), view.ZoomBounds, view.YawLimit, view.PitchLimit,
                                                 ContextOf<PhotoWindowContext>()->IsFX.Get());
  });
}

// ---- trophies

void Miniroom::InitializeTrophyObject() {
  for (auto& stand : Trophies->Children()) {
    // A stand whose name gives no track number, or whose track has no trophy yet, is hidden.
    auto track = Trophy::NumberOf(stand->Name);
    auto trophy = track ? GameLogic::Achievement().TryGetChildTrophyName(*track) : std::nullopt;
    stand->SetActive(trophy.has_value());
    if (trophy) UpdateChildrenTrophyObject(*stand, *trophy);
  }
}

void Miniroom::UpdateChildrenTrophyObject(SceneObject& stand, const std::string& childTrophyName) {
  auto trophy = stand.Get<Trophy>();
  if (!trophy) {
    Log::Error("[Miniroom] The stand {} has no Trophy", stand.Name);
    return;
  }
  // The children are switched by name. If none has the trophy's name, only UtilityObjects stays
  // visible.
  for (auto& child : stand.Children())
    child->SetActive(child->Name == childTrophyName || child->Name == "UtilityObjects");
  trophy->RefreshTrophyColliderData(childTrophyName);
}

// Returns null if no stand belongs to the achievement's track; UpgradeTrophy then flies to the
// room itself and plays no effect.
SceneObject* Miniroom::MatchingTrophy() const {
  int track = AchievementLogic::CalculateTypeIndex(AchievementIndex);
  for (auto& stand : Trophies->Children())
    if (Trophy::NumberOf(stand->Name) == track) return stand.get();
  return nullptr;
}

void Miniroom::Celebrate(int achievementIndex) {
  UINavigation::PopWhile(WindowName::Phone);
  // Both fields are set before the push, because OnShowing reads them when the window appears.
  IsLevelUp = true;
  AchievementIndex = achievementIndex;
  UINavigation::Push(WindowName::Miniroom);
}

void Miniroom::OnShowing() {
  if (!IsLevelUp) return;
  ContextOf<LevelUpWindowContext>()->SetAchievementData(AchievementIndex);
  StartRoutine("UpgradeTrophy", UpgradeTrophy());
}

// The level-up window follows after 0.4 + 1.5 + 1 = 2.9 seconds. OnWindowClosed stops this routine
// by its name.
Task<> Miniroom::UpgradeTrophy() {
  constexpr float approach = 1.2f;
  auto camera = CameraManager::Instance();
  Ref stand = MatchingTrophy();
  // OnShowing has handed the achievement to this context before the routine starts, so the type
  // belongs to the current one. A new trophy is hidden until the camera is there, while an
  // upgraded one stays in view.
  bool isTrophyNew = ContextOf<LevelUpWindowContext>()->LevelUpType.Get() != LevelUpType::AchievementLevelUp;
  if (stand && isTrophyNew) stand->SetActive(false);
  camera->DisablePanZoomCamera();
  camera->Spotlight(&Object());
  camera->Move(ViewPoint(), 0, {.EnablesPanZoomAfter = false});
  co_await Seconds(0.4);
  camera->FocusMove(stand ? stand->Position() : Object().Position(), approach, {.EnablesPanZoomAfter = false});
  // The flight takes 1.2 seconds, so the camera rests for 0.3 seconds before the trophy appears or
  // changes.
  co_await Seconds(1.5);
  InitializeTrophyObject();
  if (auto trophy = stand ? stand->Get<Trophy>() : nullptr) trophy->PlayFeedBack();
  co_await Seconds(1);
  GetLevelUpWindow();
}

void Miniroom::GetLevelUpWindow() {
  UINavigation::Push(WindowName::LevelUp);
  // With the flag cleared, showing the room's window again does not start the sequence a second
  // time.
  IsLevelUp = false;
}
