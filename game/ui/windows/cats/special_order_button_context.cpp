/*
 * Drives the home screen's button for special orders. A badge is lit while the quest manager holds
 * any order, and the button copies that badge and the completed state into its properties. It
 * refreshes on a badge change and on an order change, and a tap goes on to the pickup case.
 */
#include "game/ui/windows/cats/special_order_button_context.h"

#include "game/cafe/showcase/pickup_case.h"
#include "game/progression/quests/quest_manager.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/notification_context.h"

FIELDS(SpecialOrderButtonContext, IsWaiting, IsAnyCompleted, OpenSpecialOrder)

namespace {
class SpecialOrderNotificationContext : public NotificationContext {
  bool IsLit() override { return !QuestManager::Instance()->SpecialOrderQuests.empty(); }
  RedDotCauses DependsOn() override { return {ChangeEventType::SpecialOrderQuest}; }
};
}  // namespace

ANNOUNCE(Badge::Of<SpecialOrderNotificationContext>(BadgeType::SpecialOrder));
ANNOUNCE(HomePart{.Layout = "special_order_button", .Place = HomePlace::Left, .Order = 40});

void SpecialOrderButtonContext::OpenSpecialOrder() {
  // Without a pickup case the tap does nothing.
  if (auto pickupCase = PickupCase::Get()) pickupCase->OnClick();
}

void SpecialOrderButtonContext::Initialize() {
  HomePartContext::Initialize();
  // IsWaiting comes from the badge and not from the orders, so the button has to hear when the
  // badge itself changes.
  Listen(NotificationContainerContext::Shared()->OnBadgeChanged, &SpecialOrderButtonContext::Refresh);
}

void SpecialOrderButtonContext::Refresh() {
  IsWaiting.Set(NotificationContainerContext::IsActive(BadgeType::SpecialOrder));
  IsAnyCompleted.Set(QuestManager::Instance()->IsAnySpecialOrderCompleted());
}

void SpecialOrderButtonContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::SpecialOrderQuest) Refresh();
}
