#pragma once

#include "game/save/models/post.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/item_cell_context.h"

ENUM(PostCellType, AdminPost, CouponPost, RewardedAdPost, InGameRewardPost)

// A post in the list. Once it is received, a swipe uncovers the button that removes it.
class PostCellContext : public Context {
 public:
  static constexpr int RewardCellMaxCountInOverviewPage = 5, RewardCellMaxCountInDetailPage = 1000;

  const std::shared_ptr<IPost> Post;
  Property<PostCellType> CellType;
  Property<std::string> Name, Content;
  Property<std::string> Expiration;  // empty for a post that stays
  Property<Picture> Sprite;
  Property<bool> IsReceived;
  Property<bool> IsRegularPost;      // a repeating post
  Property<bool> NeedsNewerVersion;  // this version does not know one of its rewards, so it stays
  Property<std::shared_ptr<::AdRemovalContext>> AdRemovalContext;
  Collection<ItemCellContext> ItemCellContexts;
  Event<PostCellContext*> OnSelected, OnRemovalRequested, OnSlided;

  Property<bool> IsSlidable, IsSlided;
  Event<> SlideBackTrigger;

  explicit PostCellContext(std::shared_ptr<IPost> post) : Post(std::move(post)) {}
  void Initialize() override;
  void UpdatePostStatus();
  void SetRewardCells(int maxCellCount = RewardCellMaxCountInOverviewPage);
  bool IsAd() const { return CellType.Get() == PostCellType::RewardedAdPost; }
  bool IsOver() const;     // it can no longer be received, and was not
  bool IsLasting() const;  // it practically never expires, so it leaves the list as soon as it is received

  void PressSelectButton() { OnSelected.Raise(this); }
  void PressRemoveButton() { OnRemovalRequested.Raise(this); }
  void SetSlided(bool isSlided);
  void SlideBack();

  // One item for each type and index, without those that this version does not know. The posts keep their own amounts.
  static std::vector<Item> ItemsOf(const std::vector<RewardPayload>& rewards);
};
