#pragma once

#include "game/ui/logo_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/windows/managers/manager_cell_context.h"

class HallOfFameFeedModel;
class PhotoAppFeedModel;
class PromotionFeedModel;

// An item of the photo feed.
class PhotoAppFeedCellBaseContext : public Context {
 public:
  std::string Id;
  Property<Picture> PhotoTexture;
  Property<std::string> FeedText;  // the caption

  virtual DateTime CreatedAtDt() const { return {}; }
  virtual void Refresh() {}
  static std::string ConvertLikeCountToString(int64_t likeCount);  // 999, 1.00K, 1.23M
};

// A post of the player.
class PhotoAppFeedCellContext : public PhotoAppFeedCellBaseContext {
 public:
  Property<bool> IsLiked;
  Property<std::string> LikeDescription;
  Collection<ManagerCellContext> LikedManagers;
  Property<bool> IsNearSight;  // its photo is only loaded then

  explicit PhotoAppFeedCellContext(const PhotoAppFeedModel& post);
  void Initialize() override;
  DateTime CreatedAtDt() const override { return _savedAt; }
  void Refresh() override;
  void ReleasePhoto();
  void OnClickLike();
  void OnClickShare();
  void OnClickSetting();

 private:
  PhotoAppFeedModel* Post() const;  // none once it is deleted
  Task<> LoadPhoto();
  void LoadPhotoIfNear();
  void RefreshLikeDescription();

  Routine _loading;
  int _index;
  DateTime _savedAt;
  int _likeCount = 0;  // from others
  std::string _likeTemplate;
};

// A picture from the cloud storage: a tap shows it large.
class PhotoAppRemoteFeedCellContext : public PhotoAppFeedCellBaseContext {
 public:
  Event<std::string> OnDetailWindowRequested;  // with its id
  void OnClickThumbnail() { OnDetailWindowRequested.Raise(Id); }
};

class PhotoAppHallOfFameFeedCellContext : public PhotoAppRemoteFeedCellContext {
 public:
  Property<std::shared_ptr<LogoContext>> LogoInfo;
  Property<bool> IsLiked;
  Property<std::string> LikeDescription;
  Property<int> LikeCount;
  Property<bool> HasPicture = true;  // a place in the grid without a cell reads false

  explicit PhotoAppHallOfFameFeedCellContext(std::shared_ptr<HallOfFameFeedModel> model) : _model(std::move(model)) {}
  void Initialize() override;
  void Refresh() override;
  void OnClickLike();
  static std::string GetLikeCountText(int64_t likeCount);

 private:
  std::shared_ptr<HallOfFameFeedModel> _model;
};

class PhotoAppPromotionFeedCellContext : public PhotoAppRemoteFeedCellContext {
 public:
  const bool IsIncludedInHallOfFame;
  Property<bool> HasLink;

  explicit PhotoAppPromotionFeedCellContext(std::shared_ptr<PromotionFeedModel> model);
  void Initialize() override { Refresh(); }
  void Refresh() override;
  void OnClickLinkButton();
  static std::string GetHeaderTextOfCurrentLanguage(const TextMap& headers);  // else the English one, else none

 private:
  std::shared_ptr<PromotionFeedModel> _model;
};

// Pictures to swipe through, with the caption and likes of the current one: a strip in the feed, or the large view.
class PhotoAppScrollableFeedCellContext : public PhotoAppFeedCellBaseContext {
 public:
  Collection<PhotoAppFeedCellBaseContext> FeedCellContexts;
  Collection<BoolContext> NavigationDotContexts;
  Property<int> Page;  // a swipe turns it
  Property<bool> IsOnHallOfFamePage, HasLink;
  Property<std::shared_ptr<LogoContext>> LogoInfo;
  Property<bool> IsLiked;
  Property<std::string> LikeDescription;

  PhotoAppScrollableFeedCellContext(const std::string& id,
                                    const std::vector<std::shared_ptr<PhotoAppFeedCellBaseContext>>& pages);
  void Initialize() override;
  void Refresh() override;
  void OnClickLike();
  void OnClickLinkButton();
  void OnClickCloseButton();

 private:
  PhotoAppFeedCellBaseContext* CurrentPage() const;  // none, and logged, when there is no such page
};
