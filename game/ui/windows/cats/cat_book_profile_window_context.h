#pragma once

#include "game/ui/asset_context.h"
#include "game/ui/windows/cats/cat_book_profile_cells.h"

// The page of one cat: who it is, its posts, and its stories. New ones come first.
class CatBookProfileWindowContext : public AssetContext {
 public:
  Property<std::string> Name, FlavorText, OccupationTerm, StoryCount;
  Dictionary NameParams, FavoriteMenuParams;
  Property<Picture> ProfileImage;
  Property<bool> IsTimelineEnabled, IsStoryEnabled;
  Property<bool> HasTimelineNotification, HasStoryNotification;
  Collection<CatBookFeedCellContext> FeedCells;
  Collection<CatBookBranchCellContext> BranchCells;

  void SetProfile(const DataTable::CatBook& latestPost);
  void SelectTimeline() { ShowTab(true); }
  void SelectStory() { ShowTab(false); }
  void Dispose() override;

  // For toasts and guides. The elements are none until the lists are laid out
  void ScrollToFeed(int catBookFeedIndex);
  void ScrollToFirstFeed();  // the latest post
  SceneObject* GetFirstFeedCellTransform() const;
  SceneObject* GetStoryTapFirstFeedTransform() const;

 protected:
  void RefreshAsset() override {}
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;

 private:
  void ShowTab(bool isTimeline);
  void FillTimeline();
  void FillStories();
  SceneObject* Element(const std::string& path) const;

  const DataTable::CatBook* _post = nullptr;
};
