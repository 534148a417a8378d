/*
 * Times the quests and counts the visits for which stories and orders are left waiting. Glance
 * adds up seconds for each current main quest and remembers which sudden quests were completed.
 * AfterVisit counts one more visit for whatever still waits, and complains at once when it is too
 * many. The verdict on the quests comes after the last day, from these counters together with the
 * final save. The counters are keyed by numbers and texts, so they outlive the game that is closed
 * between visits.
 */
#pragma once

#include "game/data/data_container.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/month/watcher.h"

// The player finishes every series of quests, and no quest, story or order takes too long.
class QuestWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    if (!IsInGame()) return;
    if (auto quest = QuestManager::Instance()->MainQuest()) _secondsOfQuest[quest->QuestIndex]++;
    // The first look at a quest creates its entry as false, so the size of the map is the number
    // of deadlines seen. Once true, an entry stays true.
    for (auto& quest : Saved()->SuddenQuestModels) _isSuddenQuestDone[quest->QuestEndDate.Ticks] |= quest->IsCompleted;
  }

  void AfterVisit() override {
    // These limits are in visits, of which each later day has three.
    constexpr int aDay = 3, twoDays = 6;
    for (int story : Saved::Stories()->GetUnwatchedMainStoryIndexAllCafe())
      if (DataContainer::Instance()->GetStoryInfo(StoryType::MainStory, 0, story)->IsForceWatch)
        ExpectSoon(fmt::format("the main story {}", story), aDay);
    for (auto& [cat, stories] : Saved::Stories()->UnlockedCatStoryIndexDict)
      for (int story : stories)
        if (!StoryManager::Instance()->HasWatchedStory(StoryType::CatStory, cat, story))
          ExpectSoon(fmt::format("story {} of cat {}", story, cat), aDay);
    for (int order : Saved()->GetSpecialOrderQuestFromAllCafe()) ExpectSoon(fmt::format("order {}", order), twoDays);
  }

  void AfterLastDay() override {
    ExpectMainQuestsDone();
    ExpectMissionsDone();
    // Doubling avoids a rounded half: 4 of 7 pass, as 8 >= 7, but 3 of 7 do not.
    EXPECT_GE(SuddenQuestsDone() * 2, _isSuddenQuestDone.size())
        << "at least half of the sudden quests can be done in time";
    EXPECT_GE(SuddenQuestsDone(), Now.Day) << "there is one for each day";
  }

  std::vector<std::string> Findings() const override {
    constexpr int worthTelling = 300;
    std::vector lines = {fmt::format("sudden quests: {} of {} done", SuddenQuestsDone(), _isSuddenQuestDone.size())};
    for (auto [quest, seconds] : _secondsOfQuest)
      if (seconds > worthTelling) lines.push_back(fmt::format("main quest {} took {} minutes", quest, seconds / 60));
    return lines;
  }

 private:
  static constexpr int LongestQuestMinutes = 175;  // of play, two days and a half: luck can stretch the last quests
  static constexpr int Harbour = 3;                // from here on, quests pause while the player completes older cafes

  static Ref<QuestDataModel> Saved() { return Saved::Quests(); }

  size_t SuddenQuestsDone() const { return std::ranges::count(_isSuddenQuestDone | std::views::values, true); }

  // In the newest cafe, the last quest may still be open: it asks for the next cafe.
  void ExpectMainQuestsDone() {
    // Cafes are taken to be numbered from 0 without gaps, so with three cafes the newest is 2.
    int newest = Saved::Cafes()->CafeModelDict.Count() - 1;
    for (auto& [cafe, quests] : DataContainer::Instance()->MainQuestDict) {
      if (cafe > newest || Now.IsYoung(cafe)) continue;
      auto current = Saved()->MainQuestIndexDict.Find(cafe);
      auto isCollected = Saved()->IsMainQuestsCollectedDict.Find(cafe);
      // The quests of a cafe are keyed by their order, counted from 1, so the size is the key of
      // the last one.
      auto& last = quests.at(std::ssize(quests));
      bool isOnTheWay = cafe == newest && last.QuestType == MainQuestType::OpenCafe;
      // The last quest must be the current one, and its series collected unless it is still
      // waiting for the next cafe. A cafe without an entry fails and is reported as stopped at 0.
      EXPECT_TRUE(current && *current == last.QuestIndex && (isOnTheWay || (isCollected && *isCollected)))
          << "the quests of cafe " << cafe << " stopped at " << (current ? *current : 0);
      // The open last quest is left out, because its time depends on when the next cafe opens.
      for (auto& [order, quest] : quests)
        if (!isOnTheWay || order != last.Order) ExpectSoonDone(quest);
    }
  }

  void ExpectSoonDone(const DataTable::MainQuest& quest) {
    // A quest that no glance saw counts as 0 seconds and passes. The division drops the rest, so
    // 175 minutes and 59 seconds still pass.
    if (quest.CafeId < Harbour)
      EXPECT_LE(_secondsOfQuest[quest.QuestIndex] / 60, LongestQuestMinutes) << "quest " << quest.QuestIndex;
  }

  static void ExpectMissionsDone() {
    auto quests = QuestManager::Instance();
    for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
      EXPECT_TRUE(quests->IsOnboardingQuestMissionGranted(index)) << "the mission " << EnumName(mission.QuestType);
    EXPECT_TRUE(quests->IsFinishedOnboardingQuest()) << "the presents of the three days";
  }

  // Call this after each visit in which `what` was waiting for the player.
  void ExpectSoon(const std::string& what, int visits) {
    // The text is the key, so it must be the same after every visit. With a limit of 3, the fourth
    // call complains. The count is never reset.
    if (++_visitsWaited[what] > visits) Complain(fmt::format("{} waits for more than {} visits", what, visits));
  }

  std::map<int, int> _secondsOfQuest;
  std::map<int64_t, bool> _isSuddenQuestDone;  // by its deadline
  std::map<std::string, int> _visitsWaited;
};
