#pragma once

#include "game/progression/roastery/roastery_manager.h"

// What changes in the roastery between roasting and packing. Each has one child for each status, in their order.

// Shows the child of the status. On the way there both are seen, and the timeline of that status moves them.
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

// Lines its children up and slides the one of the status to the middle.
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
