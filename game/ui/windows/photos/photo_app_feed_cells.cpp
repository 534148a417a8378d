/*
 * Implements the items of the photo feed: the player's posts, hall of fame pictures, promotions,
 * and a strip that swipes through several of them. Each item reads from a model and copies what it
 * needs into properties. The strip refreshes its current page and then mirrors that page's
 * caption, likes, logo and link, passing presses on to it. Posts are looked up by index each time,
 * because they can be deleted while their cell still exists.
 */
#include "game/ui/windows/photos/photo_app_feed_cells.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/links.h"
#include "game/foundation/localize_extensions.h"
#include "game/foundation/text_util.h"
#include "game/logic/game_logic.h"
#include "game/progression/photos/photo_app_logic.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/photos/photo_actions.h"
#include "game/ui/windows/photos/photo_app_feed_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "texts/UI.h"

FIELDS(PhotoAppFeedCellBaseContext, PhotoTexture, FeedText)
FIELDS(PhotoAppFeedCellContext, IsLiked, LikeDescription, LikedManagers, IsNearSight, OnClickLike, OnClickShare,
       OnClickSetting)
FIELDS(PhotoAppRemoteFeedCellContext, OnClickThumbnail)
FIELDS(PhotoAppHallOfFameFeedCellContext, IsLiked, LikeCount, HasPicture)
FIELDS(PhotoAppPromotionFeedCellContext, HasLink, OnClickLinkButton)
FIELDS(PhotoAppScrollableFeedCellContext, FeedCellContexts, NavigationDotContexts, Page, IsOnHallOfFamePage, HasLink,
       LogoInfo, IsLiked, LikeDescription, OnClickLike, OnClickLinkButton, OnClickCloseButton)

namespace {
// Needs the photo app's window context and its feed to exist already, as neither is checked.
PhotoAppFeedContext& Feed() { return *ContextOf<PhotoAppWindowContext>()->PhotoAppFeed.Get(); }

bool IsAppOpen() { return UINavigation::ContainsWindow(WindowName::PhotoApp); }

std::string WithLikeCount(const std::string& text, int64_t likeCount) {
  return WithValue(text, PhotoAppFeedCellBaseContext::ConvertLikeCountToString(likeCount));
}
}  // namespace

// Tries the largest unit first, so the first match is the right one: 1,234,567 is below a billion
// but above a million and becomes 1.23M. Counts below 1,000 stay whole.
std::string PhotoAppFeedCellBaseContext::ConvertLikeCountToString(int64_t likeCount) {
  for (auto [unit, letter] : {std::pair(1'000'000'000, 'B'), {1'000'000, 'M'}, {1'000, 'K'}})
    if (likeCount >= unit)
      return LocalizeExtensions::WithDecimalSign(fmt::format("{:.2f}{}", static_cast<float>(likeCount) / unit, letter));
  return std::to_string(likeCount);
}

// ---- a post of the player

PhotoAppFeedCellContext::PhotoAppFeedCellContext(const PhotoAppFeedModel& post)
    : _index(post.Index), _savedAt(post.SavedAt) {
  Id = std::to_string(post.Index);
}

void PhotoAppFeedCellContext::Initialize() {
  Listen(IsNearSight.OnChanged, [this](bool isNear) {
    if (isNear)
      LoadPhotoIfNear();
    else
      ReleasePhoto();
  });
}

// Each photo takes a megabyte, so it is only kept while the app is open and the cell is visible or about to be.
Task<> PhotoAppFeedCellContext::LoadPhoto() { PhotoTexture.Set(co_await Post()->LoadPhoto()); }

// Called when the cell comes near and again at each refresh, so a cell that came near while the
// app was closed can still load later. The checks on the photo and the routine keep a second load
// from starting.
void PhotoAppFeedCellContext::LoadPhotoIfNear() {
  if (Post() && IsAppOpen() && IsNearSight.Get() && !PhotoTexture.Get() && !_loading)
    _loading = StartRoutine(LoadPhoto());
}

void PhotoAppFeedCellContext::ReleasePhoto() {
  // Stopped first, or a load that is still running could set the photo again after it was cleared.
  StopRoutine(_loading);
  PhotoTexture.Set({});
  // The model is told as well, as clearing the property only drops the cell's own hold on the
  // photo.
  if (auto post = Post()) post->ReleasePhoto();
}

