/*
 * Small components for guides and hints: one resumes a story, one picks a page, one spawns and
 * removes a sign, and one opens a tooltip. They share no state with each other. Spawn and Despawn
 * belong together, as both go by the reference in _instance.
 */
#include "game/ui/components/guide_behaviours.h"

#include "game/progression/story/story_manager.h"
#include "game/ui/context_control.h"

FIELDS(PrestigeGuideAnimatorEventListener, OnLastPageActivated)
FIELDS(SkipGuide, OnSkipGuide)
FIELDS(FirstSignInRewardIndicatorSpawner, Indicator, AnchorNormalizedPosition, AnchoredPosition, Spawn, Despawn)
FIELDS(UITooltip, Align, Color, Show)

void PrestigeGuideAnimatorEventListener::OnLastPageActivated() { StoryManager::Instance()->ResumeStory(false, false); }

void SkipGuide::OnSkipGuide() {
  // The other pages are switched off: of three, index 2 alone stays active.
  for (int page = 0; page < Object().ChildCount(); page++)
    Object().Child(page)->SetActive(page == Object().ChildCount() - 1);
}

void FirstSignInRewardIndicatorSpawner::Spawn() {
  // A second call while the sign exists does nothing, so signs never pile up.
  if (_instance || !Indicator) return;
  _instance = &Indicator.Spawn(&Object());
  auto panel = _instance->Get<Panel>();
  if (!panel) return;
  panel->Anchor = {AnchorNormalizedPosition, AnchorNormalizedPosition};
  panel->Offset = AnchoredPosition;
}
void FirstSignInRewardIndicatorSpawner::Despawn() {
  // The reference is emptied before the sign is destroyed, so a later Spawn can make a new one.
  if (auto sign = std::exchange(_instance, {})) sign->Destroy();
}

void UITooltip::Show(std::string text) {
  if (text.empty()) return;  // a binding whose view-model is absent
  if (Align) {
    auto name = EnumName(*Align);
    // The tag takes its value in small letters, so Center becomes center.
    name[0] = static_cast<char>(std::tolower(name[0]));
    text = fmt::format("<align=\"{}\">{}</align>", name, text);
  }
  ContextControl::OpenTooltip(Object(), {text}, Color);
}
