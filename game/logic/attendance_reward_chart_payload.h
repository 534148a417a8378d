#pragma once

#include "game/save/models/post.h"

// The daily rewards of a stamp card, as the server publishes them. A row that cannot be read is logged and left out.
struct AttendanceRewardChartPayload {
  std::string ChartName;
  std::map<int, std::vector<Item>> FreeRewardDict, PaidRewardDict;  // by day, from 1
  std::vector<RewardPayload> UnknownRewards;  // an item of the type None stands for each: its id is the place here

  AttendanceRewardChartPayload() = default;
  AttendanceRewardChartPayload(std::string chartName, const Json& chart);

  int RewardCount() const { return FreeRewardDict.empty() ? 0 : FreeRewardDict.rbegin()->first; }  // of days

 private:
  void AddRow(const Json& row);
};