PhotoAppFeedModel* PhotoAppFeedCellContext::Post() const { return Saved::PhotoFeed().PhotoAppFeeds.Find(_index); }

void PhotoAppFeedCellContext::Refresh() {
  auto post = Post();
  if (!post) return;
  LoadPhotoIfNear();
  IsLiked.Set(post->IsLiked);
  FeedText.Set("#" + post->GetFeedText());
  // Count and template are kept, so that a press on like can rebuild the text without asking the
  // post again.
  _likeCount = post->GetLikeCount();
  _likeTemplate = post->GetLikeDescription();
  RefreshLikeDescription();
  // Managers are listed anew, and an index without a data row is skipped.
  DisposeAll(LikedManagers);
  for (int index : post->LikedManagers)
    if (auto manager = DataContainer::Instance()->ManagerDict.Find(index))
      LikedManagers.Add(Make<ManagerCellContext>(*manager));
}

void PhotoAppFeedCellContext::RefreshLikeDescription() {
  // The stored count leaves out the player's own like, which is added here as 0 or 1: 12 likes
  // from others read 13 once the player likes the post.
  LikeDescription.Set(WithLikeCount(_likeTemplate, _likeCount + IsLiked.Get()));
}

void PhotoAppFeedCellContext::OnClickLike() {
  auto post = Post();
  if (!post) return;
  IsLiked.Set(!IsLiked.Get());
  post->SetLiked(IsLiked.Get());
  // Only giving a like leads to the reward check, the heart and the deed; taking it back just
  // updates the post and the text.
  if (IsLiked.Get()) {
    GameLogic::PhotoApp().GrantLikeRewardIfDue();
    PhotoActions::LetHeartRise();
    Tell(Deed::LikePhoto);
  }
  RefreshLikeDescription();
}

// While the photo is not loaded this passes an empty picture, which ends in the failure toast.
void PhotoAppFeedCellContext::OnClickShare() { PhotoActions::Share(*this, PhotoTexture.Get()); }

void PhotoAppFeedCellContext::OnClickSetting() {
  if (auto post = Post()) Feed().SetSelectedFeedAndOpenSetting(*post);
}

// ---- a picture of the hall of fame

void PhotoAppHallOfFameFeedCellContext::Initialize() {
  Id = _model->Id;
  PhotoTexture.Set(_model->Image);
  FeedText.Set(Label::Plain(_model->NickName));
  auto logo = Make<LogoContext>();
  logo->Refresh(_model->LogoIndex, _model->LogoBackgroundColorIndex, _model->LogoColorIndex);
  LogoInfo.Set(logo);
  // After a failed like the cell reads the model again, so that it shows what the model now holds.
  Listen(GameLogic::PhotoApp().OnLikeFailed, &PhotoAppHallOfFameFeedCellContext::Refresh);
  Refresh();
}

std::string PhotoAppHallOfFameFeedCellContext::GetLikeCountText(int64_t likeCount) {
  return WithLikeCount(ScriptLocalization::UI_PhotoApp_Feed::FavoriteMsg4(), likeCount);
}

void PhotoAppHallOfFameFeedCellContext::Refresh() {
  IsLiked.Set(_model->IsLiked);
  // The number is capped at the largest int, 2,147,483,647, while the text below uses the full
  // 64-bit count.
  LikeCount.Set(static_cast<int>(std::min<int64_t>(_model->LikeCount, std::numeric_limits<int>::max())));
  LikeDescription.Set(GetLikeCountText(_model->LikeCount));
}

void PhotoAppHallOfFameFeedCellContext::OnClickLike() {
  // An answer that is not empty means that the like may not change now, so the press does nothing.
  if (!GameLogic::PhotoApp().CheckIfLikedValueChangeable().empty()) return;
  _model->SetLiked(!_model->IsLiked);
  if (_model->IsLiked) PhotoActions::LetHeartRise();
  // The feed's cells read their models again, and then this cell updates its own properties.
  Feed().RefreshCells();
  Refresh();
}

// ---- a promotion

