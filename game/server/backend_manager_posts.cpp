#include "game/foundation/coroutine_helper.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/post_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_manager.h"
#include "game/server/backend_post.h"

namespace {
constexpr int UsualPostCount = 10;  // a player rarely has more of one kind

std::shared_ptr<BackendPost> MakePost(PostKind kind, const Json& stored) {
  if (kind == PostKind::Admin) return std::make_shared<AdminPostPayload>(stored);
  return std::make_shared<CouponPostPayload>(stored);
}

bool HasExpired(const IPost& post) { return post.ExpirationDate < ServerClock::DateTimeUtcNow(); }

// The player has its rewards already. The server still lists it, because it has not been confirmed yet.
bool IsPaid(const IPost& post) {
  auto mailbox = Saved::Posts();
  return mailbox && mailbox->UnconfirmedPostIds.contains(post.Id);
}
}  // namespace

// ---- fetching

bool BackendManager::IsFetchPostAvailable() const {
  return !IsFetchingPost && !IsProcessingPost && Device::IsOnline() && IsBackendLoggedIn();
}

// Posts that were fetched before stay the same objects after a new sign-in, because the mailbox holds them, too. When
// the player changes, the game restarts, so they can be cleared.
Task<> BackendManager::InitializePosts() {
  if (std::exchange(_postsOwner, UID()) != UID()) _posts.clear();
  const std::vector all = {PostKind::Admin, PostKind::Coupon};
  if (!co_await FetchPosts(all)) RefreshPosts(all);
}

// Each request replaces one that is still waiting, and fetches its posts, too.
Answer<> BackendManager::RefreshPosts(std::vector<PostKind> kinds) {
  if (_postsRefreshed.IsDone()) _postsRefreshed = {};
  _missingPosts.insert(kinds.begin(), kinds.end());
  auto done = _postsRefreshed;
  StartRoutine("Posts", RefreshUntilTheyCome());
  return done;
}

Task<> BackendManager::RefreshUntilTheyCome() {
  while (!IsFetchPostAvailable()) co_await NextFrame();
  co_await CoroutineHelper::AskUntilItComes([this] { return Begin(FetchMissingPosts()); });
  _missingPosts.clear();
  if (auto mailbox = Saved::Posts()) mailbox->AddBackendPosts();
  _postsRefreshed.Give();
}

Task<bool> BackendManager::FetchMissingPosts() {
  if (!IsFetchPostAvailable()) co_return false;
  IsFetchingPost = true;
  bool haveCome = co_await FetchPosts({_missingPosts.begin(), _missingPosts.end()});
  IsFetchingPost = false;
  co_return haveCome;
}

Task<bool> BackendManager::FetchPosts(std::vector<PostKind> kinds) {
  bool haveCome = true;
  for (auto kind : kinds) haveCome &= co_await FetchPostsOf(kind);
  co_return haveCome;
}

// A full answer means that there may be more posts.
Task<bool> BackendManager::FetchPostsOf(PostKind kind) {
  for (int limit = UsualPostCount;; limit *= 10) {
    auto result = co_await GameServer::Posts(kind, limit);
    if (!result.IsSuccess) co_return false;
    auto posts = result.Data.value("postList", Json::array());
    AddPosts(kind, posts);
    if (std::ssize(posts) < limit) co_return true;
  }
}

void BackendManager::AddPosts(PostKind kind, const Json& posts) {
  for (auto& stored : posts) {
    try {
      auto post = MakePost(kind, stored);
      auto known = std::ranges::find(_posts, post->Id, [](auto& other) { return other->Id; });
      if (known == _posts.end()) {
        _posts.push_back(post);
      } else {  // the language may have changed
        (*known)->Title = post->Title;
        (*known)->Content = post->Content;
      }
    } catch (const std::exception& error) {  // the others still arrive
      CrashLog::LogCrashReportException(fmt::format("[BackendManager] A post cannot be read: {}", error.what()));
    }
  }
}

namespace {
Task<bool> OpenPostLine() {
  auto result = co_await GameServer::ConnectNotifications();
  Log::Info("Real-time notification server: {}", result.IsSuccess ? "connected" : "failed, reason: " + result.Message);
  co_return result.IsSuccess;
}
}  // namespace

Task<> BackendManager::ConnectToRealTimeNotificationServer() {
  StopListening(GameServer::OnNewPost);
  Listen(GameServer::OnNewPost, [this](const NewPost& post) { OnNewPostCreated.Raise(post); });
  if (co_await OpenPostLine()) co_return;
  co_await CoroutineHelper::AskUntilItComes([] { return Begin(OpenPostLine()); });
  RefreshPosts({PostKind::Admin});  // posts sent in the meantime were not announced
}

// ---- receiving

bool BackendManager::HasReceivablePost() const {
  return std::ranges::any_of(_posts, [](auto& post) {
    return !post->IsReceived && !HasExpired(*post) && !IsPaid(*post) && !UnknownGifts::AreIn(*post);
  });
}

void BackendManager::ReceivePost(std::shared_ptr<IBackendPost> post, PostReceiveCallback onComplete) {
  StartRoutine(ReceivePosts({std::move(post)}, std::move(onComplete)));
}

void BackendManager::ReceiveAllPostsAsync(PostReceiveCallback onComplete) {
  if (!HasReceivablePost())
    onComplete({false, "Receivable post not found"});
  else if (!IsFetchPostAvailable())
    onComplete({false, "Fetching not available"});
  else
    StartRoutine(ReceivePosts(_posts, std::move(onComplete)));
}

// Receives them one by one, so that the server hands out no post that the game has not seen. Posts received so far
// count, even if a later one fails.
Task<> BackendManager::ReceivePosts(std::vector<std::shared_ptr<IBackendPost>> posts, PostReceiveCallback onComplete) {
  while (std::exchange(IsProcessingPost, true)) co_await NextFrame();
  PostReceiveResult received;
  std::vector<std::shared_ptr<IBackendPost>> given;
  for (auto& post : posts) {
    if (post->IsReceived || HasExpired(*post) || IsPaid(*post)) {
      if (received.ErrorMsg.empty()) received.ErrorMsg = "Expired";
      continue;
    }
    if (UnknownGifts::AreIn(*post)) {
      received.ErrorMsg = UnknownGifts::Refusal;
      continue;
    }
    auto result = co_await GameServer::ReceivePost(static_cast<BackendPost&>(*post).PostType, post->Id);
    if (!result.IsSuccess) {
      received.ErrorMsg = result.Status;
      continue;
    }
    received.IsSuccess = post->IsReceived = true;
    received.Rewards.insert(received.Rewards.end(), post->Rewards.begin(), post->Rewards.end());
    given.push_back(post);
    RemovePost(post->Id);
  }
  IsProcessingPost = false;
  if (received.IsSuccess) received.ErrorMsg.clear();
  if (auto mailbox = Saved::Posts()) mailbox->NoteReceived(given);
  onComplete(received);
}

Answer<bool> BackendManager::ConfirmPost(std::string id) { return Begin(SendConfirmation(std::move(id))); }

Task<bool> BackendManager::SendConfirmation(std::string id) {
  if (!(co_await GameServer::ConfirmPost(id)).IsSuccess) co_return false;
  RemovePost(id);  // a fetch may have listed it again in the meantime
  co_return true;
}

bool BackendManager::RemovePost(const std::string& id) {
  return std::erase_if(_posts, [&](auto& post) { return post->Id == id; }) > 0;
}

void BackendManager::ClearPosts() {
  _posts.clear();
  OnNewPostCreated.Clear();
  StopListening(GameServer::OnNewPost);
}
