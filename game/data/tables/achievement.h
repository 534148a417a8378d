#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
// What is counted. Each type has a track of steps, and the index of its first step as value.
ENUM(AchievementType, SellProduct = 10000, HireWorker = 11000, Roasting = 12000, ReachMaxFame = 13000,
     CollectTip = 14000, CollectCheeseBox = 15000, CollectDutch = 16000, UseGachaTicket = 17000, CollectManager = 18000,
     CollectBeanCard = 19000)

// A step of a track. The thousands of the index are the track. The next step has the next index or, if there is none,
// the next full hundred.
struct Achievement : Row {
  using Type = DataTable::AchievementType;

  int Index = 0;
  DataTable::AchievementType AchievementType{};
  int Condition = 0;
  int Level = 0;
  int Grade = 0;  // of the trophy; `LastGrade` ends the track
  ItemType RewardType_0{}, RewardType_1{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0;

  std::vector<::Item> AchievementRewards;
  int GetKey();
};

struct AchievementTrophy : Row {
  int Index = 0;

  int GetKey() { return Index; }
};
}  // namespace DataTable

// A track is identified by the index of its first step.
constexpr int TrackOf(DataTable::AchievementType type) { return static_cast<int>(type); }
constexpr int TrackOfAchievement(int index) { return index / 1000 * 1000; }  // takes a step or a trophy
constexpr int GradeOfTrophy(int trophyIndex) { return trophyIndex % 1000; }

// The steps of a track have a hundred indexes for each grade of its trophy.
constexpr int StepsPerGrade = 100, LastGrade = 4;
constexpr int LastStepOfTrack(int track) { return track + LastGrade * StepsPerGrade; }
constexpr int FirstStepOfTrophy(int trophyIndex) {
  return TrackOfAchievement(trophyIndex) + GradeOfTrophy(trophyIndex) * StepsPerGrade;
}
