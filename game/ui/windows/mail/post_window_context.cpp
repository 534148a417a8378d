/*
 * Keeps the list of cells in step with the saved posts and hands out their rewards. RenewPostCells
 * is the common path: it adds cells for new posts, drops those that ended or were replaced, and
 * refreshes the rest. One receipt runs at a time: BeginReceiving raises _isReceiving and the
 * cover, and its callback leads to OnReceived, which lowers both, grants the rewards and renews
 * the list. News updates the list while the window is visible and otherwise lights the
 * notification.
 */
#include "game/ui/windows/mail/post_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/buff_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/item_grants.h"
#include "game/logic/time_manager.h"
#include "game/progression/managers/manager_pick.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/save/models/post_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_manager.h"
#include "game/server/backend_post.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/Backend.h"
#include "texts/UI.h"

FIELDS(PostWindowContext, ViewPage, PageAlpha, HasReceivablePostsExceptAd, IsEmpty, SelectedCell,
       FeaturedPromotionContext, PostCells, PressReceiveButton)

namespace {

bool IsRewardable(const IPost& post) {
  auto ad = dynamic_cast<const RewardedAdPostPayload*>(&post);
  // An ad counts by its availability alone. Other posts must carry a reward, so an unread letter
  // without one does not count.
  return !post.IsReceived && !UnknownGifts::AreIn(post) && (ad ? ad->IsAvailable() : !post.Rewards.empty());
}

void ShowToastMessageForNewPost(const std::string& sprite, const std::string& text) {
  ContextControl::ToastPhoneMessage(
      Assets::Get<Picture>(sprite), ScriptLocalization::UI_Mail_Alert::Title(), text,
      [] { PhoneApp::OpenWithPhone(AppType::Mail); },
      [] { return ContextOf<PostWindowContext>()->PostNotificationToggle.Get(); });
}

}  // namespace

void PostWindowContext::Initialize() {
  Listen(BackendManager::Instance()->OnNewPostCreated, &PostWindowContext::OnNewPostCreated);
  Listen(*PostDataModel::OnLetterAdded, &PostWindowContext::OnLetterAdded);
  PostNotificationToggle.Set(Saved::Posts()->HasPost<IPost>(IsRewardable));
  Listen(TimeManager::Instance()->OnDailyReset, [this] {
    // The ad post is renewed before the question below, so that a new day's ad can light the
    // notification. A visible window is left unmarked.
    Saved::Posts()->UpdateRewardedAdPost();
    if (!IsWindowVisible()) TogglePostNotification(Saved::Posts()->HasPost<IPost>(IsRewardable));
  });
  FeaturedPromotionContext.Set(Make<::FeaturedPromotionContext>());
}

void PostWindowContext::OnShowing() {
  ShowPage(PostViewPage::Overview);
  WatchForEnds();
  RandomizeIndexOfRewardedAdPost();
  // OnNewPostCreated raises this flag and FetchAdminPosts lowers it, so posts announced while the
  // window was closed are fetched now.
  if (SystemPostRefreshFlag) FetchAdminPosts();
  TogglePostNotification(false);
}

void PostWindowContext::OnDequeued() {
  ViewPage.Set(PostViewPage::Overview);
  SelectedCell.Set(nullptr);
}

void PostWindowContext::OnBackRequested() {
  if (ViewPage.Get() == PostViewPage::Overview) {
    UINavigation::Pop();
    return;
  }
  // The page has to change before the update: RefreshCells spares the open post only on the detail
  // page, and now cuts its reward cells back to the five of the overview.
  ShowPage(PostViewPage::Overview);
  UpdatePostCells();
}

void PostWindowContext::TogglePostNotification(bool isOn) {
  // The value is set before the event, because the red dot reads it when asked again.
  PostNotificationToggle.Set(isOn);
  OnNotificationToggled->Raise();
}

// ---- the list

void PostWindowContext::ShowPage(PostViewPage page) {
  constexpr double fadeSeconds = 0.15;
  ViewPage.Set(page);
  // A fade still running from the last page would otherwise keep writing PageAlpha alongside the
  // new one.
  StopTweens();
  PageAlpha.Set(0);
  Animate(0.f, 1.f, fadeSeconds, [this](float alpha) { PageAlpha.Set(alpha); });
}

