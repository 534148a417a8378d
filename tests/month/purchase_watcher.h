#pragma once

#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "tests/month/watcher.h"

// The player never waits long for its next purchase: a tower, a level or a mouse, in any cafe.
class PurchaseWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 10;  // seconds
    if (!IsInGame()) return;
    if (UINavigation::IsCurrent(WindowName::Home)) _idleSeconds++;
    if (Now.Seconds % often != 0) return;
    int bought = 0;
    for (auto& tower : Saved::Towers()->TowerModelDict) bought += tower.Level + tower.WorkerCount;
    if (std::exchange(_bought, bought) != bought) {
      _lastPurchase = Now.Seconds;
      _idleSeconds = 0;
    }
    int wait = Now.Seconds - _lastPurchase;
    _longestWaitOfDay[Now.Day] = std::max(_longestWaitOfDay[Now.Day], wait);
    if (Now.IsFirstHour()) _longestWaitOfFirstHour = std::max(_longestWaitOfFirstHour, _idleSeconds);
    if (wait > LongestWait) Complain(fmt::format("a long stretch of day {} goes by without a purchase", Now.Day));
    if (wait > 2 * LongestWait) throw std::runtime_error("the player is stuck: the rest would tell nothing");
  }

  void AfterLastDay() override { EXPECT_LE(_longestWaitOfFirstHour, LongestEarlyWait); }

  std::vector<std::string> Findings() const override {
    std::vector lines = {fmt::format("longest wait for a purchase in the first hour: {} s", _longestWaitOfFirstHour)};
    for (auto [day, seconds] : _longestWaitOfDay)
      lines.push_back(fmt::format("longest wait for a purchase on day {}: {} s", day, seconds));
    return lines;
  }

 private:
  static constexpr int LongestEarlyWait = 200;  // seconds on the home screen: the planned 150, and a third more
  static constexpr int LongestWait = 900;       // seconds anywhere, including windows, the roastery and the dice game

  int _bought = 0;
  int _lastPurchase = 0;
  int _idleSeconds = 0;  // on the home screen, since the last purchase
  int _longestWaitOfFirstHour = 0;
  std::map<int, int> _longestWaitOfDay;
};
