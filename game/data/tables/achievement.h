#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(AchievementType, SellProduct, HireWorker, Roasting, ReachMaxFame, CollectTip, CollectCheeseBox, CollectDutch,
     UseGachaTicket, CollectManager, CollectBeanCard)

// A step of a track. The thousands of the index are the track; after a step comes the next index or, without one, the
// next full hundred.
struct Achievement : Row {
  using Type = DataTable::AchievementType;

  int Index = 0;
  DataTable::AchievementType AchievementType{};
  int Condition = 0;
  int Level = 0;
  int Grade = 0;  // of the trophy; 4 ends the track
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

// The tracks, each by the index of its first step.
namespace AchievementTrack {
constexpr int SellProduct = 10000;
constexpr int HireWorker = 11000;
constexpr int Roasting = 12000;
constexpr int ReachMaxFame = 13000;
constexpr int CollectTip = 14000;
constexpr int CollectCheeseBox = 15000;
constexpr int CollectDutch = 16000;
constexpr int UseGachaTicket = 17000;
constexpr int CollectManager = 18000;
constexpr int CollectBeanCard = 19000;
}  // namespace AchievementTrack

// The track of a step or of a trophy.
constexpr int TrackOfAchievement(int index) { return index / 1000 * 1000; }
constexpr int LastStepOfTrack(int track) { return track + 400; }
constexpr int GradeOfTrophy(int trophyIndex) { return trophyIndex % 1000; }
