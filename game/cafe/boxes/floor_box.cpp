/*
 * Turns the fill level kept by the logic into a full or not full state and announces its changes.
 * RefreshRatio feeds SetFull, which calls the subclass's show and raises the events; Disabled
 * resets the state without a show.
 */
#include "game/cafe/boxes/floor_box.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/boxes/floor_box_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"

// Counts the thresholds reached: 0.6 has passed 0.05 and 0.5, which gives 2.
int CoinPileStage(float elapsedRatio) {
  constexpr std::array stages{0.05f, 0.5f, 0.99f};
  return static_cast<int>(std::ranges::count_if(stages, [&](float from) { return elapsedRatio >= from; }));
}

FloorBox* FloorBox::Of(ContentType content) {
  auto object = CafeSceneManager::HasInstance() ? CafeSceneManager::Instance()->BoxOf(content) : nullptr;
  return object && object->IsActive() ? object->Get<FloorBox>() : nullptr;
}

void FloorBox::Enabled() {
  FocusableObject::Enabled();
  Listen(Logic().OnTimerSet, &FloorBox::RefreshRatio);
  EverySecond([this] { RefreshRatio(); });
}

void FloorBox::Disabled() {
  FocusableObject::Disabled();
  EndAll();
  // Listeners must stop counting a box that is gone. If it is still full when enabled again, that
  // is a new change and is announced again.
  if (std::exchange(IsFull, false)) OnAnyFullChanged->Raise();
}

void FloorBox::RefreshRatio() {
  SetFull(Logic().IsFull());
  RefreshMesh();
}

void FloorBox::SetFull(bool isFull) {
  // IsFull holds the new value before ShowFullChange runs, and CheeseBox picks its routine by it.
  if (std::exchange(IsFull, isFull) == isFull) return;
  ShowFullChange();
  OnAnyFullChanged->Raise();
  if (isFull) OnRewardMax.Raise();
}

void FloorBox::RefreshMesh() {
  constexpr float least = 0.04f;
  if (auto level = Object().Find("Gauge/Level")) level->LocalScale.x = std::max(Logic().ElapsedRatio(), least);
}

void FloorBox::OnClickObject() {
  if (CanTapFloor()) Focus(true);
}

void FloorBox::PlayFocusHaptic() const { HapticUtil::PlayPresetSuccess(); }

void FloorBox::OpenPopup(WindowName window, int hintStory) {
  UINavigation::Push(window, {.KeepsBeforeInteractable = true});
  StoryManager::Instance()->PlayHint(hintStory);
}
