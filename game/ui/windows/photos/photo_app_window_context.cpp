/*
 * Runs the window of the photo app: it owns the contexts of the pages and switches between feed,
 * profile and detail. The page contexts are made once in Initialize and live until Dispose, so
 * showing the window merely refreshes them. The detail context is different: it arrives from the
 * feed with each request and is dropped when the player leaves it. All ways out of the detail page
 * go through LeaveDetail, which also restores the phone's asset display.
 */
#include "game/ui/windows/photos/photo_app_window_context.h"

#include "game/app/services/remote_config_util.h"
#include "game/foundation/links.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/photos/photo_actions.h"
#include "game/ui/windows/photos/photo_window_context.h"

FIELDS(PhotoAppWindowContext, HasMorePictures, UiType, FeedType, ProfileType, IsCafeTabOn, IsFeedUnlocked,
       IsHallOfFameEnabled, PhotoAppFeed, PhotoAppUser, PhotoAppCafeList, PhotoAppCafe, PhotoAppStat,
       PhotoAppDetailWindowContext, OnClickFeed, OnClickHallOfFame, OnClickUser, OnClickCafe, OnClickStat,
       OnClickNewFeed, OnClickHallOfFamePromotionButton, OnClickHallOfFameExploreMorePicsButton)

namespace {
bool HasFeed() { return GameLogic::Content().IsContentUnlocked(ContentType::PhotoAppFeed); }

// Disposes the context before letting go of it, so the property never keeps a disposed one.
template <class Page>
void Drop(Property<std::shared_ptr<Page>>& page) {
  DisposePart(page);
  page.Set(nullptr);
}
}  // namespace

void PhotoAppWindowContext::Initialize() {
  PhotoAppFeed.Set(Make<PhotoAppFeedContext>());
  PhotoAppUser.Set(Make<PhotoAppUserContext>());
  PhotoAppCafeList.Set(Make<PhotoAppCafeListContext>());
  PhotoAppCafe.Set(Make<PhotoAppCafeContext>());
  PhotoAppStat.Set(Make<PhotoAppStatContext>());
  Listen(PhotoAppFeed.Get()->OnDetailWindowRequested, &PhotoAppWindowContext::OnHallOfFameDetailWindowRequested);
  // Derived from ProfileType in one place, so the tab stays lit whether the player sees the list
  // or a single cafe.
  Listen(ProfileType.OnChanged, [this](PhotoAppProfileType page) {
    IsCafeTabOn.Set(page == PhotoAppProfileType::CafeList || page == PhotoAppProfileType::Cafe);
  });
}

void PhotoAppWindowContext::Dispose() {
  WindowContext::Dispose();
  Drop(PhotoAppFeed);
  Drop(PhotoAppUser);
  Drop(PhotoAppCafeList);
  Drop(PhotoAppCafe);
  Drop(PhotoAppStat);
  Drop(PhotoAppDetailWindowContext);
}

void PhotoAppWindowContext::OnDequeued() {
  // Done first, so the detail page and its context are gone before the photos are released.
  LeaveDetail();
  auto images = UIWindow::Get(WindowName::PhotoApp)->Object().GetAll<Image>(true);
  for (auto& cell : PhotoAppFeed.Get()->Cells) {
    auto post = std::dynamic_pointer_cast<PhotoAppFeedCellContext>(cell);
    if (!post) continue;
    // An image still holding the sprite has to be cleared before ReleasePhoto below, and the
    // search covers the window's whole tree.
    for (auto image : images)  // hidden images are not updated, and would keep the photos in memory
      if (image->Sprite == post->PhotoTexture.Get()) image->Sprite = {};
    post->ReleasePhoto();
  }
}

void PhotoAppWindowContext::OnShowing() {
  IsFeedUnlocked.Set(HasFeed());
  HasMorePictures.Set(Links::Has("photos_tagged"));
  IsHallOfFameEnabled.Set(RemoteConfigUtil::GetBoolValue(RemoteConfigKey::HallOfFameEnabled));
  auto feed = PhotoAppFeed.Get();
  // A panel left open last time must not greet the player again.
  feed->CloseSetting();
  feed->RefreshCells();
  feed->RefreshHallOfFameFeeds();
  feed->RefreshPromotionFeeds();
  feed->RandomizeHallOfFameCellArrangementTrigger.Raise();
  PhotoAppUser.Get()->Refresh();
  PhotoAppCafeList.Get()->Refresh();
  PhotoAppStat.Get()->Refresh();
  // Runs just while the window shows; OnHiding stops it.
  _clock = EverySecond([this] { PhotoAppCafe.Get()->ShowIncomes(); });
}

