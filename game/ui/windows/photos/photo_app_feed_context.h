#pragma once

#include "game/ui/windows/photos/photo_app_feed_cells.h"

// The lists of the photo feed. The player's own holds the posts, a strip of the hall of fame and, once it is long
// enough, a promotion.
class PhotoAppFeedContext : public Context {
 public:
  static constexpr auto HallOfFameFeedId = "HOF";  // of the strip
  static constexpr int ShowPromotionFeedCountThreshold = 5;

  Collection<PhotoAppFeedCellBaseContext> Cells;
  Collection<PhotoAppHallOfFameFeedCellContext> HofCells;
  Collection<PhotoAppPromotionFeedCellContext> PromotionCells;
  Property<std::shared_ptr<PhotoAppPromotionFeedCellContext>> HallOfFamePromotionCell;
  Property<bool> IsHallOfFamePhotosFetched, IsHallOfFamePromotionPhotoFetched;
  Property<bool> IsHallOfFameLoading;
  Property<bool> HasPosts;
  Property<std::string> FeedCount;
  Property<bool> IsSettingActive;
  Property<std::string> SelectedFeedCreatedAtText;
  Event<> ResetScrollPageTrigger, RandomizeHallOfFameCellArrangementTrigger;
  Event<std::shared_ptr<PhotoAppScrollableFeedCellContext>> OnDetailWindowRequested;

  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void RefreshCells();

  // Both fetch and load whatever is missing.
  void RefreshHallOfFameFeeds();
  void RefreshPromotionFeeds();

  // What the player's own list holds.
  int CustomFeedCount() const;
  int HallOfFameFeedCount() const { return Strip() ? 1 : 0; }
  int PromotionFeedCount() const { return FeedPromotion() ? 1 : 0; }
  bool HasNoFeed() const { return CustomFeedCount() + HallOfFameFeedCount() + PromotionFeedCount() == 0; }

  // The panel of a post.
  void SetSelectedFeedAndOpenSetting(const PhotoAppFeedModel& post);
  void CloseSetting() { IsSettingActive.Set(false); }
  void SavePhoto();
  void DeleteFeed();

 private:
  std::shared_ptr<PhotoAppScrollableFeedCellContext> Strip() const;
  std::shared_ptr<PhotoAppPromotionFeedCellContext> FeedPromotion() const;
  std::shared_ptr<PhotoAppPromotionFeedCellContext> FindPromotion(bool isForHallOfFame) const;
  void RefreshPostCells();
  void RefreshRemoteCells();
  void SortCells();
  void ShuffleHallOfFame();

  Task<> LoadHallOfFame();
  Task<> LoadPromotions();
  template <class Kind, class Models>
  void Fill(Collection<Kind>& cells, const Models& models);
  void OnHallOfFameDetailWindowRequested(const std::string& selectedFeedId);

  int _selectedIndex = 0;
  int _hallOfFameLoads = 0;  // under way
};
