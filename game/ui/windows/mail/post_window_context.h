#pragma once

#include "services/game_server.h"

#include "game/save/models/post.h"
#include "game/ui/context_control.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

// A post in the list.
class PostCellContext : public Context {
 public:
  static constexpr int RewardsInOverview = 5;

  const std::shared_ptr<IPost> Post;
  Property<std::string> Name, Content, Expiration;
  Property<bool> IsReceived;
  Property<Picture> Sprite;
  Collection<ItemCellContext> Rewards;
  Event<PostCellContext*> OnSelected, OnRemovalRequested;

  explicit PostCellContext(std::shared_ptr<IPost> post) : Post(std::move(post)) {}
  void Initialize() override { Refresh(); }
  void Refresh(int rewardCount = RewardsInOverview);
  RewardedAdPostPayload* AdPost() const { return dynamic_cast<RewardedAdPostPayload*>(Post.get()); }
  bool IsOver() const;  // nothing can be received any more, and nothing was
  void PressSelectButton() { OnSelected.Raise(this); }
  void PressRemoveButton() { OnRemovalRequested.Raise(this); }
};

ENUM(PostViewPage, Overview, PostDetail)

// The phone's mailbox.
class PostWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<PostViewPage> ViewPage;
  Property<bool> HasReceivablePostsExceptAd;
  Property<std::shared_ptr<PostCellContext>> SelectedCell;
  Collection<PostCellContext> PostCells;

  void Initialize() override;
  void OnBackRequested() override;
  void PressReceiveButton();  // the open post, or all of them
  void RefreshCouponPosts();  // the player comes back from the page for coupons
  bool HasNews() const { return _hasNews; }
  void SetNews(bool hasNews);  // the badge

 protected:
  void OnShowing() override;
  void OnDequeued() override;

 private:
  // The list
  void UpdatePostCells();
  void RemoveOverCells();
  void PlaceAdPost();
  void RemovePost(PostCellContext* cell);

  // Receiving
  void OnPostSelected(PostCellContext* cell);
  void Receive(IPost& post);
  void WatchAd(std::shared_ptr<IPost> post);
  PostReceiveCallback OnReceived();

  Task<> FetchNewPosts(PostKind kind, double delay);
  bool _hasNews = false;
};
