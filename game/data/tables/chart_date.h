#pragma once

namespace DataTable {
// Parses yyyyMMddHHmmss from a chart, in the time zone of `ServerClock::DateTimePstNow`. A date of another length is
// reported and corrected: a day alone means its midnight, anything shorter means now. A missing or invalid date throws.
DateTime ParseChartDate(std::optional<std::string> text);
}  // namespace DataTable
