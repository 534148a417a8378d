/*
 * Keeps the mailbox, in which the game's own posts and those of the server share one list. The
 * type of a post decides its path: own posts are saved and belong to this model, while the
 * server's come from BackendManager and are removed there, too. Received server posts pass through
 * NoteReceived, which keeps their ids until ConfirmOnceSaved has told the server. The save must be
 * read before CalculateOnInitialize, which attaches the stored posts, adds the server's and brings
 * titles and the daily ad up to date.
 */
#include "game/save/models/post_data_model.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/save/backend_util.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_manager.h"

// ---- the stored form

namespace {
// Only the game's own posts are stored; "idx" is their kind.
struct StoredPosts {
  std::vector<std::shared_ptr<IPost>>& Posts;

  Json WriteRecords() const {
    auto list = BackendUtil::GetParamList();
    for (auto& post : Posts) {
      auto own = dynamic_cast<InGamePost*>(post.get());
      if (!own) continue;
      list.push_back({{"idx", dynamic_cast<RewardedAdPostPayload*>(own) ? 1 : 0}});
      // The post's fields join "idx" in the same object, so no post may store a field of that name
      // at this level. The rewards use it only inside their own list.
      list.back().update(SaveFields::Write(*own));
    }
    return list;
  }
  void ReadRecords(const Json& stored) {
    Posts.clear();
    for (auto& item : SaveFields::AsList(stored)) {
      // The kind is needed before there is an object to read into. An unknown one throws, which
      // ends the loop with the earlier posts already in the list.
      auto post = Make(std::stoi(ReadText(item.at("idx"))));
      SaveFields::Read(*post, item);
      Posts.push_back(std::move(post));
    }
  }
  static std::shared_ptr<InGamePost> Make(int kind) {
    if (kind == 0) return std::make_shared<InGameRewardPostPayload>();
    if (kind == 1) return std::make_shared<RewardedAdPostPayload>();
    throw std::runtime_error(fmt::format("Invalid Post Index:{}", kind));
  }
};
}  // namespace

void PostDataModel::Store(SaveFields& save) {
  save("ig_posts", StoredPosts{Posts}, "rcv_ids", UnconfirmedPostIds, "rcv_posts", ReceivedPosts);
}

void PostDataModel::CalculateOnInitialize() {
  // Reading only fills the list, so stored posts get their owner here, as AddPost does for new
  // ones.
  for (auto& post : Posts)
    if (auto own = dynamic_cast<InGamePost*>(post.get())) own->BelongTo(this);
  AddBackendPosts();
  UpdateInGameRewardPost();
  UpdateRewardedAdPost();
  // Comes last because the routine works on a copy of the unconfirmed ids, and AddBackendPosts may
  // just have added some.
  StartRoutine(ConfirmOnceSaved());
}

// ---- adding and removing posts

bool PostDataModel::AddPost(std::shared_ptr<IPost> post) {
  // Ids stay unique in the list: a null post or a second one with the same id is refused, without
  // an event.
  if (!post || HasPost<IPost>([&](auto& other) { return other.Id == post->Id; })) return false;
  Posts.push_back(post);
  if (auto own = dynamic_cast<InGamePost*>(post.get())) {
    own->BelongTo(this);
    Changed(true);
  }
  if (!dynamic_cast<RewardedAdPostPayload*>(post.get())) OnLetterAdded->Raise();
  return true;
}

bool PostDataModel::RemovePost(const std::string& id) {
  auto place = std::ranges::find(Posts, id, [](auto& post) { return post->Id; });
  if (place == Posts.end()) return false;
  // Keeps the post alive after the erase, as the list may hold the last reference. `id` can itself
  // be a reference into the post, as it is when a present removes itself.
  auto post = *place;
  Posts.erase(place);
  if (auto own = dynamic_cast<InGamePost*>(post.get())) {
    own->BelongTo(nullptr);
    Changed(true);
  } else {
    BackendManager::Instance()->RemovePost(post->Id);
  }
  return true;
}

