#pragma once

#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/month/watcher.h"

// A renovation is a decision, not a button that is held: however greedy the player, the same cafe's next one takes
// time. What has gathered in the cold brew may bring the first one of a visit at once.
class RenovationWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    if (!IsInGame()) return;
    for (auto& cafe : Saved::Cafes()->CafeModelDict)
      if (std::exchange(_counts[cafe.Index], cafe.PrestigeCount) < cafe.PrestigeCount) NoteRenovation(cafe.Index);
  }

  void AfterVisit() override { _inThisVisit.clear(); }

  std::vector<std::string> Findings() const override { return _renovations; }

 private:
  static constexpr double LeastMinutes = 8;  // a visit is three times as long

  void NoteRenovation(int cafe) {
    _renovations.push_back(fmt::format("cafe {} is renovated: {}", cafe, Now.Text()));
    auto last = _inThisVisit.find(cafe);
    if (last != _inThisVisit.end() && Now.Minutes() - last->second < LeastMinutes)
      Complain(fmt::format("cafe {} is renovated again after {:.0f} minutes", cafe, Now.Minutes() - last->second));
    _inThisVisit[cafe] = Now.Minutes();
  }

  std::map<int, int> _counts;
  std::map<int, double> _inThisVisit;  // when
  std::vector<std::string> _renovations;
};
