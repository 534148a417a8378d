/*
 * Puts a button for the roastery on the left of the home screen and takes the player there. Its
 * red dot also picks the destination: the packing stall when lit, otherwise the roastery as it
 * opens.
 */
#include "game/ui/windows/roastery/roastery_button_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/foundation/pending.h"
#include "game/logic/bean_card_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/red_dot_rule.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"

FIELDS(RoasteryButtonContext, MoveToRoastery)
ANNOUNCE(HomePart{
    .Layout = "roastery_button", .Place = HomePlace::Left, .Order = 80, .Content = ContentType::Roasting});

struct BeanPackagingRedDotSO : RedDotRule {
  bool GetStatus(std::optional<int>) override {
    // While roasting is locked the dot stays dark, whatever the stall says.
    return GameLogic::Content().IsContentUnlocked(ContentType::Roasting) && GameLogic::BeanCard().IsStallWaiting();
  }
  RedDotCauses DependsOn() override { return {SaveDataName::BeanCardData, SaveDataName::TimeData}; }
};
FIELDS(BeanPackagingRedDotSO)

void RoasteryButtonContext::MoveToRoastery() {
  // Further taps are dropped until the scene and the answer kept in _move have settled.
  if (SceneControl::IsSceneMoving() || IsPending(_move)) return;
  bool isPacking = IsRedDotLit<BeanPackagingRedDotSO>();
  _move = isPacking ? RoastHomeWindowContext::MoveToPackaging() : SceneControl::ChangeToRoasteryScene();
}