PhotoAppPromotionFeedCellContext::PhotoAppPromotionFeedCellContext(std::shared_ptr<PromotionFeedModel> model)
    : IsIncludedInHallOfFame(model->IsIncludedInHallOfFame()), _model(std::move(model)) {
  Id = _model->Id;
  PhotoTexture.Set(_model->Image);
  HasLink.Set(Links::IsPage(_model->Url));
}

// Language codes are compared without regard to case, so EN matches en. The fallback looks up the
// exact key en, and without it the caption is empty.
std::string PhotoAppPromotionFeedCellContext::GetHeaderTextOfCurrentLanguage(const TextMap& headers) {
  for (auto& [language, header] : headers)
    if (TextUtil::ToLower(language) == TextUtil::ToLower(Localization::LanguageCode())) return header;
  auto english = headers.Find("en");
  return english ? *english : "";
}

void PhotoAppPromotionFeedCellContext::Refresh() {
  FeedText.Set(Label::Plain(GetHeaderTextOfCurrentLanguage(_model->HeaderDict)));
}

void PhotoAppPromotionFeedCellContext::OnClickLinkButton() { Device::OpenUrl(_model->Url); }

// ---- pictures to swipe through

PhotoAppScrollableFeedCellContext::PhotoAppScrollableFeedCellContext(
    const std::string& id, const std::vector<std::shared_ptr<PhotoAppFeedCellBaseContext>>& pages) {
  Id = id;
  for (auto& page : pages) FeedCellContexts.Add(page);
  // One dot for each page, so a page number also serves as the index of its dot.
  MakePageDots(NavigationDotContexts, FeedCellContexts.Count());
}

void PhotoAppScrollableFeedCellContext::Initialize() {
  Listen(Page.OnChanged, &PhotoAppScrollableFeedCellContext::Refresh);
  Listen(GameLogic::PhotoApp().OnLikeFailed, &PhotoAppScrollableFeedCellContext::Refresh);
  Refresh();
}

// Null for a number outside the pages, which includes every number while there are no pages.
// Callers have to check for it.
PhotoAppFeedCellBaseContext* PhotoAppScrollableFeedCellContext::CurrentPage() const {
  if (Page.Get() >= 0 && Page.Get() < FeedCellContexts.Count()) return FeedCellContexts[Page.Get()].get();
  Log::Error("Invalid page number({}).", Page.Get());
  return nullptr;
}

void PhotoAppScrollableFeedCellContext::Refresh() {
  auto page = CurrentPage();
  if (!page) return;
  // The page goes first, because the lines below copy its properties.
  page->Refresh();
  LightPageDot(NavigationDotContexts, Page.Get());
  FeedText.Set(page->FeedText.Get());
  // The kind of page decides what is shown: logo and likes come only from a hall of fame picture,
  // the link only from a promotion. For other pages these are cleared, so nothing remains from the
  // page before.
  auto famous = dynamic_cast<PhotoAppHallOfFameFeedCellContext*>(page);
  IsOnHallOfFamePage.Set(famous != nullptr);
  LogoInfo.Set(famous ? famous->LogoInfo.Get() : nullptr);
  IsLiked.Set(famous && famous->IsLiked.Get());
  LikeDescription.Set(famous ? famous->LikeDescription.Get() : "");
  auto promotion = dynamic_cast<PhotoAppPromotionFeedCellContext*>(page);
  HasLink.Set(promotion && promotion->HasLink.Get());
}

void PhotoAppScrollableFeedCellContext::OnClickLike() {
  auto famous = dynamic_cast<PhotoAppHallOfFameFeedCellContext*>(CurrentPage());
  if (!famous) return;
  famous->OnClickLike();
  // The press changed the page's own properties, which have to be copied into the strip again.
  Refresh();
}

void PhotoAppScrollableFeedCellContext::OnClickLinkButton() {
  if (auto promotion = dynamic_cast<PhotoAppPromotionFeedCellContext*>(CurrentPage())) promotion->OnClickLinkButton();
}

// Closing is left to the phone, as if its main button had been pressed.
void PhotoAppScrollableFeedCellContext::OnClickCloseButton() { ContextOf<PhoneWindowContext>()->PressMainButton(); }
