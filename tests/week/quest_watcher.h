/*
 * Tallies quests while a week is played and judges them once it is over. Glance fills two maps,
 * time per main quest and a done flag per sudden quest. AfterLastDay holds these maps and the save
 * against the tables of quests, orders and stories, and Findings turns the same maps into lines of
 * text. AfterLastDay also erases the entry of the quest left open, so Findings tells of that quest
 * only if it is asked earlier.
 */
#pragma once

#include "game/data/data_container.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/week/watcher.h"

// Every line of quests comes to its end, and no main quest holds its line up for too long.
class QuestWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  // One glance in the game counts as one second, so the minutes below hold only if this is called
  // once per second of play.
  void Glance() override {
    if (!IsInGame()) return;
    if (auto quest = QuestManager::Instance()->MainQuest()) _secondsOfQuest[quest->QuestIndex]++;
    // The flag stays set once a glance has seen the quest completed, whatever the save says later.
    // Quests with the same deadline share one entry.
    for (auto& quest : Saved()->SuddenQuestModels) _isSuddenQuestDone[quest->QuestEndDate.Ticks] |= quest->IsCompleted;
  }

  void AfterLastDay() override {
    ExpectMainQuestsDone();
    ExpectMissionsDone();
    ExpectStoriesSeen();
    EXPECT_EQ(Saved()->GetSpecialOrderQuestFromAllCafe(), std::set<int>()) << "special orders are still open";
    EXPECT_EQ(QuestManager::Instance()->GetClearedSpecialOrderCount(), OrdersPosted());
    // Doubling avoids the rounding of a division: of 7 quests 4 must be done, while 7 / 2 would
    // let 3 pass.
    EXPECT_GE(SuddenQuestsDone() * 2, _isSuddenQuestDone.size()) << "most sudden quests can be done in their time";
    EXPECT_GE(SuddenQuestsDone(), Now.Day) << "and they come every day";
  }

  std::vector<std::string> Findings() const override {
    constexpr int worthTelling = 300;
    std::vector lines = {fmt::format("sudden quests: {} of {} done", SuddenQuestsDone(), _isSuddenQuestDone.size())};
    // Minutes are rounded down: 300 seconds are not told, 359 are told as 5 minutes.
    for (auto [quest, seconds] : _secondsOfQuest)
      if (seconds > worthTelling) lines.push_back(fmt::format("main quest {} took {} minutes", quest, seconds / 60));
    return lines;
  }

 private:
  static constexpr int LongestQuestMinutes = 105;  // played, a day and a half: the late ones wait for the cold brew

  static Ref<QuestDataModel> Saved() { return Saved::Quests(); }

  size_t SuddenQuestsDone() const { return std::ranges::count(_isSuddenQuestDone | std::views::values, true); }

  // The week ends on the way from the third cafe to the fourth: that quest stays open.
  static constexpr int LastCafe = 2;

  void ExpectMainQuestsDone() {
    for (auto& [cafe, quests] : DataContainer::Instance()->MainQuestDict) {
      if (cafe > LastCafe) continue;
      auto current = Saved()->MainQuestIndexDict.Find(cafe);
      auto isCollected = Saved()->IsMainQuestsCollectedDict.Find(cafe);
      // The quests of a cafe are keyed from 1 without gaps, so their count is also the key of the
      // last one.
      int last = quests.at(std::ssize(quests)).QuestIndex;
      // Cafes 0 and 1 must have their quests collected too; cafe 2 only has to stand at its last
      // quest.
      EXPECT_TRUE(current && *current == last && (cafe == LastCafe || (isCollected && *isCollected)))
          << "the quests of cafe " << cafe << " stand at " << (current ? *current : 0);
      // Its clock runs until the week ends, so it has to go before the limit is checked below.
      if (cafe == LastCafe) _secondsOfQuest.erase(last);
    }
    // In whole minutes, so up to 6359 seconds still pass as 105.
    for (auto [quest, seconds] : _secondsOfQuest) EXPECT_LE(seconds / 60, LongestQuestMinutes) << "quest " << quest;
  }

  static void ExpectMissionsDone() {
    auto quests = QuestManager::Instance();
    for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
      EXPECT_TRUE(quests->IsOnboardingQuestMissionGranted(index)) << "the mission " << EnumName(mission.QuestType);
    EXPECT_TRUE(quests->IsFinishedOnboardingQuest()) << "the presents of the three days";
  }

  // Counts the posts in the saved feeds that carry a quest; a QuestIndex of 0 means the post has
  // none.
  static int OrdersPosted() {
    return std::ranges::count_if(DataContainer::Instance()->CatBookDict, [](auto& post) {
      return post.second.QuestIndex && Saved::Stories()->CatBookFeeds.contains(post.first);
    });
  }

  // But for the hints, which only come with a window. The cats have more to tell than a week can hold.
  static bool IsDue(const StoryInfo& story) {
    auto condition =
        DataContainer::Instance()->GetStoryUnlockCondition(story.StoryType, story.StoryTypeParam, story.StoryIndex);
    // The condition matters to main stories only. Other stories are due once the save lists them
    // as unlocked.
    if (story.StoryType == StoryType::MainStory) return story.IsForceWatch && condition->CafeId <= LastCafe;
    return Saved::Stories()->GetUnlockedCatStoryIndex(story.StoryTypeParam).contains(story.StoryIndex);
  }
  static void ExpectStoriesSeen() {
    for (auto& [type, stories] : DataContainer::Instance()->StoryInfoDict)
      for (auto& [key, story] : stories) {
        if (!IsDue(story)) continue;
        EXPECT_TRUE(StoryManager::Instance()->HasWatchedStory(type, story.StoryTypeParam, story.StoryIndex))
            << EnumName(type) << " " << key;
      }
  }

  std::map<int, int> _secondsOfQuest;
  std::map<int64_t, bool> _isSuddenQuestDone;  // by its deadline
};
