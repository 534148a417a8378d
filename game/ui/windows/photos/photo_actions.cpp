/*
 * Holds the actions on photos that several pages need: checking the limit of the feed, sharing,
 * and the heart effect. Sharing ends in a single handler that either shows a toast or counts the
 * deed.
 */
#include "game/ui/windows/photos/photo_actions.h"

#include "game/cafe/object_factory.h"
#include "game/cafe/photographer.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "texts/UI.h"

bool PhotoActions::IsFeedFull() {
  // Already true at the limit itself: with a maximum of 50, the fiftieth post fills the feed.
  return Saved::PhotoFeed().PhotoAppFeeds.Count() >= DataContainer::Instance()->Config.PhotoFeedMaxCount;
}

void PhotoActions::TellFeedIsFull() {
  ContextControl::ToastSystemMessage(ScriptLocalization::UI_PhotoApp_Feed_Max::Warning());
}

void PhotoActions::Share(Listener& owner, const Picture& photo) {
  // An empty photo takes the same path as a failed share, so the player gets the toast and no deed
  // is told.
  owner.Listen(photo ? Photographer::Instance()->ShareImage(photo) : Given(false), [](bool isShared) {
    if (!isShared) {
      ContextControl::ToastSystemMessage(ScriptLocalization::UI_PhotoApp::ShareFailed());
      return;
    }
    Tell(Deed::SharePhoto);
  });
}

void PhotoActions::LetHeartRise() { ObjectFactory::CreateScreenEffect("LikePhotoApp"); }
