#include "game/foundation/date_time_util.h"
#include "game/foundation/http_methods.h"
#include "game/server/backend_manager.h"

namespace {
constexpr int FirstPage = 2, SecondPage = 8;

bool IsText(const std::string& text) {
  std::string upper;
  for (char letter : text) upper += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
  return !upper.empty() && upper != "NONE";
}
}  // namespace

Answer<> BackendManager::FetchNotices() { return Begin(LoadNotices()); }

// The newest ones come first, so that the title does not wait for many.
Task<> BackendManager::LoadNotices() {
  _notices.clear();
  auto first = co_await GameServer::Notices(FirstPage);
  if (!first.IsSuccess) co_return;
  AddNotices(first.Data.at("rows"));
  if (auto next = first.Data.value("next", ""); !next.empty()) {
    auto second = co_await GameServer::Notices(SecondPage, next);
    if (second.IsSuccess) AddNotices(second.Data.at("rows"));
  }
}

void BackendManager::AddNotices(const Json& rows) {
  for (auto& row : rows) {
    NoticePayload notice{
        .Title = row.value("title", ""),
        .Content = row.value("content", ""),
        .LinkUrl = row.value("linkUrl", ""),
        .LinkButtonName = row.value("linkButtonName", ""),
        .PostingDate = DateTimeUtil::TryParseUtcString(row.value("postingDate", "")).value_or(DateTime())};
    if (!IsText(notice.Title) || !IsText(notice.Content)) continue;
    if (auto image = row.value("imageKey", ""); !image.empty())
      notice.Texture = Picture::Decode(Files::ContentFolder() + "/server/images/" +
                                       std::filesystem::path(image).filename().string());
    _notices.push_back(std::move(notice));
  }
}