// If the player has got a new account, the server offers posts again that this save has already received.
void PostDataModel::AddBackendPosts() {
  for (auto& post : BackendManager::Instance()->Posts()) {
    // Being among the unconfirmed ids both keeps the post out of the mailbox here and makes
    // ConfirmOnceSaved report it again.
    if (ReceivedPosts.contains(post->Id)) UnconfirmedPostIds.insert(post->Id);
    if (!UnconfirmedPostIds.contains(post->Id)) AddPost(post);
  }
}

void PostDataModel::UpdateInGameRewardPost() {
  // Loops over a copy, because RemovePost erases from Posts.
  for (auto& post : std::vector(Posts)) {
    auto present = dynamic_cast<InGameRewardPostPayload*>(post.get());
    if (!present) continue;
    present->UpdateTitle();
    if (present->ExpirationDate < ServerClock::DateTimeUtcNow()) RemovePost(present->Id);
  }
}

void PostDataModel::UpdateRewardedAdPost() {
  auto place = std::ranges::find(Posts, RewardedAdPostId, [](auto& post) { return post->Id; });
  // The old post has to go first, since AddPost refuses a second one with the same id. A post that
  // is still valid therefore keeps its WatchCount.
  if (place != Posts.end() && ServerClock::DateTimeUtcNow() >= DateTimeUtil::ToLocal00AMInUtc((*place)->SentDate, 1))
    RemovePost(RewardedAdPostId);
  AddPost(MakeRewardedAdPost(0));  // unless today's is already there
  // Also needed for a post that was kept: its title and rewards are not saved and must be rebuilt
  // from the count.
  for (auto& post : Posts)
    if (auto ad = dynamic_cast<RewardedAdPostPayload*>(post.get())) ad->Refresh();
}

std::shared_ptr<InGameRewardPostPayload> PostDataModel::MakeInGameRewardPost(
    const std::string& id, const std::string& title, const std::string& content, DateTime expiration,
    std::vector<RewardPayload> rewards, int titleCount) {
  static const Static<DateTime> s_lastTime;  // two posts of the same millisecond need different ids
  auto post = std::make_shared<InGameRewardPostPayload>();
  post->SentDate = ServerClock::DateTimeUtcNow();
  *s_lastTime = std::max(post->SentDate, *s_lastTime + std::chrono::milliseconds(1));
  // The remembered time moves on by at least 1 ms per post: if two are made at millisecond 120,
  // their ids end in 120 and 121. SentDate keeps the real time.
  post->Id = fmt::format("{}_{}", id, s_lastTime->Text(DateTimeUtil::DateTimeFormat::yyyyMMddHHmmssfff));
  post->Title = title;
  post->Content = content;
  // A title that is no known term leaves TitleTerm empty, and UpdateTitle then keeps the given
  // words. Content must be set by now, as UpdateTitle may translate it along with the title.
  if (Localization::Find(title)) post->TitleTerm = title;
  post->TitleCount = titleCount;
  post->UpdateTitle();
  post->ExpirationDate = expiration;
  post->Rewards = std::move(rewards);
  return post;
}

std::shared_ptr<RewardedAdPostPayload> PostDataModel::MakeRewardedAdPost(int watchCount) {
  auto post = std::make_shared<RewardedAdPostPayload>();
  post->WatchCount = watchCount;
  post->SentDate = ServerClock::DateTimeUtcNow();
  post->ExpirationDate = post->SentDate + std::chrono::days(365);
  return post;
}

// ---- the server's posts, and receiving all

void PostDataModel::NoteReceived(const std::vector<std::shared_ptr<IBackendPost>>& posts) {
  if (posts.empty()) return;
  // All ids are noted before the routine starts, so that its copy contains them.
  for (auto& post : posts) NoteReceived(*post);
  Changed(true);
  StartRoutine(ConfirmOnceSaved());
}

// Ids begin with the time at which the server made the post.
void PostDataModel::NoteReceived(const IPost& post) {
  UnconfirmedPostIds.insert(post.Id);
  auto& received = ReceivedPosts[post.Id];
  received.Id = post.Id;
  received.Title = post.Title;
  received.Rewards = post.Rewards;
  // The map is sorted by id and thus by time, so the first entry is the oldest. A 51st entry
  // pushes it out, which can be the one just added, so `received` must not be used after this.
  if (ReceivedPosts.size() > RememberedPosts) ReceivedPosts.erase(ReceivedPosts.begin());
}

