#pragma once

#include "game/progression/roastery/roastery_manager.h"

// Objects that change in the roastery between roasting and packing. Each has one child per status, in order.

// Shows the child of the current status. During a change both are visible, moved by the timeline of the new status.
class RoasteryCenterObjectSwitcher_Timeline : public Component {
 public:
  std::vector<Timeline> TimelineAssets;
  Ref<TimelinePlayer> Director;

  void Enabled() override;
  void Disabled() override;

 private:
  void OnRoasteryStatusChanged(RoasteryStatus status, bool isInstantly);
  void ShowOnlyCurrent();

  RoasteryStatus _lastStatus{};
};

// Lines up its children and slides the one of the current status to the middle.
class RoasteryCenterObjectSwitcher_Tween : public Component {
 public:
  float TransitionDuration = 1;  // seconds
  float SpacingDistance = 0;

  void Enabled() override;
  void Disabled() override;

 private:
  void OnRoasteryStatusChanged(RoasteryStatus status, bool isInstantly);

  Tween _slide;
};