// Letters, the offers above them, and days without ads may end while the window is open.
void PostWindowContext::WatchForEnds() {
  // Counts the cells that are over. It goes from 0 to 1 when a letter's time passes, and returns
  // to 0 once RenewPostCells has removed that cell.
  auto ended = [this] { return std::ranges::count_if(PostCells, [](auto& cell) { return cell->IsOver(); }); };
  auto hasAds = [] { return !GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd); };
  _clock = RenewByClock(
      *this, [=] { return std::tuple(FeaturedPromotionContext::Offers(), ended(), hasAds()); },
      [this] {
        FeaturedPromotionContext.Get()->Refresh();
        RenewPostCells();
      });
}

void PostWindowContext::UpdatePostCells() {
  RenewPostCells();
  // Only this path gives the ad a new random place. RenewPostCells alone, as used by the clock and
  // after receiving, does not shuffle it.
  RandomizeIndexOfRewardedAdPost();
}

void PostWindowContext::RenewPostCells() {
  // Adding comes first because it also updates the saved posts. The removal after it compares
  // against them and can then spot an ad post that was just replaced.
  AddReceivablePostCellsIfNotExists();
  RemoveExpiredPostCells();
  RefreshCells();
}

// Posts are compared as objects, because each day's ad post has the same id.
void PostWindowContext::AddReceivablePostCellsIfNotExists() {
  Saved::Posts()->UpdateInGameRewardPost();
  Saved::Posts()->UpdateRewardedAdPost();
  bool hasNew = false;
  for (auto& post : Saved::Posts()->Posts) {
    // A received post gets no new cell, but one received while listed keeps the cell it has.
    if (post->IsReceived || std::ranges::any_of(PostCells, [&](auto& cell) { return cell->Post == post; })) continue;
    auto cell = Make<PostCellContext>(post);
    if (cell->IsOver()) continue;
    Listen(cell->OnSelected, &PostWindowContext::OnPostSelected);
    Listen(cell->OnRemovalRequested, &PostWindowContext::RemovePostContext);
    Listen(cell->OnSlided, &PostWindowContext::OnCellSlided);
    PostCells.Insert(0, cell);
    hasNew = true;
  }
  // Later dates come first, and among equal dates the larger id, so the order does not depend on
  // where a cell was inserted.
  auto place = [](auto& cell) { return std::tie(cell->Post->SentDate, cell->Post->Id); };  // some have the same date
  if (hasNew) Sort(PostCells, [=](auto& a, auto& b) { return place(a) > place(b); });
}

void PostWindowContext::RemoveExpiredPostCells() {
  // Walks a copy, because cells are removed from PostCells on the way.
  for (auto& cell : std::vector(PostCells.All())) {
    // An unreceived post missing from the saved ones was replaced, as yesterday's ad is by
    // today's. A received post never counts as replaced.
    bool isReplaced = !cell->Post->IsReceived && std::ranges::count(Saved::Posts()->Posts, cell->Post) == 0;
    if (cell->IsOver() || isReplaced) PostCells.Remove(cell);
  }
}

void PostWindowContext::RandomizeIndexOfRewardedAdPost() {
  for (int i = 0; i < PostCells.Count(); i++) {
    if (!PostCells[i]->IsAd()) continue;
    PostCells.Move(i, Random::Int(0, PostCells.Count()));
    // Stops after the first ad. Going on could meet the same cell again at its new place.
    return;
  }
}

void PostWindowContext::RefreshCells() {
  for (auto& cell : PostCells) {
    cell->UpdatePostStatus();
    // The open post shows its full list of rewards, which the default limit of five would cut
    // short under the player's eyes.
    bool isOpen = ViewPage.Get() == PostViewPage::PostDetail && cell == SelectedCell.Get();
    if (!isOpen) cell->SetRewardCells();
  }
  IsEmpty.Set(PostCells.Count() == 0);
  HasReceivablePostsExceptAd.Set(std::ranges::any_of(PostCells, [](auto& cell) {
    // Ads are left out because each must be watched first, and posts with an unknown reward
    // because they have to stay. If only such posts remain, there is nothing to receive at once.
    return !cell->IsAd() && !cell->Post->IsReceived && !cell->NeedsNewerVersion.Get();
  }));
}

