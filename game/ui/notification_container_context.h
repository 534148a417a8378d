#pragma once

#include "game/data/items/app.h"
#include "game/save/change_event_type.h"

// The badges. Gameplay says which one to look at again.
ENUM(BadgeType, BeanCard, CafePass, CatBook, Facility, Manager, Mastery, SpecialOrder, Worker, Achievement,
     OfflineReward, Photo, PhotoApp, Shop, Post, Mentoring, WorldMap)

// The red dots on buttons and apps: something waits there. The same ones for all windows.
class NotificationContainerContext : public Context {
 public:
  Property<bool> Facility;       // a tower can be built
  Property<bool> Worker;         // a mouse can be hired
  Property<bool> OfflineReward;  // the cold brew is full
  Property<bool> WorldMap;       // a cafe can be bought
  Property<bool> Post;           // unread mail
  Property<bool> Phone;          // one of its apps has a badge

  static std::shared_ptr<NotificationContainerContext> Shared();
  static void Refresh(BadgeType type);
  static void RefreshAllNotifications();
  Property<bool>* BadgeOf(AppType app);  // or none

 private:
  void OnAssetChanged(ChangeEventType type, const std::any& details);
  void RefreshOfflineReward(), OnOfflineRewardFull();
};
