/*
 * Measures the pace of a long game: when each milestone is reached and how long the player goes
 * without buying. Glance counts seconds and, at every tenth, looks at the milestones and calls
 * WatchPurchases, which may complain or end the run with an exception. AfterLastDay holds the
 * results against the plan, and Findings turns them into lines to read. The counters are right
 * only if Glance is called once for each second played.
 */
#pragma once

#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "tests/week/watcher.h"

// What is new comes when it should, a third sooner or later, and the player never waits long for its next purchase.
// GameTest.TheFirstHourKeepsItsPace has the milestones before these.
class PaceWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 10;  // seconds
    // Both counters come before the return below; behind it they would grow only once in ten
    // seconds.
    if (IsInGame() && UINavigation::IsCurrent(WindowName::Home)) _idleSeconds++;
    if (IsFirstHour() && UINavigation::IsCurrent(WindowName::Story)) _talkOfFirstHour++;
    if (Now.Seconds % often != 0 || !IsInGame()) return;
    // The first sighting stays: a milestone that has its time is not asked again, even if its
    // condition stops being true.
    for (auto& milestone : _milestones)
      if (!milestone.ReachedAt && milestone.IsReached()) milestone.ReachedAt = Now;
    WatchPurchases();
  }

  void AfterLastDay() override {
    // A third either way: 55 minutes allow about 37 to 73, and 520 allow about 347 to 693. A
    // milestone that was never reached is not skipped but compared as a default PlayTime.
    for (auto& milestone : _milestones)
      EXPECT_NEAR(milestone.ReachedAt.value_or(PlayTime()).Minutes(), milestone.Minutes, milestone.Minutes / 3)
          << milestone.What;
    EXPECT_LE(_longestWaitOfFirstHour, LongestEarlyWait);
    EXPECT_LE(_talkOfFirstHour, LongestEarlyTalk);
    EXPECT_TRUE(GameLogic::Cafe().CalculateCoinIncomePerSecond(Parlour).HasValue());
  }

  std::vector<std::string> Findings() const override {
    std::vector lines = {fmt::format("longest wait for a purchase in the first hour: {} s", _longestWaitOfFirstHour),
                         fmt::format("stories in the first hour: {} s", _talkOfFirstHour)};
    for (auto& [minutes, what, isReached, reachedAt] : _milestones)
      lines.push_back(reachedAt ? fmt::format("{}: minute {:.0f} of day {}, planned {}", what, reachedAt->Minutes(),
                                              reachedAt->Day, minutes)
                                : what + ": never");
    for (auto [day, seconds] : _longestWaitOfDay)
      lines.push_back(fmt::format("longest wait for a purchase on day {}: {} s", day, seconds));
    return lines;
  }

 private:
  using IsThere = std::function<bool()>;

  static constexpr int Bakery = 1, Parlour = 2;
  static constexpr int Chocolate = 10002, Strawberry = 10003, CreamCheese = 10004, Caramel = 10005;
  static constexpr int CakeOven = 20200, Bathtub = 30002;
  static constexpr int LongestEarlyWait = 200;  // seconds on the home screen: two and a half minutes, and a third
  static constexpr int LongestEarlyTalk = 150;  // seconds: two minutes, and a quarter
  static constexpr int LongestWait = 900;       // seconds anywhere, also in windows, the roastery and the dice game

  struct Milestone {
    double Minutes;  // played: the first evening has 150, each later day 70
    std::string What;
    IsThere IsReached;
    std::optional<PlayTime> ReachedAt = {};
  };

  bool IsFirstHour() const { return Now.Minutes() <= 60; }
  static auto& Towers() { return Saved::Towers()->TowerModelDict; }

  // Returns a question, not an answer: the function keeps copies of the numbers and searches the
  // towers on each call, so it can be made before such a tower exists. The other helpers below
  // work alike.
  static IsThere Built(int index, int subIndex = 0, int cafe = Bakery) {
    return [=] {
      return std::ranges::any_of(Towers(), [=](auto& tower) {
        return tower.CafeIndex == cafe && tower.TowerIndex == index && tower.TowerSubIndex == subIndex;
      });
    };
  }
  static IsThere Open(ContentType content) {
    return [=] { return GameLogic::Content().IsContentUnlocked(content); };
  }
  static IsThere MissionsDone(int day) {
    return [=] { return QuestManager::Instance()->IsOnboardingQuestFinalRewardGranted(day); };
  }
  static IsThere Renovated(int cafe) {
    return [=] { return GameLogic::Cafe().GetPrestigeCount(cafe) > 0; };
  }

  // Levels and mice, in all cafes.
  void WatchPurchases() {
    // Purchases are told from one sum: two towers with levels 3 and 5 and 2 workers each give 12.
    // Any change since the last look counts as buying, and several at once count as one.
    int bought = 0;
    for (auto& tower : Towers()) bought += tower.Level + tower.WorkerCount;
    // Stores the new sum and compares the old one in a single step, so the next look starts from
    // here.
    if (std::exchange(_bought, bought) != bought) {
      _lastPurchase = Now.Seconds;
      _idleSeconds = 0;
    }
    // Two measures: this wait runs on in all windows, while _idleSeconds grows only at home. After
    // 400 seconds elsewhere and 100 at home, the wait is 500 but the idle time 100, still within
    // the limit for the first hour.
    int wait = Now.Seconds - _lastPurchase;
    _longestWaitOfDay[Now.Day] = std::max(_longestWaitOfDay[Now.Day], wait);
    if (IsFirstHour()) _longestWaitOfFirstHour = std::max(_longestWaitOfFirstHour, _idleSeconds);
    // Beyond 900 seconds it complains and the game goes on; beyond 1800 the exception ends it.
    if (wait > LongestWait) Complain(fmt::format("a long stretch of day {} goes by without a purchase", Now.Day));
    if (wait > 2 * LongestWait) throw std::runtime_error("the player is stuck: the rest would tell nothing");
  }

  // Each entry is checked by itself, so the order of the list does not matter. The functions are
  // made together with the watcher, but they first look at the save when Glance calls them.
  std::vector<Milestone> _milestones = {
      {55, "strawberry", Built(Strawberry)},
      {58, "cat book", Open(ContentType::CatBook)},
      {68, "photo app", Open(ContentType::PhotoApp)},
      {72, "second water tap", Built(TowerId::Water, 1)},
      {75, "signboard", Open(ContentType::Logo)},
      {95, "cakes", Built(CakeOven)},
      {103, "roastery", Open(ContentType::Roasting)},
      {116, "cheesecake", Built(CreamCheese)},
      {105, "the missions of the first day", MissionsDone(1)},
      {150, "bathtub", Built(Bathtub)},
      {185, "skins", Open(ContentType::Skin)},
      {200, "caramel", Built(Caramel)},
      {210, "the missions of the second day", MissionsDone(2)},
      {240, "second milk", Built(TowerId::Milk, 1)},
      {295, "second chocolate", Built(Chocolate, 1)},
      {330, "interiors", Open(ContentType::Interior)},
      {330, "first renovation", Renovated(Bakery)},
      {340, "the third cafe", Built(TowerId::Drip, 0, Parlour)},
      {345, "the missions of the third day", MissionsDone(3)},
      {520, "its renovation", Renovated(Parlour)},
  };
  // Starts at zero, so the first look that finds levels or workers counts as a purchase and the
  // wait begins there.
  int _bought = 0;
  int _lastPurchase = 0;
  int _idleSeconds = 0;  // at home, since then
  int _longestWaitOfFirstHour = 0;
  int _talkOfFirstHour = 0;
  std::map<int, int> _longestWaitOfDay;
};
