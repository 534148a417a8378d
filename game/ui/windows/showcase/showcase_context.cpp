/*
 * Links each showcase on the floor to its view-model in the window above it. InGameWindowContext
 * adds, finds and removes these by ShowcaseIndex and passes the red dot's state on, while a tap
 * travels back through OnClick to the showcase.
 */
#include "game/ui/windows/showcase/showcase_context.h"

#include "game/cafe/showcase/showcase.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(ShowcaseContext, IsRedDotActive, IsHide, RedDotPivot, OnClick)

ShowcaseContext::ShowcaseContext(::Showcase& showcase, bool isRedDotActive, vec3 redDotPivot)
    : FollowingContext(showcase.Object()),
      Showcase(showcase),
      ShowcaseIndex(showcase.ShowcaseIndex),
      IsRedDotActive(isRedDotActive),
      RedDotPivot(redDotPivot) {}

// Ignored until the second cafe has its bar, and while a tower is being placed.
void ShowcaseContext::OnClick() {
  constexpr int buildSecondBar = 1000;
  auto quest = QuestManager::Instance()->MainQuest();
  // The tap is dropped only while this quest is the main one and no story is playing; during a
  // story it goes through.
  if (quest && quest->QuestIndex == buildSecondBar && !StoryManager::Instance()->IsPlayingStory()) return;
  if (Showcase && !UINavigation::ContainsWindow(WindowName::UnderConstruction)) Showcase->OnClickObject();
}

// ---- in the window above the floor

std::shared_ptr<ShowcaseContext> InGameWindowContext::GetShowcaseContext(int showcaseIndex) const {
  for (auto& showcase : Showcases)
    if (showcase->ShowcaseIndex == showcaseIndex) return showcase;
  return nullptr;
}

void InGameWindowContext::AddShowcaseContext(Showcase& showcase, bool isRedDotActive, vec3 redDotPivot) {
  Showcases.Add(Make<ShowcaseContext>(showcase, isRedDotActive, redDotPivot));
}

void InGameWindowContext::RemoveShowcaseContext(const Showcase& showcase) {
  auto context = GetShowcaseContext(showcase.ShowcaseIndex);
  // If the old showcase is removed after a new one has taken its index, the lookup can find the
  // newcomer's context, which has to stay.
  if (!context || (context->Showcase && context->Showcase.Get() != &showcase)) return;  // it belongs to a reloaded cafe
  Showcases.Remove(context);
  // The local shared pointer keeps the context alive after its removal.
  context->Dispose();
}

void InGameWindowContext::SetRedDot(const Showcase& showcase, bool isActive) {
  if (auto context = GetShowcaseContext(showcase.ShowcaseIndex)) context->IsRedDotActive.Set(isActive);
}
