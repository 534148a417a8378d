/*
 * Switches its object on or off to match its badge, at creation and whenever badges change.
 */
#include "game/ui/components/badge_sign.h"

#include "game/ui/notification_container_context.h"

FIELDS(BadgeSign, Type)

void BadgeSign::Created() {
  Listen(NotificationContainerContext::Shared()->OnBadgeChanged, &BadgeSign::Refresh);
  Refresh();
}

void BadgeSign::Refresh() { Object().SetActive(NotificationContainerContext::IsActive(Type)); }
