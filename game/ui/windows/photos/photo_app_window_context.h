#pragma once

#include "game/ui/context_control.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/photos/photo_app_cafe_context.h"
#include "game/ui/windows/photos/photo_app_feed_context.h"
#include "game/ui/windows/photos/photo_app_user_context.h"

ENUM(PhotoAppUIType, Feed, Profile, Detail)
ENUM(PhotoAppFeedType, Feed, HallOfFame)
ENUM(PhotoAppProfileType, User, CafeList, Cafe, Stat)

// The phone's photo feed: the player's posts, the hall of fame, and the profile with level, cafes and statistics.
class PhotoAppWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<PhotoAppUIType> UiType;
  Property<PhotoAppFeedType> FeedType;
  Property<PhotoAppProfileType> ProfileType;
  Property<bool> IsCafeTabOn;  // for the list, and for a single cafe
  Property<bool> IsFeedUnlocked, IsHallOfFameEnabled;
  Property<bool> HasMorePictures;  // on the web
  Property<std::shared_ptr<PhotoAppFeedContext>> PhotoAppFeed;
  Property<std::shared_ptr<PhotoAppUserContext>> PhotoAppUser;
  Property<std::shared_ptr<PhotoAppCafeListContext>> PhotoAppCafeList;
  Property<std::shared_ptr<PhotoAppCafeContext>> PhotoAppCafe;
  Property<std::shared_ptr<PhotoAppStatContext>> PhotoAppStat;
  Property<std::shared_ptr<PhotoAppScrollableFeedCellContext>> PhotoAppDetailWindowContext;

  void Initialize() override;
  void Dispose() override;

  // The pages.
  void OnClickFeed();  // once it is unlocked
  void OnClickHallOfFame();
  void OnClickUser();
  void OnClickCafe();
  void OnClickStat();

  // Buttons that leave the app.
  void OnClickNewFeed();
  void OnClickHallOfFamePromotionButton();
  void OnClickHallOfFameExploreMorePicsButton();
  void OnBackRequested() override;

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void OnDequeued() override;
  void OnFocus() override { PhotoAppCafe.Get()->RefreshManagerPlacement(); }  // a desk may just have been filled

 private:
  void ShowFeed(PhotoAppFeedType page);
  void ShowProfile(PhotoAppProfileType page);
  void OnHallOfFameDetailWindowRequested(std::shared_ptr<PhotoAppScrollableFeedCellContext> detail);
  void LeaveDetail();

  Routine _clock;
};
