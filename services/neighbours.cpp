/*
 * Keeps the invented players in the same accounts, rows and facts as the real ones. LiveUntil
 * works out their counts afresh from the days since they moved in, while Greet compares a player's
 * last sign-in with today and may raise one count. Both note the sign-in as a fact, which
 * LastLogin reads.
 */
#include "services/neighbours.h"

#include "services/server_content.h"

namespace engine::Neighbours {
namespace {

std::string LoginKey(const std::string& inDate) { return "login/" + inDate; }

std::optional<DateTime> Moment(const std::string& text) {
  return DateTime::Parse(text, ServerTimeFormat, DateTime::Utc);
}

// Its id is the time at which it moved in. None if a real player had the name first.
std::optional<std::string> FindOrMoveIn(GameServerStore& store, const Json& player) {
  auto nickname = ReadText(player.at("nickname"));
  // Asked before the accounts are searched: a neighbour that has moved in holds its nickname there
  // and would be taken for a real player.
  if (auto known = store.Fact("neighbour/" + nickname); !known.empty()) return known;
  if (store.FindAccount("nickname", nickname)) return {};
  auto inDate = store.AddAccount().InDate;
  store.SetAccount(inDate, "nickname", nickname);
  store.SetAccount(inDate, "guest", "");
  store.Insert(UserTable, inDate, player.at(UserTable));
  store.Insert(MentoringTable, inDate, player.at(MentoringTable));
  store.SetFact("neighbour/" + nickname, inDate);
  return inDate;
}

}  // namespace

void LiveUntil(GameServerStore& store, DateTime now) {
  auto players = ServerContent::Read("players.json");
  for (auto& player : players.at("rows")) {
    auto inDate = FindOrMoveIn(store, player);
    if (!inDate) continue;
    // Counts midnights, not spans of 24 hours: moved in at 23:50, a neighbour has 1 day at 00:10.
    // Counts are set, not added to (5 days of 3 make 15), so a second call on the same day changes
    // nothing.
    auto days = std::max<int64_t>(0, (now.Midnight() - Moment(*inDate).value().Midnight()) / std::chrono::days(1));
    auto counts = Json::object();
    for (auto& [column, daily] : player.at("daily").items()) counts[column] = days * daily.get<int64_t>();
    for (auto& row : store.Rows(MentoringTable, *inDate, 1))
      store.Update(MentoringTable, *inDate, row["inDate"], counts);
    store.SetFact(LoginKey(*inDate), now.Text(ServerTimeFormat));
  }
}

void Greet(GameServerStore& store, const std::string& inDate, DateTime now) {
  // Read before the next line overwrites it, or every sign-in would seem to follow one from today.
  // The first sign-in ever has no last one and brings nobody.
  auto last = Moment(LastLogin(store, inDate));
  store.SetFact(LoginKey(inDate), now.Text(ServerTimeFormat));
  if (!last || last->Midnight() >= now.Midnight()) return;
  for (auto& row : store.Rows(MentoringTable, inDate, 1)) {
    try {
      if (ReadWhole(row.value("rg_mt_cnt", Json(0)), 0, INT_MAX) > 0)
        store.Raise(MentoringTable, row["inDate"], ApprenticeColumn);
    } catch (const std::exception& error) {  // a damaged row must not stop anybody from signing in
      Log::Warning("[GameServer] No apprentice: {}", error.what());
    }
  }
}

std::string LastLogin(GameServerStore& store, const std::string& inDate) { return store.Fact(LoginKey(inDate)); }

}  // namespace engine::Neighbours
