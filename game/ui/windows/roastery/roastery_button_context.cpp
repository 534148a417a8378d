#include "game/ui/windows/roastery/roastery_button_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/foundation/pending.h"
#include "game/foundation/red_dot_controller.h"
#include "game/ui/red_dot_rules.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"

FIELDS(RoasteryButtonContext, MoveToRoastery)
ANNOUNCE(HomePart{
    .Layout = "roastery_button", .Place = HomePlace::Left, .Order = 80, .Content = ContentType::Roasting});

void RoasteryButtonContext::MoveToRoastery() {
  if (SceneControl::IsSceneMoving() || IsPending(_move)) return;
  bool isPacking = RedDotController::Instance()->GetStatus<BeanPackagingRedDotSO>();
  _move = isPacking ? RoastHomeWindowContext::MoveToPackaging() : SceneControl::ChangeToRoasteryScene();
}

void RoasteryButtonContext::Refresh() { RedDotController::Instance()->InvokeRefreshStatus<BeanPackagingRedDotSO>(); }
