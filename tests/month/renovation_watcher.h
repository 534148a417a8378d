#pragma once

#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/week/watcher.h"

// A renovation is a decision, not a button that is held: the same cafe's next one takes time, however greedy the
// player.
class RenovationWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    if (!IsInGame()) return;
    for (auto& cafe : Saved::Cafes()->CafeModelDict) {
      auto& [count, since] = _last[cafe.Index];
      if (cafe.PrestigeCount == count) continue;
      if (count > 0 && Now.Minutes() - since < LeastMinutes)
        Complain(fmt::format("cafe {} is renovated again after {:.0f} minutes", cafe.Index, Now.Minutes() - since));
      _last[cafe.Index] = {cafe.PrestigeCount, Now.Minutes()};
    }
  }

  std::vector<std::string> Findings() const override {
    std::vector<std::string> lines;
    for (auto& [cafe, last] : _last) lines.push_back(fmt::format("cafe {} was renovated {} times", cafe, last.first));
    return lines;
  }

 private:
  static constexpr double LeastMinutes = 8;  // played; a visit is three times as long

  std::map<int, std::pair<int, double>> _last;  // of each cafe: how often, and when
};
