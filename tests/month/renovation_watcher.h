#pragma once

#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/month/watcher.h"

// Renovating must stay a decision: even a greedy player cannot renovate the same cafe again within minutes. Only the
// first renovation of a visit may come at once, paid from the cold brew.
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
  std::map<int, double> _inThisVisit;  // in minutes of play, by cafe
  std::vector<std::string> _renovations;
};
