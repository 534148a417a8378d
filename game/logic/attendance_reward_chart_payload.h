#pragma once

#include "game/save/models/post.h"

// The daily rewards of a stamp card, as the server publishes them. Rows that cannot be read are logged and skipped.
struct AttendanceRewardChartPayload {
  std::string ChartName;
  std::map<int, std::vector<Item>> FreeRewardDict, PaidRewardDict;  // by day, from 1
  std::vector<RewardPayload> UnknownRewards;  // the lists have an item of type None for each; its id is the index here

  AttendanceRewardChartPayload() = default;
  AttendanceRewardChartPayload(std::string chartName, const Json& chart);

  int RewardCount() const { return FreeRewardDict.empty() ? 0 : FreeRewardDict.rbegin()->first; }  // of days

 private:
  void AddRow(const Json& row);
};
