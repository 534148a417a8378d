/*
 * Answers with charts and posts from the JSON files under server, changed so that they look
 * current. Chart moves repeating rows to their present turn and dates the charts that a list
 * names; Posts picks those of one kind that are due and moves repeating ones to their latest copy.
 * Both change only the copy they have read, and count from the moment that is passed in.
 */
#include "services/server_content.h"

namespace engine::ServerContent {
namespace {

constexpr auto ChartDate = "yyyyMMddHHmmss";
constexpr auto PacificOffset = std::chrono::hours(8);  // the time zone of the charts

std::string FileOf(const std::string& file) { return Files::ContentFolder() + "/server/" + file; }

std::optional<DateTime> DateIn(const Json& row, const std::string& key, const char* pattern) {
  auto value = row.find(key);
  return value == row.end() ? std::nullopt : DateTime::Parse(ReadText(*value), pattern, DateTime::Utc);
}

void Shift(Json& row, const std::string& key, const char* pattern, TimeSpan span) {
  if (auto date = DateIn(row, key, pattern)) row[key] = (*date + span).Text(pattern);
}

// At least 1, as WholeTurns divides by it.
TimeSpan Days(const Json& count) { return std::chrono::days(ReadWhole(count, 1, 10'000)); }

// Rounded down, also below zero.
int64_t WholeTurns(TimeSpan span, TimeSpan turn) { return span / turn - (span % turn < TimeSpan(0) ? 1 : 0); }

// A name with _Debug falls back to the chart without it, unless the debug chart has its own file.
std::string FileOfChart(std::string name) {
  constexpr std::string_view debug = "_Debug";
  auto place = name.find(debug);
  if (place != std::string::npos && !std::filesystem::exists(FileOf("charts/" + name + ".json")))
    name.erase(place, debug.size());
  return "charts/" + name + ".json";
}

bool Repeats(const Json& row) { return row.contains("RepeatDays"); }

void MoveToItsTurn(Json& row, DateTime pacificNow) {
  std::string prefix = row.contains("SaleEndDate") ? "Sale" : "";
  auto turn = Days(row["RepeatDays"]);
  // Puts the end after now, by at most one turn. With turns of 7 days, an end 3 days ago moves by
  // 0 + 1 turns to 4 days ahead; one 2 days ahead gets -1 + 1 and stays. The row needs a readable
  // end date, or value() throws.
  auto span = turn * (WholeTurns(pacificNow - DateIn(row, prefix + "EndDate", ChartDate).value(), turn) + 1);
  Shift(row, prefix + "StartDate", ChartDate, span);
  Shift(row, prefix + "EndDate", ChartDate, span);
  row.erase("RepeatDays");
}

// False if the chart cannot be read: the reply to the fetch then says what is wrong.
bool HasRepeatingRows(const std::string& chartName) try {
  return std::ranges::any_of(Read(FileOfChart(chartName)).at("rows"), Repeats);
} catch (const std::exception&) {
  return false;
}

DateTime LastWrite(const std::string& file) {
  std::error_code missing;
  auto written = std::chrono::file_clock::to_sys(std::filesystem::last_write_time(FileOf(file), missing));
  return DateTime::Of(1970, 1, 1) + std::chrono::duration_cast<TimeSpan>(written.time_since_epoch());
}

// When this changes, the game fetches the chart again. It changes with the file, and every day if rows repeat.
std::string UpdateDateOf(const std::string& chartName, DateTime pacificNow) {
  auto date = LastWrite(FileOfChart(chartName));
  // Today's date with the file's time of day: a file saved at 14:30 some days ago gives 14:30
  // today.
  if (HasRepeatingRows(chartName)) date = pacificNow.Midnight() + (date - date.Midnight());
  return date.Text(ServerTimeFormat);
}

void MoveToLatestCopy(Json& post, TimeSpan sinceFirst) {
  auto turn = Days(post["repeatDays"]);
  // The dates move by the same span, so a copy lives as long as the first post: after 16 days,
  // turns of 7 make 2, a shift of 14 days.
  for (auto key : {"inDate", "sentDate", "expirationDate"})
    Shift(post, key, ServerTimeFormat, turn * WholeTurns(sinceFirst, turn));
  post["author"] = "REPEAT";
}

}  // namespace

Json Read(const std::string& file) {
  if (auto content = Files::ReadContent("server/" + file)) return *content;
  throw std::runtime_error("the server has no " + file);
}

Json Chart(const std::string& name, DateTime now) {
  // Chart dates are parsed as if they were UTC, so now is moved to their zone instead: 05:00
  // becomes 21:00 of the day before.
  auto pacificNow = now - PacificOffset;
  auto chart = Read(FileOfChart(name));
  for (auto& row : chart.at("rows")) {
    if (Repeats(row)) MoveToItsTurn(row, pacificNow);
    if (row.contains("chartFileId")) row["updateDate"] = UpdateDateOf(ReadText(row.at("chartName")), pacificNow);
  }
  return chart;
}

Json InPlayersLanguage(Json row) {
  for (std::string key : {"title", "content"})
    if (auto own = key + "_" + Localization::LanguageCode(); row.contains(own)) row[key] = Json(row[own]);
  return row;
}

Json Posts(PostKind kind, DateTime now) {
  auto sent = Json::array();
  auto posts = Read("posts.json");
  for (auto& post : posts["postList"]) {
    auto first = DateIn(post, "sentDate", ServerTimeFormat);
    // A post without a type is an Admin one. Without a readable sentDate it counts as due and does
    // not repeat.
    if (ParseEnum<PostKind>(post.value("postType", "Admin")) != kind || (first && *first > now)) continue;
    if (first && post.contains("repeatDays")) MoveToLatestCopy(post, now - *first);
    sent.push_back(InPlayersLanguage(post));
  }
  return sent;
}

}  // namespace engine::ServerContent
