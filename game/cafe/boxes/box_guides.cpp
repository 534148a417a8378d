#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/speed_boost_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/progression/story/story_event.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/reward_box_window_context.h"
#include "game/ui/windows/boxes/speed_boost_box_window_context.h"

// What stories do with the boxes.

namespace {

// Its first reward is a present.
void FillForFree(RewardBox* box, RewardBoxWindowContext& popup) {
  if (!box) return;
  box->ForceFill();
  box->SetFreeAd();
  popup.Refresh();
}

void PlaceTipBox() {
  CafeSceneManager::Instance()->ActiveObject(ContentType::TipBox);
  FillForFree(TipBox::Get(), *ContextOf<TipBoxWindowContext>());
}

void PlaceCheeseBox() {
  CafeSceneManager::Instance()->ActiveObject(ContentType::Cheese);
  FillForFree(CheeseBox::Get(), *ContextOf<CheeseBoxWindowContext>());
}

void PlaceSpeedBoostBox() {
  CafeSceneManager::Instance()->ActiveObject(ContentType::SpeedBoostBox);
  auto& box = SpeedBoostBox::Logic();
  box.ForceFillSpeedBoostBox();
  box.SetAsFreeAd();
  ContextOf<SpeedBoostBoxWindowContext>()->Refresh();
}

}  // namespace

ANNOUNCE(StoryEvent{"ActivateTipBox", PlaceTipBox});
ANNOUNCE(StoryEvent{"ActivateCheeseBox", PlaceCheeseBox});
ANNOUNCE(StoryEvent{"ActivateSpeedBoostBox", PlaceSpeedBoostBox});
