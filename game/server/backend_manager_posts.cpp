#include "services/cloud.h"

#include "game/foundation/date_time_util.h"
#include "game/server/backend_manager.h"

namespace {

// Operators send posts to all players, coupons give posts to one.
class BackendPost : public IBackendPost {
 public:
  PostKind Kind;

  BackendPost(PostKind kind, const Json& stored) : Kind(kind) {
    Title = stored.value("title", "");
    Id = stored.at("inDate");
    if (kind == PostKind::Admin) Content = stored.value("content", "");
    SentDate = DateIn(stored, kind == PostKind::Coupon ? "inDate" : "sentDate");
    ExpirationDate = kind == PostKind::Coupon ? Never : DateIn(stored, "expirationDate");
    for (auto& item : stored.value("items", Json::array())) AddReward(item);
  }

  void Receive(PostReceiveCallback onComplete) override {
    auto self = std::ranges::find(BackendManager::Instance()->Posts(), this, [](auto& post) { return post.get(); });
    if (self != BackendManager::Instance()->Posts().end())
      BackendManager::Instance()->ReceivePost(*self, std::move(onComplete));
    else
      onComplete({false, "Expired"});
  }

 private:
  inline static const DateTime Never = DateTime::Of(9999, 12, 31, 0, 0, 0, DateTime::Utc);

  static DateTime DateIn(const Json& stored, const char* key) {
    return DateTimeUtil::TryParseUtcString(stored.value(key, "")).value_or(Never);
  }

  void AddReward(const Json& stored) {
    if (!stored.contains("item") || !stored.contains("itemCount")) return;
    auto& item = stored["item"];
    auto number = [](const Json& value) { return static_cast<int>(ReadWhole(value, 0, INT_MAX)); };
    RewardPayload reward{item.value("Type", ""), item.contains("Index") ? number(item["Index"]) : 0,
                         number(stored["itemCount"])};
    auto same = std::ranges::find(Rewards, reward);
    if (same == Rewards.end())
      Rewards.push_back(reward);
    else
      same->AddAmount(reward.RewardAmount);
  }
};

}  // namespace

Answer<> BackendManager::RefreshPosts(std::vector<PostKind> kinds) { return Begin(LoadPosts(std::move(kinds))); }

Task<> BackendManager::LoadPosts(std::vector<PostKind> kinds) {
  if (!Device::IsOnline() || !IsBackendLoggedIn()) co_return;
  for (auto kind : kinds) {
    auto result = co_await GameServer::Posts(kind);
    if (result.IsSuccess) AddPosts(kind, result.Data.value("postList", Json::array()));
  }
}

void BackendManager::AddPosts(PostKind kind, const Json& posts) {
  for (auto& stored : posts) {
    try {
      auto post = std::make_shared<BackendPost>(kind, stored);
      if (std::ranges::find(_posts, post->Id, [](auto& known) { return known->Id; }) == _posts.end())
        _posts.push_back(post);
    } catch (const std::exception& error) {  // the others still arrive
      Cloud::Report(fmt::format("[BackendManager] A post cannot be read: {}", error.what()));
    }
  }
}

void BackendManager::ReceivePost(std::shared_ptr<IBackendPost> post, PostReceiveCallback onComplete) {
  StartRoutine(ReceivePosts({std::move(post)}, std::move(onComplete)));
}

void BackendManager::ReceiveAllPostsAsync(PostReceiveCallback onComplete) {
  std::vector<std::shared_ptr<IBackendPost>> open;
  for (auto& post : _posts)
    if (!post->IsReceived && post->ExpirationDate >= DateTimeUtcNow()) open.push_back(post);
  if (open.empty())
    onComplete({false, "Receivable post not found"});
  else
    StartRoutine(ReceivePosts(std::move(open), std::move(onComplete)));
}

// One by one, in the order in which they were asked for. What the server gives counts, even if a later post fails.
Task<> BackendManager::ReceivePosts(std::vector<std::shared_ptr<IBackendPost>> posts, PostReceiveCallback onComplete) {
  while (std::exchange(_isReceivingPosts, true)) co_await NextFrame();
  PostReceiveResult received;
  for (auto& post : posts) {
    if (post->IsReceived || post->ExpirationDate < DateTimeUtcNow()) {
      received.ErrorMsg = "Expired";
      continue;
    }
    auto result = co_await GameServer::ReceivePost(std::static_pointer_cast<BackendPost>(post)->Kind, post->Id);
    if (!result.IsSuccess) {
      received.ErrorMsg = result.Status;
      continue;
    }
    received.IsSuccess = post->IsReceived = true;
    received.Rewards.insert(received.Rewards.end(), post->Rewards.begin(), post->Rewards.end());
    RemovePost(post->Id);
  }
  _isReceivingPosts = false;
  if (received.IsSuccess) received.ErrorMsg.clear();
  onComplete(received);
}

bool BackendManager::RemovePost(const std::string& id) {
  return std::erase_if(_posts, [&](auto& post) { return post->Id == id; }) > 0;
}
