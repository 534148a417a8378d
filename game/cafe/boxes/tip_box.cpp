/*
 * Draws the jar from its logic: the coins by the elapsed share of time, and a price tag with the
 * ad's multiplier once the jar is full.
 */
#include "game/cafe/boxes/tip_box.h"

#include "game/app/services/sound_manager.h"
#include "game/progression/story/story_manager.h"

FIELDS(TipBox)

void TipBox::RefreshMesh() {
  int stage = CoinPileStage(Logic().ElapsedRatio());
  auto& pile = *Object().Find("Jar/Coins");
  // Stage 2 shows layers 0 and 1 and hides those above, so stage 0 empties the jar.
  for (int layer = 0; layer < pile.ChildCount(); layer++) pile.Child(layer)->SetActive(layer < stage);
  ShowOffer();
}

void TipBox::ShowFullChange() { Object().Get<Animator>()->Trigger(IsFull ? "Shake" : "Idle"); }

// Hidden while a story plays beside it.
void TipBox::ShowOffer() {
  auto& tags = *Object().Find("Tags");
  // -1 equals no step, so the loop then hides all the tags.
  int offer = IsFull && !StoryManager::Instance()->IsPlayingStory() ? Logic().AdRewardStep() : -1;
  for (int step = 0; step < tags.ChildCount(); step++) tags.Child(step)->SetActive(step == offer);
  if (auto tag = tags.Child(offer)) tag->GetBelow<Label>()->Text = fmt::format("×{}", Logic().GetAdRewardMultiplier());
}

void TipBox::ShowPayment() {
  Object().Get<Animator>()->Trigger("Pour");
  SoundManager::Instance()->Play(SoundChannel::SFX, "TipBoxRing");
}

void TipBox::OnFocused() { OpenPopup(WindowName::TipBox, StoryId::TipBox); }