// If a confirmation does not arrive, the next start repeats it. If another player has signed in, it must stop, because
// all players get the same posts.
Task<> PostDataModel::ConfirmOnceSaved() {
  // A copy, because the set can change during each wait, and ids that are added later may not be
  // in the save that the server has by then.
  auto saved = UnconfirmedPostIds;
  auto player = BackendManager::UID();
  if (saved.empty() || !co_await SaveLoadFacade::UntilServerHas(this)) co_return;
  for (auto& id : saved) {
    if (BackendManager::UID() != player) co_return;
    // Another run of this routine may have confirmed the same id meanwhile. Then erase returns 0
    // and there is nothing to save.
    if (co_await BackendManager::Instance()->ConfirmPost(id) && UnconfirmedPostIds.erase(id)) Changed();
  }
}

// Puts them into the mail again.
void PostDataModel::TakeGiftsFrom(const PostDataModel& dropped) {
  // Once all 50 places are taken, an id older than the first one may have been pushed out. It
  // counts as received, so that nothing is granted twice.
  auto isForgotten = [&](auto& id) {  // it may have been received here, too
    return ReceivedPosts.size() == RememberedPosts && id < ReceivedPosts.begin()->first;
  };
  for (auto& [id, post] : dropped.ReceivedPosts) {
    if (ReceivedPosts.contains(id) || UnconfirmedPostIds.contains(id) || isForgotten(id)) continue;
    auto present = std::make_shared<InGameRewardPostPayload>(post);
    // NoteReceived keeps no dates, so the copy needs new ones. The far expiration keeps
    // UpdateInGameRewardPost from removing it.
    present->SentDate = ServerClock::DateTimeUtcNow();
    present->ExpirationDate = DateTime::Of(9999, 12, 31, 0, 0, 0, DateTime::Utc);
    AddPost(present);
    // From now on the present in the mail stands for the server's post: if the server offers that
    // id again, AddBackendPosts confirms it instead of adding it.
    NoteReceived(post);
  }
}

// The server's posts come first. They may fail or never be answered, and until then the game's own posts stay.
void PostDataModel::ReceiveAllPostsAsync(PostReceiveCallback onComplete) {
  auto isWaiting = [](const IPost& post) { return !post.IsReceived && !UnknownGifts::AreIn(post); };
  bool hasBackendPost = HasPost<IBackendPost>(isWaiting);
  if (!hasBackendPost && !HasPost<InGameRewardPostPayload>(isWaiting)) {
    onComplete({false, "No posts found to receive!"});
    return;
  }
  // The answer may come when this model is gone. The server's result is then passed on without the
  // presents.
  auto complete = [self = Ref(this), onComplete = std::move(onComplete)](PostReceiveResult result) {
    if (self) self->ReceiveInGameRewardPosts(result);
    onComplete(result);
  };
  if (!hasBackendPost) {
    // Begins as a failure, which the first present that can be received turns into a success. If
    // all are refused, for example as expired, this error remains.
    complete({false, "ReceiveAllRequestFailed"});
    return;
  }
  BackendManager::Instance()->ReceiveAllPostsAsync(std::move(complete));
}

void PostDataModel::ReceiveInGameRewardPosts(PostReceiveResult& result) {
  // Loops over a copy, because each successful Receive removes its post from Posts.
  for (auto& post : std::vector(Posts)) {
    if (!dynamic_cast<InGameRewardPostPayload*>(post.get())) continue;
    post->Receive([&](const PostReceiveResult& received) {
      if (!received.IsSuccess) return;
      // One received present makes the whole result a success even if the server's part failed,
      // since its post is already gone and its rewards must still reach the callback.
      result.IsSuccess = true;
      result.ErrorMsg.clear();
      result.Rewards.insert(result.Rewards.end(), received.Rewards.begin(), received.Rewards.end());
    });
  }
}
