/*
 * Builds posts from the rows of the game server. The base class reads the id, title and rewards
 * that both kinds share, and each kind adds its own dates. Receiving is passed on to
 * BackendManager, which takes the post as a shared pointer.
 */
#include "game/server/backend_post.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"

namespace {
using BackendExtension::TextOf;

DateTime LatestDate() { return DateTime::Of(9999, 12, 31, 0, 0, 0, DateTime::Utc); }

DateTime DateIn(const Json& stored, const char* key) {
  // An unreadable date becomes the end of the year 9999, so a post with an unreadable expiration
  // date does not expire.
  return DateTimeUtil::TryParseUtcString(TextOf(stored, key)).value_or(LatestDate());
}

std::vector<RewardPayload> ReadRewards(const Json& items) {
  std::vector<RewardPayload> rewards;
  for (auto& stored : items) {
    if (!stored.contains("item") || !stored.contains("itemCount")) continue;
    auto& item = stored["item"];
    // An item without an index gets 0.
    RewardPayload reward{TextOf(item, "Type"), item.contains("Index") ? TextUtil::ParseInt(TextOf(item, "Index")) : 0,
                         TextUtil::ParseInt(TextOf(stored, "itemCount"))};
    reward.MergeInto(rewards);
  }
  return rewards;
}
}  // namespace

BackendPost::BackendPost(PostKind kind, const Json& stored) : PostType(kind) {
  Id = TextOf(stored, "inDate");
  Title = TextOf(stored, "title");
  Rewards = ReadRewards(stored.value("items", Json::array()));
}

void BackendPost::Receive(PostReceiveCallback onComplete) {
  // The post must already be owned by a shared pointer, or shared_from_this throws. The new
  // pointer keeps it alive even when it leaves the manager's list while being received.
  BackendManager::Instance()->ReceivePost(shared_from_this(), std::move(onComplete));
}

AdminPostPayload::AdminPostPayload(const Json& stored)
    : BackendPost(PostKind::Admin, stored), Author(TextOf(stored, "author")) {
  Content = TextOf(stored, "content");
  SentDate = DateIn(stored, "sentDate");
  ExpirationDate = DateIn(stored, "expirationDate");
}

bool AdminPostPayload::IsRepeating() const { return TextUtil::ToLower(Author) == "repeat"; }

CouponPostPayload::CouponPostPayload(const Json& stored) : BackendPost(PostKind::Coupon, stored) {
  // A coupon's row date serves both as its id and as the date it was sent.
  SentDate = DateIn(stored, "inDate");
  ExpirationDate = LatestDate();
}
