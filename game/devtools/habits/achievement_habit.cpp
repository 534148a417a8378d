/*
 * Opens the achievements when their badge is active, then claims there one touch at a time.
 */
#include "game/cafe/achievements/miniroom.h"
#include "game/devtools/habits/claims.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/achievements/achievement_window_context.h"

namespace {

// Claims the steps that are reached, and watches the room celebrate them.
class AchievementHabit : public Habit {
 public:
  AchievementHabit() {
    Handle(WindowName::Achievement,
           [] { return Claims::PressMission(ContextOf<AchievementWindowContext>()->Missions); });
    // This touches nothing: true keeps the player in the room while the level-up lasts, and false
    // lets it leave.
    Handle(WindowName::Miniroom, [] { return Miniroom::Get()->IsLevelUp; });
  }

  bool PlayAtHome() override {
    // The badge is checked first, so the phone is not taken out for nothing.
    return NotificationContainerContext::IsActive(BadgeType::Achievement) && OpenApp(AppType::Achievement);
  }
};
HABIT(AchievementHabit)

}  // namespace
