#pragma once

#include "game/ui/badge_type.h"

class NotificationContext;

// The badges that the features have announced: the same ones for all windows. One that nobody has announced is off.
class NotificationContainerContext : public Context {
 public:
  Event<BadgeType> OnBadgeChanged;

  static std::shared_ptr<NotificationContainerContext> Shared();
  static bool IsActive(BadgeType type);
  static bool HasPhoneNotification();
  static std::shared_ptr<NotificationContext> Get(BadgeType type);  // or none; once the save is loaded

  // They follow what they depend on by themselves, from the start's first refreshing of all of them on.
  static void Refresh(BadgeType type);
  static void RefreshAllNotifications();

 private:
  void CreateBadges();
  NotificationContext* Find(BadgeType type) const;
  std::map<BadgeType, std::shared_ptr<NotificationContext>> _badges;
  bool _hasBadges = false;
};
