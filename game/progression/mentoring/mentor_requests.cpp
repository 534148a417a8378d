/*
 * Looks up other players and their mentoring rows on the game server, and counts a new apprentice
 * there. FindOtherPlayer turns a nickname into the player id that the other functions take.
 * Requests pass through DataOf, which turns an unsuccessful reply into a Failure, so callers
 * receive either usable data or an exception.
 */
#include "game/progression/mentoring/mentor_requests.h"

#include "game/foundation/text_util.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"
#include "texts/UI.h"

namespace MentorRequests {
namespace {
using BackendExtension::TextOf;

constexpr auto MentoringTable = "MentoringData", UserTable = "UserData";
constexpr auto MenteeCountColumn = "rg_as_mt_cnt";

Task<Json> DataOf(Reply request) {
  auto result = co_await request;
  if (!result.IsSuccess) {
    // The details go to the log, while the Failure carries just the common message.
    Log::Warning("[MentorRequests] {}", BackendExtension::ToResultString(result));
    throw Failure(GetCommonAPIFailureMessage());
  }
  co_return result.Data;
}

Task<Json> ReadRow(std::string table, std::string player) {
  auto data = co_await DataOf(GameServer::Rows(table, {{"owner_inDate", player}}, 1));
  // A successful reply may still hold no rows, so this is checked before the first one is taken.
  if (data["rows"].empty()) throw Failure(GetCommonAPIFailureMessage());
  co_return data["rows"][0];
}

// Another player's game has written the row, so it may hold anything.
int CountIn(const Json& row, const std::string& column) {
  // Text that is no number and negative numbers both become 0: "12" gives 12, "-3" and "abc" give
  // 0.
  return std::max(TextUtil::TryParseInt(TextOf(row, column)).value_or(0), 0);
}

}  // namespace

Task<std::string> FindOtherPlayer(std::string nickName) {
  Failure invalid(ScriptLocalization::UI_Setting_Warning_Nickname::Invalid());
  if (nickName.empty() || nickName == BackendManager::UserNickName()) throw invalid;
  auto player = GameServer::FindUser({{"nickname", nickName}});
  // Must come before DataOf, which would report an unknown nickname with the common message
  // instead of this one.
  if ((co_await player).Status == "404") throw invalid;
  auto data = co_await DataOf(player);
  co_return TextOf(data["row"], "inDate");
}

Task<MentoringRow> ReadMentoringRow(std::string player) {
  auto row = co_await ReadRow(MentoringTable, player);
  // CountAsApprentice needs this RowId along with the player id to address the row.
  co_return MentoringRow{.RowId = TextOf(row, "inDate"),
                         .Level = CountIn(row, "mt_lv"),
                         .WatchAdCount = CountIn(row, "my_ad_cnt"),
                         .PurchaseCount = CountIn(row, "my_pchs_cnt"),
                         .MenteeCount = CountIn(row, MenteeCountColumn)};
}

Task<MentorStatus> ReadStatus(std::string player) {
  auto account = co_await DataOf(GameServer::FindUser({{"inDate", player}}));
  player = TextOf(account["row"], "inDate");
  auto counts = co_await ReadMentoringRow(player);
  auto user = co_await ReadRow(UserTable, player);
  // A time that can't be parsed becomes a default DateTime below and doesn't fail the whole
  // status.
  auto lastLogin = DateTime::Parse(TextOf(account["row"], "lastLogin"), ServerTimeFormat, DateTime::Utc);
  co_return MentorStatus{.InDate = player,
                         .NickName = TextOf(account["row"], "nickname"),
                         .Level = counts.Level,
                         .WatchAdCount = counts.WatchAdCount,
                         .PurchaseCount = counts.PurchaseCount,
                         .LogoSymbolIdx = CountIn(user, "l_sym"),
                         .LogoSymbolColorIdx = CountIn(user, "l_scol"),
                         .LogoBackColorIdx = CountIn(user, "l_bcol"),
                         .LastLoginTime = lastLogin.value_or(DateTime{})};
}

Task<> CountAsApprentice(std::string player, std::string rowId) {
  // Sends the amount to add and not a new total, so no count read earlier is written back: 4
  // becomes 5.
  co_await DataOf(
      GameServer::Add({.Table = MentoringTable, .RowId = rowId, .OwnerId = player, .Data = {{MenteeCountColumn, 1}}}));
}

}  // namespace MentorRequests
