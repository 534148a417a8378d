/*
 * Stamps the play time at which each planned milestone first holds, and counts the early seconds
 * in which the player waits on a story line. Glance fills both while the game runs. After the last
 * day the stamps are held against the plan, and Findings lists them even if the test passes. A
 * milestone is a predicate that reads the save afresh whenever it is called, so it must only be
 * asked while the game is loaded.
 */
#pragma once

#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/story_window_context.h"
#include "tests/month/watcher.h"

// The player reaches each milestone at its planned time, give or take a third.
// GameTest.TheFirstHourKeepsItsPace has the milestones before these.
class PaceWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 10;  // seconds
    // This stands before the ten-second filter, because the sum grows by one for each second and
    // would otherwise come out ten times too small.
    if (Now.IsFirstHour() && WaitsForTalk()) _talkOfFirstHour++;
    if (Now.Seconds % often != 0 || !IsInGame()) return;
    // The first success is kept as a copy of the clock and the predicate is not asked again, so a
    // milestone that later stops holding keeps its time.
    for (auto& milestone : _milestones)
      if (!milestone.ReachedAt && milestone.IsReached()) milestone.ReachedAt = Now;
  }

  void AfterLastDay() override {
    // A milestone that was never reached counts as minute 0, which is further from the plan than a
    // third and so fails. For the strawberry at 55, about 36.7 to 73.3 passes.
    for (auto& milestone : _milestones)
      EXPECT_NEAR(milestone.ReachedAt.value_or(PlayTime()).Minutes(), milestone.Minutes, milestone.Minutes / 3)
          << milestone.What;
    EXPECT_LE(_talkOfFirstHour, LongestEarlyTalk);
    EXPECT_TRUE(GameLogic::Cafe().YieldPerSecond(ItemType::Coin, Parlour).HasValue());
  }

  std::vector<std::string> Findings() const override {
    std::vector lines = {fmt::format("stories in the first hour: {} s", _talkOfFirstHour)};
    // The minute counts from the start of all play, not from the start of that day.
    for (auto& [minutes, what, isReached, reachedAt] : _milestones)
      lines.push_back(reachedAt ? fmt::format("{}: minute {:.0f} of day {}, planned {}", what, reachedAt->Minutes(),
                                              reachedAt->Day, minutes)
                                : what + ": never");
    return lines;
  }

 private:
  using IsThere = std::function<bool()>;

  static constexpr int Bakery = 1, Parlour = 2;
  static constexpr int Chocolate = 10002, Strawberry = 10003, CreamCheese = 10004, Caramel = 10005;
  static constexpr int CakeOven = 20200, Bathtub = 30002;
  static constexpr int LongestEarlyTalk = 80;  // seconds; reading takes as long again

  struct Milestone {
    double Minutes;  // of play: the first evening has 150, each later day 70
    std::string What;
    IsThere IsReached;
    std::optional<PlayTime> ReachedAt = {};
  };

  // Counts only while a line is still being written. After that, the time depends on when the player happens to tap.
  static bool WaitsForTalk() {
    // The context is only asked for when the story window is the current one.
    return UINavigation::IsCurrent(WindowName::Story) && !ContextOf<StoryWindowContext>()->IsNextVisible.Get();
  }

  static auto& Towers() { return Saved::Towers()->TowerModelDict; }

  // The lambda captures plain numbers and looks up the towers on each call, so it stays valid when
  // the game is closed and loaded again between visits.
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

  // Times are in minutes of total play: 185 is 35 minutes into the second day, and 520 is 20
  // minutes into the seventh, as six days make 150 + 5 * 70 = 500.
  std::vector<Milestone> _milestones = {
      {55, "strawberry", Built(Strawberry)},
      {58, "cat book", Open(ContentType::CatBook)},
      {68, "photo app", Open(ContentType::PhotoApp)},
      {72, "second water tap", Built(TowerId::Water, 1)},
      {75, "signboard", Open(ContentType::Logo)},
      {80, "cakes", Built(CakeOven)},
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
  int _talkOfFirstHour = 0;
};
