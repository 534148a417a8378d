#pragma once

namespace DataTable {
// Reads yyyyMMddHHmmss from a chart, a time of `ServerClock::DateTimePstNow`. One of another length is reported and
// mended: a day alone means its midnight, less than a day means now. A missing or impossible date throws.
DateTime ParseChartDate(std::optional<std::string> text);
}  // namespace DataTable
