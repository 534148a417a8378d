/*
 * Two ways to present the child whose index equals the roastery status. The first plays the
 * timeline of the new status and hides the other children when the player stops. The second lays
 * the children out in a row and slides the parent. Both listen for status changes from Enabled
 * until Disabled.
 */
#include "game/cafe/roastery/roastery_center_object_switcher.h"

FIELDS(RoasteryCenterObjectSwitcher_Timeline, TimelineAssets, Director)
FIELDS(RoasteryCenterObjectSwitcher_Tween, TransitionDuration, SpacingDistance)

void RoasteryCenterObjectSwitcher_Timeline::Enabled() {
  auto roastery = RoasteryManager::Instance();
  _lastStatus = roastery->Status;
  ShowOnlyCurrent();
  Listen(roastery->OnRoasteryStatusChanged, &RoasteryCenterObjectSwitcher_Timeline::OnRoasteryStatusChanged);
  Listen(Director->OnStopped, &RoasteryCenterObjectSwitcher_Timeline::ShowOnlyCurrent);
}

void RoasteryCenterObjectSwitcher_Timeline::Disabled() { EndAll(); }

void RoasteryCenterObjectSwitcher_Timeline::OnRoasteryStatusChanged(RoasteryStatus status, bool isInstantly) {
  // The new status is stored even as it is compared, so a repeat ends here and ShowOnlyCurrent
  // already reads the new value.
  if (std::exchange(_lastStatus, status) == status) return;
  if (isInstantly) {
    ShowOnlyCurrent();
    return;
  }
  // Old and new child must both be active while the timeline moves them. The OnStopped listener
  // hides the old one again.
  for (auto& child : Object().Children()) child->SetActive(true);
  Director->Play(TimelineAssets.at(static_cast<int>(status)), TimelineEnd::None);
}

void RoasteryCenterObjectSwitcher_Timeline::ShowOnlyCurrent() {
  for (int i = 0; i < Object().ChildCount(); i++) Object().Child(i)->SetActive(i == static_cast<int>(_lastStatus));
}

void RoasteryCenterObjectSwitcher_Tween::Enabled() {
  for (float x = 0; auto& child : Object().Children()) {
    child->LocalPosition = {x, 0, 0};
    x += SpacingDistance;
  }
  auto roastery = RoasteryManager::Instance();
  Listen(roastery->OnRoasteryStatusChanged, &RoasteryCenterObjectSwitcher_Tween::OnRoasteryStatusChanged);
  OnRoasteryStatusChanged(roastery->Status, true);
}

void RoasteryCenterObjectSwitcher_Tween::Disabled() { EndAll(); }

void RoasteryCenterObjectSwitcher_Tween::OnRoasteryStatusChanged(RoasteryStatus status, bool) {
  auto place = Object().LocalPosition;
  // With a spacing of 10 the child of status 1 lies at x 10, so the parent goes to -10 and that
  // child ends at 0.
  place.x = -static_cast<float>(status) * SpacingDistance;
  _slide.Stop();
  _slide = Object().MoveLocalTo(place, TransitionDuration).Curve(Ease::OutCubic);
}
