// The entry points to the list of achievements.
#include "game/foundation/announced.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/notification_context.h"
#include "game/ui/windows/home/phone_app.h"

namespace {

class AchievementNotificationContext : public NotificationContext {
  bool IsLit() override {
    // A reward waiting behind a locked feature does not light the badge.
    return IsUnlocked(ContentType::Achievement) && GameLogic::Achievement().HasAchievementRewards();
  }
  RedDotCauses DependsOn() override { return {SaveDataName::AchievementData}; }
};

}  // namespace

// The phone app below refers to this badge by the same BadgeType, so the two must stay equal.
ANNOUNCE(Badge::Of<AchievementNotificationContext>(BadgeType::Achievement, Badge::AlsoOnPhoneButton));
// Content is the type that IsLit checks as well, so app and badge name the same feature.
ANNOUNCE(PhoneApp{.Type = AppType::Achievement,
                  .Content = ContentType::Achievement,
                  .Window = WindowName::Achievement,
                  .Badge = BadgeType::Achievement});