// Events pass a plain pointer. This finds the shared one in the list, or null if the cell has
// already left it.
std::shared_ptr<PostCellContext> PostWindowContext::Listed(const PostCellContext* cell) const {
  for (auto& listed : PostCells)
    if (listed.get() == cell) return listed;
  return nullptr;
}

void PostWindowContext::RemovePostContext(PostCellContext* cell) {
  auto listed = Listed(cell);
  // Unreceived posts are refused, so callers may pass any cell. The shared pointer also keeps the
  // cell alive after its removal from the list, while its post's id is still needed.
  if (!listed || !listed->Post->IsReceived) return;
  PostCells.Remove(listed);
  Saved::Posts()->RemovePost(listed->Post->Id);
  IsEmpty.Set(PostCells.Count() == 0);
}

void PostWindowContext::OnCellSlided(PostCellContext* cell) {
  // Leaves at most the cell just opened uncovered.
  for (auto& other : PostCells)
    if (other.get() != cell) other->SlideBack();
}

// ---- receiving

void PostWindowContext::OnPostSelected(PostCellContext* cell) {
  if (cell->IsAd()) {
    // An ad is passed on directly and never becomes SelectedCell, so it has no detail page.
    RequestPostRewardedAd(cell->Post);
    return;
  }
  // Set before either way on, since ReceiveSinglePost takes its post from here. An in-game reward
  // is received straight from the list, without a detail page.
  SelectedCell.Set(Listed(cell));
  if (cell->CellType.Get() == PostCellType::InGameRewardPost) {
    ReceiveSinglePost();
    return;
  }
  cell->SetRewardCells(PostCellContext::RewardCellMaxCountInDetailPage);
  ShowPage(PostViewPage::PostDetail);
}

void PostWindowContext::PressReceiveButton() {
  if (ViewPage.Get() == PostViewPage::PostDetail)
    ReceiveSinglePost();
  else
    ReceiveAllPosts();
}

void PostWindowContext::ReceiveSinglePost() {
  auto cell = SelectedCell.Get();
  // BeginReceiving is only called once all the tests have passed. Calling it earlier would raise
  // the cover with no receipt to lower it.
  if (cell && !cell->Post->IsReceived && !_isReceiving) cell->Post->Receive(BeginReceiving());
}

void PostWindowContext::ReceiveAllPosts() {
  if (HasReceivablePostsExceptAd.Get() && !_isReceiving) Saved::Posts()->ReceiveAllPostsAsync(BeginReceiving());
}

void PostWindowContext::RequestPostRewardedAd(std::shared_ptr<IPost> post) {
  // Tests and raises the flag in one step, so a second tap cannot ask for another ad while the
  // first is being shown.
  if (std::exchange(_isReceiving, true)) return;
  Listen(AdManager::Instance()->ShowRewardAd(AdEntryPoint::Mail), [this, post](bool isWatched) {
    // Lowered whether or not the ad was watched, so an abandoned one can be tried again. If it was
    // watched, BeginReceiving raises it once more for the receipt itself.
    _isReceiving = false;
    if (isWatched) post->Receive(BeginReceiving());
  });
}

// The rewards are granted even if the window has closed in the meantime.
PostReceiveCallback PostWindowContext::BeginReceiving() {
  _isReceiving = true;
  ConnectionCover::Show();
  // Holding self keeps this context alive as long as the callback exists, which the plain this
  // would not.
  return [this, self = shared_from_this()](const PostReceiveResult& result) { OnReceived(result); };
}

