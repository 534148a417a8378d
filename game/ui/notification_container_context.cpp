/*
 * Holds one badge for each announced type and answers whether it is lit. The badges are made on
 * the first call of Get or RefreshAllNotifications, and from then on the container passes on their
 * changes through OnBadgeChanged.
 */
#include "game/ui/notification_container_context.h"

#include "game/ui/notification_context.h"

std::shared_ptr<NotificationContainerContext> NotificationContainerContext::Shared() {
  static const Static<std::shared_ptr<NotificationContainerContext>> s_shared;
  if (!*s_shared) *s_shared = Make<NotificationContainerContext>();
  return *s_shared;
}

bool NotificationContainerContext::IsActive(BadgeType type) {
  // Creates nothing, so a type reads as off until the badges have been made.
  auto badge = Shared()->Find(type);
  return badge && badge->IsNotificationActive.Get();
}

bool NotificationContainerContext::HasPhoneNotification() {
  return std::ranges::any_of(
      Announced<Badge>(), [](auto& badge) { return badge.Shown == Badge::AlsoOnPhoneButton && IsActive(badge.Type); });
}

std::shared_ptr<NotificationContext> NotificationContainerContext::Get(BadgeType type) {
  auto container = Shared();
  container->CreateBadges();
  return container->Find(type) ? container->_badges.at(type) : nullptr;
}

void NotificationContainerContext::Refresh(BadgeType type) {
  if (auto badge = Shared()->Find(type)) badge->RefreshNotification();
}

void NotificationContainerContext::RefreshAllNotifications() {
  Shared()->CreateBadges();
  for (auto type : EnumValues<BadgeType>()) Refresh(type);
}

// Not created with the container, because layouts use the container before a save is loaded.
void NotificationContainerContext::CreateBadges() {
  // The flag is set before the loop, so a badge that asks for another one while it is being
  // created does not start a second round.
  if (std::exchange(_hasBadges, true)) return;
  for (auto& announced : Announced<Badge>()) {
    auto badge = announced.Create();
    // The type is copied, since the lambda outlives this loop.
    Listen(badge->IsNotificationActive.OnChanged, [this, type = announced.Type] { OnBadgeChanged.Raise(type); });
    _badges[announced.Type] = badge;
  }
}

NotificationContext* NotificationContainerContext::Find(BadgeType type) const {
  auto badge = _badges.find(type);
  return badge == _badges.end() ? nullptr : badge->second.get();
}
