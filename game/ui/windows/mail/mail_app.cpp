/*
 * Puts the mail app on the phone with a red dot, lit while the post content is unlocked and the
 * post window's toggle is on. The dot depends on the event that the window raises in
 * TogglePostNotification.
 */
#include "game/ui/notification_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/mail/post_window_context.h"

namespace {

// There is mail that the player has not seen.
class PostNotificationContext : public NotificationContext {
  bool IsLit() override {
    auto window = ContextOf<PostWindowContext>();
    // Without a post window context there is nothing to ask, and the dot stays dark.
    return window && IsUnlocked(ContentType::Post) && window->PostNotificationToggle.Get();
  }
  RedDotCauses DependsOn() override { return {*PostWindowContext::OnNotificationToggled}; }
};

}  // namespace

ANNOUNCE(Badge::Of<PostNotificationContext>(BadgeType::Post, Badge::AlsoOnPhoneButton));
ANNOUNCE(PhoneApp{
    .Type = AppType::Mail, .Content = ContentType::Post, .Window = WindowName::Post, .Badge = BadgeType::Post});
