#include "game/cafe/boxes/floor_box.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/foundation/haptic_util.h"
#include "game/progression/story/story_manager.h"
#include "game/server/backend_manager.h"
#include "game/ui/ui_navigation.h"

int CoinPileStage(float elapsedRatio) {
  constexpr std::array stages{0.05f, 0.5f, 0.99f};
  return static_cast<int>(std::ranges::count_if(stages, [&](float from) { return elapsedRatio >= from; }));
}

FloorBox* FloorBox::Of(ContentType content) {
  auto object = CafeSceneManager::HasInstance() ? CafeSceneManager::Instance()->BoxOf(content) : nullptr;
  return object && object->IsActive() ? object->Get<FloorBox>() : nullptr;
}

DateTime FloorBox::FullAt() {
  auto secondsLeft = std::lround(std::max(0.f, 1 - ElapsedRatio()) * static_cast<float>(FillSeconds()));
  return BackendManager::DateTimeUtcNow() + std::chrono::seconds(secondsLeft);
}

void FloorBox::Enabled() {
  FocusableObject::Enabled();
  EverySecond([this] { RefreshRatio(); });
}

void FloorBox::Disabled() {
  FocusableObject::Disabled();
  if (std::exchange(IsFull, false)) OnAnyFullChanged->Raise();
}

void FloorBox::RefreshRatio() {
  SetFull(ElapsedRatio() >= 1);
  RefreshMesh();
}

void FloorBox::SetFull(bool isFull) {
  if (std::exchange(IsFull, isFull) == isFull) return;
  ShowFullChange();
  OnAnyFullChanged->Raise();
  if (isFull) OnRewardMax.Raise();
}

void FloorBox::RefreshMesh() {
  constexpr float least = 0.04f;
  if (auto level = Object().Find("Gauge/Level")) level->LocalScale.x = std::clamp(ElapsedRatio(), least, 1.f);
}

void FloorBox::OnClickObject() {
  if (CanTapFloor()) Focus(true);
}

void FloorBox::PlayFocusHaptic() const { HapticUtil::PlayPresetSuccess(); }

void FloorBox::OpenPopup(WindowName window, int hintStory) {
  UINavigation::Push(window, {.KeepsBeforeInteractable = true});
  StoryManager::Instance()->PlayHint(hintStory);
}
