#pragma once

#include "game/ui/badge_type.h"

class NotificationContext;

// The badges that features have announced, shared by all windows. A badge that no feature has announced is off.
class NotificationContainerContext : public Context {
 public:
  Event<BadgeType> OnBadgeChanged;

  static std::shared_ptr<NotificationContainerContext> Shared();
  static bool IsActive(BadgeType type);
  static bool HasPhoneNotification();
  static std::shared_ptr<NotificationContext> Get(BadgeType type);  // or none; only after the save is loaded

  // After the first RefreshAllNotifications, badges refresh themselves whenever one of their causes changes.
  static void Refresh(BadgeType type);
  static void RefreshAllNotifications();

 private:
  void CreateBadges();
  NotificationContext* Find(BadgeType type) const;
  std::map<BadgeType, std::shared_ptr<NotificationContext>> _badges;
  bool _hasBadges = false;
};
