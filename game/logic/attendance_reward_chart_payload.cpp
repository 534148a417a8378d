/*
 * Sorts the rows of a server chart into free and paid items by day, reading each row on its own,
 * so that a bad one costs a single present and not the whole card.
 */
#include "game/logic/attendance_reward_chart_payload.h"

#include "game/save/unknown_gifts.h"

namespace {

// A cell may be text or a bare number: "7" and 7 both give 7.
std::string TextOf(const Json& cell) { return cell.is_string() ? cell.get<std::string>() : cell.dump(); }

}  // namespace

AttendanceRewardChartPayload::AttendanceRewardChartPayload(std::string chartName, const Json& chart)
    : ChartName(std::move(chartName)) {
  if (!chart.contains("rows")) return;
  for (auto& row : chart["rows"]) {
    try {
      AddRow(row);
    } catch (const std::exception& error) {
      Log::Error("[Attendance] {}: the row {} is left out: {}", ChartName, row.dump(), error.what());
    }
  }
}

// The key is "p3" for the paid reward of the third day; any other letter means the free one.
void AttendanceRewardChartPayload::AddRow(const Json& row) {
  constexpr int longestCard = 366;
  auto key = TextOf(row.at("Key"));
  int day = std::stoi(key.substr(1));
  if (day < 1 || day > longestCard) throw std::out_of_range("no card has such a day");
  auto type = TextOf(row.at("RewardType"));
  auto amount = Json::parse(TextOf(row.at("RewardAmount"))).get<double>();
  int index = std::stoi(TextOf(row.at("RewardIndex")));
  RewardPayload reward{type, index, static_cast<int>(amount)};
  // Reached only after the cells are parsed, so a broken row adds no empty day that would lengthen
  // the card.
  auto& rewards = (key.starts_with('p') ? PaidRewardDict : FreeRewardDict)[day];
  if (UnknownGifts::ItemOf(reward)) {
    rewards.emplace_back(type, amount, index);
  } else {
    rewards.emplace_back(ItemType::None, 1, static_cast<int>(UnknownRewards.size()));
    UnknownRewards.push_back(reward);
  }
}