void PostWindowContext::OnReceived(const PostReceiveResult& result) {
  namespace Reason = ScriptTerms::UI_Mail_Alert_Warning_Reason;
  // Done before the result is looked at, so a failure also frees the window for another try.
  _isReceiving = false;
  ConnectionCover::Hide();
  if (result.IsSuccess) {
    GrantRewards(result.Rewards);
    ViewPage.Set(PostViewPage::Overview);
    SelectedCell.Set(nullptr);
    // Walks a copy, as removal changes the list. RemovePostContext skips what is not received, so
    // of the posts with 100 days or more left only the received ones go.
    for (auto& cell : std::vector(PostCells.All()))
      if (cell->IsLasting()) RemovePostContext(cell.get());
  } else {
    // The reason is recognised by the text of the error. Anything other than these two gets the
    // common message.
    auto reason = result.ErrorMsg == "Expired"               ? Reason::Expired
                  : result.ErrorMsg == UnknownGifts::Refusal ? ScriptTerms::Backend::Newer_Version
                                                             : Reason::Common;
    ContextControl::ToastSystemMessageAsTerm(reason);
  }
  RenewPostCells();  // midnight may have brought a new ad post
}

// Managers are revealed before the other items are shown.
void PostWindowContext::GrantRewards(const std::vector<RewardPayload>& rewards) {
  auto items = WorthOf(PostCellContext::ItemsOf(rewards));
  // Nothing is left when every reward was empty or unknown to this version, and then no window
  // opens.
  if (items.empty()) return;
  std::vector<Item> managers;
  for (auto& item : items) {
    if (item.ItemType == ItemType::Manager)
      managers.push_back(item);
    else
      Item::AddItem(item, ItemChangeReason::Post);
  }
  // Takes its own copy of the items, since it may run long after this method has returned.
  auto showItems = [items] { ReceiveItemWindowContext::Open(ScriptLocalization::UI_ReceiveItem_Title::Mail(), items); };
  if (managers.empty()) {
    showItems();
    return;
  }
  // The other items have already been added by now; only their window waits until the manager
  // result is closed.
  Listen(RandomPickManager::Instance()->GrantManager(managers), [=, this](const std::vector<ManagerPick>& picks) {
    auto closed = RandomPickManager::Instance()->ShowManagerPickResult(picks);
    if (picks.size() < items.size()) Listen(closed, showItems);
  });
}

// ---- news

void PostWindowContext::OnLetterAdded() {
  if (IsWindowVisible())
    UpdatePostCells();
  else
    TogglePostNotification(true);
}

void PostWindowContext::OnNewPostCreated(const NewPost& post) {
  // Raised even when the window is hidden, so the next OnShowing fetches the post.
  SystemPostRefreshFlag = true;
  bool isRepeating = post.RepeatType == PostRepeatType::Repetition;
  if (GameLogic::Content().IsContentUnlocked(ContentType::Post))  // otherwise the toast would lead to a locked app
    ShowToastMessageForNewPost(isRepeating ? "UI_Post_Rep_Mail_NotRead" : "UI_Post_Mail_NotRead", post.Title);
  if (IsWindowVisible())
    FetchAdminPosts();
  else
    TogglePostNotification(true);
}

void PostWindowContext::FetchAdminPosts() {
  // Lowered before the request, so a post announced while it is under way raises the flag again
  // and is not forgotten.
  SystemPostRefreshFlag = false;
  Listen(BackendManager::Instance()->RefreshPosts({PostKind::Admin}), [this] { UpdatePostCells(); });
}

void PostWindowContext::RefreshCouponPosts() { StartRoutine("Coupon", FetchCouponPosts()); }

Task<> PostWindowContext::FetchCouponPosts() {
  constexpr double delay = 5;  // the server needs a moment
  co_await Seconds(delay);
  // Copied after the wait and just before the request, so only coupons that arrive with this
  // refresh count as new.
  auto known = Saved::Posts()->Posts;
  co_await BackendManager::Instance()->RefreshPosts({PostKind::Coupon});
  auto isNewCoupon = [&](auto& post) {
    return dynamic_cast<CouponPostPayload*>(post.get()) && std::ranges::count(known, post) == 0;
  };
  // Without a new coupon the list, the toast and the notification are all left as they were.
  if (std::ranges::none_of(Saved::Posts()->Posts, isNewCoupon)) co_return;
  UpdatePostCells();
  ShowToastMessageForNewPost("UI_Post_Reward", ScriptLocalization::UI_Mail::CouponTitle());
  // Lights the notification for a hidden window and clears it for a visible one, where the coupon
  // is already in the list.
  TogglePostNotification(!IsWindowVisible());
}