// ---- the pages

void PhotoAppWindowContext::ShowFeed(PhotoAppFeedType page) {
  // Has to come before UiType is set: LeaveDetail acts just while the type is still Detail, and
  // sets Feed itself. Called afterwards, it would do nothing, and the detail context and the
  // hidden asset display would remain.
  LeaveDetail();
  FeedType.Set(page);
  UiType.Set(PhotoAppUIType::Feed);
}

void PhotoAppWindowContext::ShowProfile(PhotoAppProfileType page) {
  LeaveDetail();
  // The page is chosen before the profile is switched on, so the previous page does not appear
  // first.
  ProfileType.Set(page);
  UiType.Set(PhotoAppUIType::Profile);
}

void PhotoAppWindowContext::OnClickFeed() {
  if (HasFeed()) ShowFeed(PhotoAppFeedType::Feed);
}

void PhotoAppWindowContext::OnClickHallOfFame() {
  ShowFeed(PhotoAppFeedType::HallOfFame);
  StoryManager::Instance()->PlayHint(StoryId::HallOfFame);
}

void PhotoAppWindowContext::OnClickUser() {
  ShowProfile(PhotoAppProfileType::User);
  // Waits a frame, so the scrolling comes after the switch to this page.
  After(NextFrame(), [this] { PhotoAppUser.Get()->RefreshScrollPosition(); });
  StoryManager::Instance()->PlayHint(StoryId::UserLevel);
}

void PhotoAppWindowContext::OnClickCafe() {
  ShowProfile(PhotoAppProfileType::CafeList);
  StoryManager::Instance()->PlayHint(StoryId::WorldMap);  // it mentions the overview of all cafes
}

void PhotoAppWindowContext::OnClickStat() { ShowProfile(PhotoAppProfileType::Stat); }

void PhotoAppWindowContext::OnHallOfFameDetailWindowRequested(
    std::shared_ptr<PhotoAppScrollableFeedCellContext> detail) {
  // With a detail still open, its context has to be disposed here, since Set would merely replace
  // it.
  Drop(PhotoAppDetailWindowContext);
  PhotoAppDetailWindowContext.Set(detail);
  UiType.Set(PhotoAppUIType::Detail);
  ContextOf<PhoneWindowContext>()->IsActiveAssetInfo.Set(false);
}

void PhotoAppWindowContext::LeaveDetail() {
  // Makes the method harmless to call from any page, as ShowFeed, ShowProfile and OnDequeued do.
  if (UiType.Get() != PhotoAppUIType::Detail) return;
  ContextOf<PhoneWindowContext>()->IsActiveAssetInfo.Set(true);
  // The view leaves the detail page before its context becomes null. FeedType is untouched, so the
  // player returns to the same feed page the photo was opened from.
  UiType.Set(PhotoAppUIType::Feed);
  Drop(PhotoAppDetailWindowContext);
}

// ---- leaving the app

void PhotoAppWindowContext::OnClickNewFeed() {
  // Checked before the camera opens, so nobody takes a photo for a feed that has no room.
  if (PhotoActions::IsFeedFull())
    PhotoActions::TellFeedIsFull();
  else
    PhotoWindowContext::Open(PhotoEntryPoint::Phone);
}

void PhotoAppWindowContext::OnClickHallOfFamePromotionButton() { UINavigation::Push(WindowName::HallOfFamePromotion); }

void PhotoAppWindowContext::OnClickHallOfFameExploreMorePicsButton() { Links::Open("photos_tagged"); }

// Goes back one step at a time, innermost first: an open panel closes, a single cafe returns to
// the list, a detail returns to the feed. From anywhere else the window itself closes.
void PhotoAppWindowContext::OnBackRequested() {
  auto feed = PhotoAppFeed.Get();
  if (feed->IsSettingActive.Get()) {
    feed->CloseSetting();
  } else if (UiType.Get() == PhotoAppUIType::Profile && ProfileType.Get() == PhotoAppProfileType::Cafe) {
    ProfileType.Set(PhotoAppProfileType::CafeList);
  } else if (UiType.Get() == PhotoAppUIType::Detail) {
    LeaveDetail();
    // With the cells already loaded this just reshuffles them, so the player comes back to a new
    // arrangement.
    feed->RefreshHallOfFameFeeds();
  } else {
    UINavigation::Pop();
  }
}
