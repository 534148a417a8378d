#pragma once

// The simulated player's week: a long first evening, then three visits a day.
namespace WeekSchedule {

constexpr int Days = 7;
constexpr double FirstEveningMinutes = 150;
constexpr double VisitMinutes = 70. / 3;
constexpr std::chrono::hours Night{13}, Break{5};
constexpr std::array AwayBeforeVisits{Night, Break, Break};

}  // namespace WeekSchedule
