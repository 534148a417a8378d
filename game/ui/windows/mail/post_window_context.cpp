#include "game/ui/windows/mail/post_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/random_pick_manager.h"
#include "game/save/models/post_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/receive_item_window_context.h"

FIELDS(PostCellContext, Name, Content, Expiration, IsReceived, Sprite, Rewards, PressSelectButton, PressRemoveButton)
FIELDS(PostWindowContext, ViewPage, HasReceivablePostsExceptAd, SelectedCell, PostCells, PressReceiveButton)

namespace {

PostDataModel& Mailbox() { return *SaveDataContainer::Instance()->PostDataModel(); }

// Without those that this version does not know.
std::vector<Item> ItemsOf(const std::vector<RewardPayload>& rewards) {
  std::vector<Item> items;
  for (auto& reward : rewards)
    if (auto type = ParseEnum<ItemType>(reward.RewardType); type && reward.RewardAmount > 0)
      items.emplace_back(*type, reward.RewardAmount, reward.RewardIndex);
  return Item::CollapseItemList(items);
}

void GrantRewards(const std::vector<RewardPayload>& rewards) {
  auto items = ItemsOf(rewards);
  if (items.empty()) return;
  std::vector<Item> managers;
  for (auto& item : items) {
    if (item.ItemType == ItemType::Manager)
      managers.push_back(item);
    else
      Item::AddItem(item, ItemChangeReason::Post);
  }
  if (!managers.empty()) RandomPickManager::Instance()->GrantManager(managers);
  auto popup = ContextOf<ReceiveItemWindowContext>();
  if (!popup) return;
  popup->SetReceiveItems(ScriptLocalization::UI_ReceiveItem_Title::Mail(), items);
  UINavigation::Push(WindowName::ReceiveItem);
}

void ShowConnection(bool isBusy) {
  auto window = UIWindow::Get(WindowName::Connection);
  if (!window) return;
  if (isBusy)
    window->ShowImmediate();
  else
    window->HideImmediate(false);
}

// Those that stay for long leave the list at once when they are received.
bool IsLasting(const IPost& post) {
  return post.ExpirationDate - BackendManager::DateTimeUtcNow() >= std::chrono::days(100);
}

void OpenMailbox() {
  UINavigation::PopUntil(WindowName::Home);
  UINavigation::OpenPhone();
  UINavigation::Push(WindowName::Post, {.HidesBefore = true});
}

}  // namespace

// ---- a post

void PostCellContext::Refresh(int rewardCount) {
  Name.Set(Post->Title);
  Content.Set(Post->Content);
  Expiration.Set(AdPost() ? "" : "⏳ " + Post->ExpirationDate.ToLocal().Text("yyyy-MM-dd"));
  IsReceived.Set(Post->IsReceived);
  Sprite.Set(Assets::Get<Picture>(dynamic_cast<IBackendPost*>(Post.get()) ? "UI_Post_Mail_NotRead" : "UI_Post_Reward"));
  DisposeAll(Rewards);
  for (auto& item : ItemsOf(Post->Rewards))
    if (Rewards.Count() < rewardCount) Rewards.Add(Make<ItemCellContext>(item));
}

bool PostCellContext::IsOver() const {
  if (auto ad = AdPost()) return !ad->IsAvailable();
  return !Post->IsReceived && Post->ExpirationDate <= BackendManager::DateTimeUtcNow();
}

// ---- the list

void PostWindowContext::Initialize() {
  Listen(BackendManager::Instance()->OnNewPostCreated,
         [this] { StartRoutine("Admin", FetchNewPosts(PostKind::Admin, 0)); });
  _hasNews = Mailbox().HasPost<IPost>([](auto& post) {
    auto ad = dynamic_cast<const RewardedAdPostPayload*>(&post);
    return !post.IsReceived && (ad ? ad->IsAvailable() : !post.Rewards.empty());
  });
}

void PostWindowContext::OnShowing() {
  UpdatePostCells();
  PlaceAdPost();
  SetNews(false);
}
void PostWindowContext::OnDequeued() {
  ViewPage.Set(PostViewPage::Overview);
  SelectedCell.Set(nullptr);
}

void PostWindowContext::SetNews(bool hasNews) {
  _hasNews = hasNews;
  NotificationContainerContext::Refresh(BadgeType::Post);
}

void PostWindowContext::UpdatePostCells() {
  Mailbox().UpdateInGameRewardPost();
  Mailbox().UpdateRewardedAdPost();
  bool hasNew = false;
  for (auto& post : Mailbox().Posts) {
    if (post->IsReceived || std::ranges::any_of(PostCells, [&](auto& cell) { return cell->Post == post; })) continue;
    auto cell = Make<PostCellContext>(post);
    Listen(cell->OnSelected, &PostWindowContext::OnPostSelected);
    Listen(cell->OnRemovalRequested, &PostWindowContext::RemovePost);
    PostCells.Insert(0, cell);
    hasNew = true;
  }
  if (hasNew) Sort(PostCells, [](auto& a, auto& b) { return a->Post->SentDate > b->Post->SentDate; });
  RemoveOverCells();
}

