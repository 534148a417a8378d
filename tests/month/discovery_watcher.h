/*
 * Records when each sight is first seen and judges the collection after the last day. Glance fills
 * the map during play, AfterLastDay compares it with the landmarks, the month's sights and the
 * tables, and Findings turns it into lines for the diary.
 */
#pragma once

#include "tests/month/sights.h"
#include "tests/month/watcher.h"

// The player finds everything that a month offers, and reaches each landmark on its planned day, give or take a third.
class DiscoveryWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 10;  // seconds
    if (Now.Seconds % often != 0 || !IsInGame()) return;
    // An existing entry is left alone, so the time stays that of the first meeting.
    for (auto& sight : SeenSights()) _found.try_emplace(sight, Now);
  }

  void AfterLastDay() override {
    ExpectLandmarks();
    for (auto& [kind, index] : SightsOfMonth())
      EXPECT_TRUE(_found.contains({kind, index})) << EnumName(kind) << " " << index << " was never found";
    auto tables = DataContainer::Instance();
    ExpectShare(Look, tables->SkinDict, 1 / 3., IsDrawn);
    ExpectShare(Manager, tables->ManagerDict, 2 / 3.);
  }

  std::vector<std::string> Findings() const override {
    std::vector<std::string> lines;
    for (auto& [sight, time] : _found)
      lines.push_back(fmt::format("{} {} is met: {}", EnumName(sight.first), sight.second, time.Text()));
    return lines;
  }

 private:
  using enum SightKind;

  static constexpr int FifthLamp = 4800;
  static inline const std::map<Sight, int> DayOfLandmark = {
      {{Cafe, 2}, 3},       {{Cafe, 3}, 8},        {{Cafe, 4}, 15},       {{GrownFloor, 1}, 3},
      {{GrownFloor, 2}, 7}, {{GrownFloor, 3}, 13}, {{GrownFloor, 4}, 20}, {{MainStory, FifthLamp}, 22}};

  void ExpectLandmarks() const {
    for (auto& [sight, day] : DayOfLandmark) {
      auto found = _found.find(sight);
      // A landmark that was never found counts as day 0, which lies outside each tolerance. Day 3
      // allows 2 to 4, and day 22 allows 15 to 29.
      EXPECT_NEAR(found == _found.end() ? 0 : found->second.Day, day, std::max(1, day / 3))
          << EnumName(sight.first) << " " << sight.second;
    }
  }

  template <class Rows>
  using Test = std::function<bool(const typename Rows::mapped_type&)>;

  // Without isMeant each row counts. The share is not rounded: of 10 managers two thirds are 6.67,
  // so 7 have to be found.
  template <class Rows>
  void ExpectShare(SightKind kind, const Rows& rows, double share, const Test<Rows>& isMeant = {}) const {
    int all = 0, found = 0;
    for (auto& [index, row] : rows)
      if (!isMeant || isMeant(row)) all++, found += _found.contains({kind, index});
    EXPECT_GE(found, all * share) << "of the kind " << EnumName(kind);
  }

  std::map<Sight, PlayTime> _found;
};
