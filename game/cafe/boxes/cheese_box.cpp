/*
 * Plays the magician's show whenever the fill state kept by FloorBox changes. Both directions run
 * as the routine "Show", and each plays its opening timeline to the end before going on.
 */
#include "game/cafe/boxes/cheese_box.h"

#include "game/data/tables/story.h"
#include "game/ui/ui_navigation.h"

FIELDS(CheeseBox)

void CheeseBox::Enabled() {
  RewardBox::Enabled();
  // IsFull starts out false, so a box that is enabled while filling sees no change and Conjure
  // never hides the magician.
  if (!IsFull) HideMagician();
}

void CheeseBox::OnClickObject() {
  if (IsFull) RewardBox::OnClickObject();
}

void CheeseBox::OnFocused() { OpenPopup(WindowName::CheeseBox, StoryId::CheeseBox); }

// ---- the magician

void CheeseBox::ShowFullChange() { StartRoutine("Show", IsFull ? StepOutAndWait() : Conjure()); }

Task<> CheeseBox::StepOutAndWait() {
  Show().SetActive(true);
  co_await PlayOnce("CheeseBox/Full");
  Show().Get<TimelinePlayer>()->Play(Assets::Get<Timeline>("CheeseBox/Idle"), TimelineEnd::Loop);
}

Task<> CheeseBox::Conjure() {
  co_await PlayOnce("CheeseBox/Reward");
  // The player may have opened another window during the timeline, and that one must stay.
  if (UINavigation::IsCurrent(WindowName::CheeseBox)) UINavigation::Pop();
  HideMagician();
}

Task<> CheeseBox::PlayOnce(std::string timeline) {
  auto clip = Assets::Get<Timeline>(timeline);
  Show().Get<TimelinePlayer>()->Play(clip, TimelineEnd::Hold);
  co_await Seconds(clip.Seconds());
}

void CheeseBox::HideMagician() {
  Show().SetActive(false);
  OnRemoveInteractableObject.Raise();
}
