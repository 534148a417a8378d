#pragma once

// The badges. Gameplay says which one to look at again.
ENUM(BadgeType, BeanCard, CafePass, CatBook, Facility, Manager, Mastery, SpecialOrder, Worker, Achievement,
     OfflineReward, Photo, PhotoApp, Shop, Post, Mentoring)

class NotificationContainerContext {
 public:
  static void Refresh(BadgeType type) {}
  static void RefreshAllNotifications() {}
};
