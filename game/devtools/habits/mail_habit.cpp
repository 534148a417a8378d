/*
 * Opens the mail app from home while its badge is active, and presses the button that receives
 * everything.
 */
#include "game/devtools/habit.h"
#include "game/ui/notification_container_context.h"

namespace {

// Empties the mailbox when its badge is on.
class MailHabit : public Habit {
 public:
  MailHabit() { Handle(WindowName::Post, {"Post/ReceiveAll/Button"}); }

  bool PlayAtHome() override {
    return NotificationContainerContext::IsActive(BadgeType::Post) &&
           _visits.Try([this] { return OpenApp(AppType::Mail); });
  }

 private:
  // Keeps a badge that stays on from reopening the mailbox straight away.
  NowAndThen _visits{std::chrono::minutes(10)};
};
HABIT(MailHabit)

}  // namespace
