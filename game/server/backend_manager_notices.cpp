/*
 * Loads the notices page by page and turns their rows into payloads with text, date and picture.
 * LoadNotices collects both pages in a local list and replaces the shown list only at the end,
 * then raises OnNoticesFetched. RenewNotices repeats the whole fetch in the background until it
 * succeeds.
 */
#include "game/foundation/coroutine_helper.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"

namespace {
using BackendExtension::TextOf;

constexpr int NoticeFirstTimeFetchCount = 2, NoticeSecondTimeFetchCount = 8;

bool IsText(const std::string& text) { return !text.empty() && TextUtil::ToLower(text) != "none"; }

// The pictures load in parallel. A notice whose picture fails to load is shown without one.
Task<std::vector<NoticePayload>> ReadNotices(Json rows) {
  std::vector<NoticePayload> notices;
  std::vector<std::pair<NoticePayload, Reply>> loading;
  for (auto& row : rows) {
    // A posting date that cannot be parsed becomes a default DateTime, so the notice itself is
    // kept.
    NoticePayload notice{
        .Title = TextOf(row, "title"),
        .Content = TextOf(row, "content"),
        .LinkUrl = TextOf(row, "linkUrl"),
        .LinkButtonName = TextOf(row, "linkButtonName"),
        .PostingDate = DateTimeUtil::TryParseUtcString(TextOf(row, "postingDate")).value_or(DateTime())};
    // A title or content that is empty or "none", in upper or lower case, drops the row before its
    // picture is requested.
    if (!IsText(notice.Title) || !IsText(notice.Content)) continue;
    if (auto image = TextOf(row, "imageKey"); image.empty())
      notices.push_back(notice);
    else
      loading.emplace_back(notice, GameServer::NoticeImage(image));
  }
  for (auto& [notice, download] : loading) {
    auto image = co_await download;
    if (image.IsSuccess) notice.Texture = Picture::Decode(image.Data.at("bytes"));
    notices.push_back(notice);
  }
  co_return notices;
}
}  // namespace

void BackendManager::RenewNotices() {
  StartRoutine("Notices", CoroutineHelper::AskUntilItComes([this] { return FetchNotices(); }));
}

Answer<bool> BackendManager::FetchNotices() { return Begin(LoadNotices()); }

// The server sends the newest notices first.
Task<bool> BackendManager::LoadNotices() {
  auto first = co_await GameServer::Notices(NoticeFirstTimeFetchCount);
  // Returning here leaves the earlier notices in place, and the false tells the caller to ask
  // again.
  if (!first.IsSuccess) co_return false;
  auto notices = co_await ReadNotices(first.Data.at("rows"));
  if (auto next = first.Data.value("next", ""); !next.empty()) {
    auto second = co_await GameServer::Notices(NoticeSecondTimeFetchCount, next);
    // The second page is optional: if it fails, the notices of the first are still shown and the
    // fetch counts as successful.
    if (second.IsSuccess) std::ranges::move(co_await ReadNotices(second.Data.at("rows")), std::back_inserter(notices));
  }
  _notices = std::move(notices);
  OnNoticesFetched.Raise();
  co_return true;
}
