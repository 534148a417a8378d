#pragma once

#include "game/data/tables/cat.h"
#include "game/data/tables/story.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/cats/special_order_quest_cell_context.h"

// A post of a cat, with its order and its story. It counts as seen when the profile closes.
class CatBookFeedCellContext : public WindowContext {
 public:
  Property<std::string> Name, Text, LikeCount;
  Property<Picture> ProfileImage, FeedImage;
  Property<bool> HasFeedImage, IsLiked, IsUnwatched;
  Property<std::shared_ptr<SpecialOrderQuestCellContext>> Quest;
  Property<bool> IsUnlockedStory, IsStoryUnwatched;
  Dictionary StoryNameParams;

  explicit CatBookFeedCellContext(const DataTable::CatBook& post);
  void Initialize() override { FollowWindow(WindowName::CatBookProfile); }
  void Dispose() override;
  int FeedIndex() const { return _post.Index; }

  void PressLikeButton();  // the first like after a while earns a reward
  void ToStory();

 protected:
  void OnHiding() override;

 private:
  void RefreshLike();

  const DataTable::CatBook& _post;
};

// A story that a cat has told, or wants to tell.
class CatBookStoryCellContext : public Context {
 public:
  Property<std::string> TitleTerm, CashReward;
  Property<bool> IsUnwatched;

  explicit CatBookStoryCellContext(const DataTable::StoryInfo& story);
  void WatchStory();

 private:
  const DataTable::StoryInfo& _story;
};

// The stories of a cat in one cafe.
class CatBookBranchCellContext : public Context {
 public:
  Property<std::string> CafeIdTerm;
  Dictionary CafeIdParams;
  Collection<CatBookStoryCellContext> StoryCells;
  Property<bool> IsStoryExpanded = true;
  Property<bool> IsUnwatched;

  CatBookBranchCellContext(int cafeId, const std::vector<const DataTable::StoryInfo*>& stories);
};
