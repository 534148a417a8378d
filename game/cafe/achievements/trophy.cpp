/*
 * Fits a stand's touch box to its trophy and hands taps to the mini-room window. Names double as
 * numbers here: a child's name, or the stand's own if no child is active, is parsed into the
 * trophy's index.
 */
#include "game/cafe/achievements/trophy.h"

#include <charconv>

#include "game/ui/window_context_container.h"
#include "game/ui/windows/achievements/miniroom_window_context.h"
#include "game/ui/windows/home/level_up_window_context.h"

FIELDS(BoxColliderInfo, ColliderId, Center, Size)
FIELDS(Trophy, ColliderInfos, Arrow, GetTrophyFeedback, LevelUpFeedback)

void BoxColliderInfo::ApplyTo(TouchBox* box) const {
  if (!box) return;
  box->Center = Center;
  box->Size = Size;
}

// The whole name must be a number: "12" gives 12, while "12a" and an empty name give nullopt.
std::optional<int> Trophy::NumberOf(const std::string& name) {
  int number = 0;
  auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
  return error == std::errc() && end == name.data() + name.size() ? std::optional(number) : std::nullopt;
}

void Trophy::RefreshTrophyColliderData(const std::string& childName) {
  if (auto trophy = NumberOf(childName)) GetColliderData(*trophy).ApplyTo(Object().Get<TouchBox>());
}

BoxColliderInfo Trophy::GetColliderData(int colliderId) {
  // Saved on the first call, before ApplyTo overwrites the box; later the box would hold some
  // trophy's values instead of its own.
  if (auto box = Object().Get<TouchBox>(); box && !_defaultColliderInfo)
    _defaultColliderInfo = {0, box->Center, box->Size};
  // The exact id goes first, then 0. Searching backwards lets the last of several equal ids win.
  for (int id : {colliderId, 0})
    for (auto info = ColliderInfos.rbegin(); info != ColliderInfos.rend(); info++)
      if (info->ColliderId == id) return *info;
  return _defaultColliderInfo.value_or(BoxColliderInfo());
}

std::string Trophy::TryGetActiveChildTrophyName() const {
  for (auto& child : Object().Children())
    if (child->IsActiveSelf()) return child->Name;
  return Object().Name;
}

SceneObject* Trophy::GetArrowTransform() {
  auto box = Object().Get<TouchBox>();
  // The height follows the touch box applied last. Without a box the arrow stays where it is.
  if (Arrow && box) Arrow->SetPosition(Object().ToWorld({0, box->Size.y, 0}));
  return Arrow.Get();
}

void Trophy::PlayFeedBack() {
  auto type = ContextOf<LevelUpWindowContext>()->LevelUpType.Get();
  // Relies on the order of the enum: types before AchievementLevelUp play nothing, and those after
  // it play GetTrophyFeedback.
  if (type < LevelUpType::AchievementLevelUp) return;
  if (auto feedback = type == LevelUpType::AchievementLevelUp ? LevelUpFeedback : GetTrophyFeedback) feedback->Play();
}

void Trophy::OnClickObject() {
  auto window = ContextOf<MiniroomWindowContext>();
  if (!window || !window->IsButtonsActive.Get()) return;
  PlayTapHaptic();
  window->OpenTrophyInfo();
  if (auto trophy = NumberOf(TryGetActiveChildTrophyName())) window->TrophyIndex = *trophy;
  if (auto arrow = GetArrowTransform()) window->TrophyTransform.Set(arrow->Position());
  window->EnableArrow();
  window->Refresh();
}
