#pragma once

#include "game/data/tables/row.h"

// Rows with a text as key form groups: rows whose keys have the same beginning belong together.
namespace DataTable {
// Several items in one.
struct ItemPack : Row {
  int Index = 0;
  ItemType RewardType_0{}, RewardType_1{}, RewardType_2{}, RewardType_3{}, RewardType_4{};
  ItemType RewardType_5{}, RewardType_6{}, RewardType_7{}, RewardType_8{}, RewardType_9{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0, RewardAmount_2 = 0, RewardAmount_3 = 0, RewardAmount_4 = 0;
  int RewardAmount_5 = 0, RewardAmount_6 = 0, RewardAmount_7 = 0, RewardAmount_8 = 0, RewardAmount_9 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0, RewardIndex_2 = 0, RewardIndex_3 = 0, RewardIndex_4 = 0;
  int RewardIndex_5 = 0, RewardIndex_6 = 0, RewardIndex_7 = 0, RewardIndex_8 = 0, RewardIndex_9 = 0;

  std::vector<::Item> RewardItems;
  int GetKey();
};

struct ChestReward : Row {
  int Key = 0;  // the thousands are the rarity of the chest
  ItemType RewardType{};
  int RewardAmount = 0, RewardIndex = 0;
  std::string Percentage;    // unused
  uint32_t Probability = 0;  // weight

  ::Item RewardItem;
  int GetKey();
};

struct PostReward : Row {
  std::string Key;
  ItemType RewardType{};
  int RewardAmount = 0, RewardIndex = 0;

  std::vector<::Item> RewardItems;  // one or none
  std::string GetKey();
};

struct AttendanceReward : PostReward {};

// What a mentor gets for the number of mentees.
struct MentoringHonorReward : PostReward {
  struct Constant {
    static constexpr const char *FirstReward = "HonorReward_1", *SecondReward = "HonorReward_2",
                                *ThirdReward = "HonorReward_3", *FourthReward = "HonorReward_4",
                                *FifthReward = "HonorReward_5", *SixthReward = "HonorReward_6";
  };
};

struct MentoringGachaReward : Row {
  int Key = 0;
  ItemType RewardType{};
  int RewardAmount = 0, RewardIndex = 0;
  std::string Percentage;    // as the player reads it
  uint32_t Probability = 0;  // weight

  std::optional<::Item> RewardItem;
  int GetKey();
};
}  // namespace DataTable
