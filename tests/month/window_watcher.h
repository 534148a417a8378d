/*
 * Collects each window that is shown during a glance, and after the last day compares the
 * collection with all window names.
 */
#pragma once

#include "game/ui/ui_navigation.h"
#include "tests/month/watcher.h"

// The player meets every window that the rules let it meet.
class WindowWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    for (auto window : ShownWindows()) _met.insert(window);
  }

  void AfterLastDay() override {
    for (auto window : EnumValues<WindowName>()) {
      auto excuse = OutOfReach.find(window);
      // The check works both ways: a window without an excuse must have been met, and one with an
      // excuse must not. When a rule starts to open an excused window, its entry has to go.
      if (excuse == OutOfReach.end())
        EXPECT_TRUE(_met.contains(window)) << "the player never meets " << EnumName(window);
      else
        EXPECT_FALSE(_met.contains(window)) << EnumName(window) << " is met, although " << excuse->second;
    }
  }

 private:
  static inline const std::map<WindowName, const char*> OutOfReach = {
      {WindowName::HumanResource, "it is only a name, without a layout"},
      {WindowName::RoadMap, "it is only a name: the fame counter opens CafeRoadmap"},
      {WindowName::ShopRefundInfo, "it is only a name: the terms of refund are a panel of ShopDetail"},
      {WindowName::HandDrip, "no rule opens it: a tap on the bar brews at once"},
      {WindowName::Brewing, "only HandDrip leads there"},
      {WindowName::Att, "only an iPhone asks for leave to track, and the desktop plays another phone"},
  };

  std::set<WindowName> _met;
};
