#pragma once

#include "services/game_server.h"

#include "game/ui/context_control.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/mail/post_cell_context.h"
#include "game/ui/windows/shop/featured_promotion_context.h"

ENUM(PostViewPage, Overview, PostDetail)

// The phone's mailbox.
class PostWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<PostViewPage> ViewPage;
  Property<float> PageAlpha;  // a page fades in
  Property<bool> HasReceivablePostsExceptAd;
  Property<bool> IsEmpty;
  Property<std::shared_ptr<PostCellContext>> SelectedCell;
  Property<std::shared_ptr<::FeaturedPromotionContext>> FeaturedPromotionContext;
  Collection<PostCellContext> PostCells;

  bool SystemPostRefreshFlag = false;     // the server has announced a post that is not fetched yet
  Property<bool> PostNotificationToggle;  // the badge
  static inline const Static<Event<>> OnNotificationToggled;

  void Initialize() override;
  void OnBackRequested() override;  // also the phone's main button
  void PressReceiveButton();        // the open post, or all of them
  void RefreshCouponPosts();        // when the player comes back from the coupon page
  void TogglePostNotification(bool isOn);

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void OnDequeued() override;

 private:
  // The list
  void ShowPage(PostViewPage page);
  void WatchForEnds();
  void UpdatePostCells();
  void RenewPostCells();
  void AddReceivablePostCellsIfNotExists();
  void RemoveExpiredPostCells();
  void RandomizeIndexOfRewardedAdPost();
  void RefreshCells();
  void RemovePostContext(PostCellContext* cell);
  void OnCellSlided(PostCellContext* cell);
  std::shared_ptr<PostCellContext> Listed(const PostCellContext* cell) const;

  // Receiving
  void OnPostSelected(PostCellContext* cell);
  void ReceiveSinglePost();
  void ReceiveAllPosts();
  void RequestPostRewardedAd(std::shared_ptr<IPost> post);
  PostReceiveCallback BeginReceiving();
  void OnReceived(const PostReceiveResult& result);
  void GrantRewards(const std::vector<RewardPayload>& rewards);

  // News
  void OnLetterAdded();
  void OnNewPostCreated(const NewPost& post);
  void FetchAdminPosts();
  Task<> FetchCouponPosts();

  bool _isReceiving = false;
  Routine _clock;
};