void PostWindowContext::RemoveOverCells() {
  bool isAnyReceivable = false;
  for (auto& cell : std::vector(PostCells.All())) {
    bool isReplaced = !cell->Post->IsReceived && std::ranges::count(Mailbox().Posts, cell->Post) == 0;
    if (cell->IsOver() || isReplaced) {
      PostCells.Remove(cell);
      continue;
    }
    cell->Refresh();
    isAnyReceivable |= !cell->AdPost() && !cell->Post->IsReceived;
  }
  HasReceivablePostsExceptAd.Set(isAnyReceivable);
}

// The ad is found in another place each time.
void PostWindowContext::PlaceAdPost() {
  for (int i = 0; i < PostCells.Count(); i++)
    if (PostCells[i]->AdPost()) {
      PostCells.Move(i, Random::Int(0, PostCells.Count()));
      return;
    }
}

void PostWindowContext::RemovePost(PostCellContext* cell) {
  auto id = cell->Post->Id;
  for (auto& listed : std::vector(PostCells.All()))
    if (listed.get() == cell) PostCells.Remove(listed);
  Mailbox().RemovePost(id);
}

void PostWindowContext::OnBackRequested() {
  if (ViewPage.Get() == PostViewPage::Overview) {
    UINavigation::Pop();
    return;
  }
  ViewPage.Set(PostViewPage::Overview);
  UpdatePostCells();
}

// ---- receiving

void PostWindowContext::OnPostSelected(PostCellContext* cell) {
  if (cell->AdPost()) {
    WatchAd(cell->Post);
    return;
  }
  if (dynamic_cast<InGameRewardPostPayload*>(cell->Post.get())) {
    Receive(*cell->Post);
    return;
  }
  for (auto& listed : PostCells)
    if (listed.get() == cell) SelectedCell.Set(listed);
  cell->Refresh(std::numeric_limits<int>::max());
  ViewPage.Set(PostViewPage::PostDetail);
}

void PostWindowContext::PressReceiveButton() {
  if (ViewPage.Get() == PostViewPage::PostDetail) {
    Receive(*SelectedCell.Get()->Post);
    return;
  }
  if (!HasReceivablePostsExceptAd.Get()) return;
  ShowConnection(true);
  Mailbox().ReceiveAllPostsAsync(OnReceived());
}

void PostWindowContext::Receive(IPost& post) {
  if (post.IsReceived) return;
  ShowConnection(true);
  post.Receive(OnReceived());
}

void PostWindowContext::WatchAd(std::shared_ptr<IPost> post) {
  Listen(AdManager::Instance()->ShowRewardAd(AdEntryPoint::Mail), [this, post](bool isWatched) {
    if (isWatched) post->Receive(OnReceived());
  });
}

// The rewards are granted even when the window has gone meanwhile.
PostReceiveCallback PostWindowContext::OnReceived() {
  return [this, self = shared_from_this()](const PostReceiveResult& result) {
    ShowConnection(false);
    if (result.IsSuccess) {
      GrantRewards(result.Rewards);
      OnDequeued();
      for (auto& cell : std::vector(PostCells.All()))
        if (cell->Post->IsReceived && IsLasting(*cell->Post)) RemovePost(cell.get());
    } else {
      ContextControl::ToastSystemMessageAsTerm(result.ErrorMsg == "Expired"
                                                   ? ScriptTerms::UI_Mail_Alert_Warning_Reason::Expired
                                                   : ScriptTerms::UI_Mail_Alert_Warning_Reason::Common);
    }
    Mailbox().UpdateRewardedAdPost();
    RemoveOverCells();
  };
}

// ---- the server has news

void PostWindowContext::RefreshCouponPosts() {
  constexpr double delay = 5;  // the server needs a moment
  StartRoutine("Coupon", FetchNewPosts(PostKind::Coupon, delay));
}

Task<> PostWindowContext::FetchNewPosts(PostKind kind, double delay) {
  co_await Seconds(delay);
  auto known = Mailbox().Posts;
  co_await Mailbox().RefreshBackendPosts({kind});
  for (auto& post : std::vector(Mailbox().Posts)) {
    if (std::ranges::count(known, post) > 0) continue;
    bool isCoupon = kind == PostKind::Coupon;
    ContextControl::ToastPhoneMessage(Assets::Get<Picture>(isCoupon ? "UI_Post_Reward" : "UI_Post_Mail_NotRead"),
                                      ScriptLocalization::UI_Mail_Alert::Title(),
                                      isCoupon ? ScriptLocalization::UI_Mail::CouponTitle() : post->Title, OpenMailbox);
    SetNews(true);
    break;
  }
  if (UINavigation::ContainsWindow(WindowName::Post)) UpdatePostCells();
}
