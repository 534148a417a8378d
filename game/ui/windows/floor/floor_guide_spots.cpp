/*
 * Tells story guides where to point on the cafe floor and in the focus window, and what a tap
 * there does. A spot on the floor finds its target through a function, a spot in a window through
 * a layout path. The click functions use the ordinary game calls, so a guided step takes the same
 * route as a free one, and several also close windows.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/photographer.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

// The spots that stories point at on the floor, and in the window of a tower in focus.

namespace {

TowerSpace* SeatOfBar() { return TowerSpace::GetTowerSeat(SeatOfDripTower(SceneControl::CurrentCafeIndex())); }
TowerSpace* FirstSeat() { return TowerSpace::GetTowerSeat(0); }
Tower* ShotMachine() { return Tower::GetAnyTower(TowerId::ShotMachine); }

// A tower on the bar's seat takes the tap, and an empty seat takes it itself. The windows are
// closed afterwards, so one that the tap opens does not stay either.
void TapBar() {
  auto seat = SeatOfBar();
  if (seat->Tower)
    seat->Tower->OnClickObject();
  else
    seat->OnClickObject();
  UINavigation::PopAll();
}

// Without a bar the open windows are left alone, because the step could not go on anyway.
void LetBarBrew() {
  if (!DripTower::Get()) return;
  UINavigation::PopAll();
  UINavigation::Push(WindowName::InGame);
  DripTower::Get()->ForceSetAsCookable();
}

void Brew() {
  constexpr float closer = 10;
  constexpr double seconds = 5;
  auto bar = DripTower::Get();
  if (!bar) return;
  bar->CheckFocusInterrupted();
  // The story is paused only once brewing has really begun. If the call above did not start it, a
  // pause here would wait for a sale that this tap never set going.
  if (!bar->IsCooking) return;
  StoryManager::Instance()->PauseStory();  // until the coffee is sold
  if (auto camera = CameraManager::Instance()->GetCamera(CameraType::Main))
    CameraManager::Instance()->Move(camera->Object().Position() + camera->Object().Forward() * closer, seconds);
}

void BuildOnFirstSeat() {
  FirstSeat()->OnClickObject();
  UINavigation::PopAll();
}

void PhotographShotMachine() {
  if (auto tower = ShotMachine()) Photographer::Instance()->SelectPhotoTarget(*tower);
}

void LevelUpFocusedTower() { ContextOf<FocusModeWindowContext>()->TowerFocusContext.Get()->LevelUp(); }

void LeaveFocusMode() {
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
  UINavigation::PopAll();
}

void PressMakeOrder() {
  // What lies above the focus window is cleared first, so the order window opens directly over it.
  UINavigation::PopUntil(WindowName::FocusMode);
  ContextOf<FocusModeWindowContext>()->PressMakeOrderButton();
}

}  // namespace

// ---- the floor

ANNOUNCE(GuideSpot{.Type = GuideType::Drip,
                   .OnFloor = [] { return GuideSpot::Over(SeatOfBar()); },
                   .Click = TapBar,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::Brewing,
                   .OnFloor = [] { return GuideSpot::Over(DripTower::Get()); },
                   .SetUp = LetBarBrew,
                   .Click = Brew});
// Carries only its type: it has no place, path or click action here.
ANNOUNCE(GuideSpot{.Type = GuideType::DripSell});
ANNOUNCE(GuideSpot{.Type = GuideType::ShotMachineInstall,
                   .OnFloor = [] { return GuideSpot::Over(FirstSeat()); },
                   .Click = BuildOnFirstSeat,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::ShotMachine,
                   .OnFloor = [] { return GuideSpot::Over(ShotMachine(), 6); },
                   .Size = vec2(200),
                   .Click = PhotographShotMachine});
ANNOUNCE(GuideSpot{.Type = GuideType::VisitorCat, .OnFloor = [] { return vec3(0, 8, 20); }, .Size = {1000, 500}});

// ---- a tower in focus

ANNOUNCE(GuideSpot{.Type = GuideType::FocusUpgradeButton, .Path = "FocusMode/LevelUp", .Click = LevelUpFocusedTower});
ANNOUNCE(GuideSpot{
    .Type = GuideType::FocusModeExit, .Path = "FocusMode/Leave", .Click = LeaveFocusMode, .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::MakeOrderButton,
                   .Path = "FocusMode/MakeOrder",
                   .Click = PressMakeOrder,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::MakeOrderLayout, .Path = "MakeOrder/MakeOrder/Info"});
