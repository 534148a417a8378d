#include "game/foundation/date_time_util.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"

namespace {
using BackendExtension::TextOf;

constexpr int NoticeFirstTimeFetchCount = 2, NoticeSecondTimeFetchCount = 8;

bool IsText(const std::string& text) { return !text.empty() && TextUtil::ToLower(text) != "none"; }
}  // namespace

Answer<> BackendManager::FetchNotices() { return Begin(LoadNotices()); }

// The newest ones come first, so that the title does not wait for many.
Task<> BackendManager::LoadNotices() {
  auto first = co_await GameServer::Notices(NoticeFirstTimeFetchCount);
  if (!first.IsSuccess) co_return;
  _notices.clear();
  co_await AddNotices(first.Data.at("rows"));
  if (auto next = first.Data.value("next", ""); !next.empty()) {
    auto second = co_await GameServer::Notices(NoticeSecondTimeFetchCount, next);
    if (second.IsSuccess) co_await AddNotices(second.Data.at("rows"));
  }
}

// The pictures load side by side. A notice whose picture does not come has none.
Task<> BackendManager::AddNotices(Json rows) {
  std::vector<std::pair<NoticePayload, Reply>> loading;
  for (auto& row : rows) {
    NoticePayload notice{
        .Title = TextOf(row, "title"),
        .Content = TextOf(row, "content"),
        .LinkUrl = TextOf(row, "linkUrl"),
        .LinkButtonName = TextOf(row, "linkButtonName"),
        .PostingDate = DateTimeUtil::TryParseUtcString(TextOf(row, "postingDate")).value_or(DateTime())};
    if (!IsText(notice.Title) || !IsText(notice.Content)) continue;
    if (auto image = TextOf(row, "imageKey"); image.empty())
      _notices.push_back(notice);
    else
      loading.emplace_back(notice, GameServer::NoticeImage(image));
  }
  for (auto& [notice, download] : loading) {
    auto image = co_await download;
    if (image.IsSuccess) notice.Texture = Picture::Decode(image.Data.at("bytes"));
    _notices.push_back(notice);
  }
}
