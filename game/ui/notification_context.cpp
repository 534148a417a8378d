/*
 * Recomputes a badge's lit state whenever one of its causes changes, and once in the frame after
 * initialisation, so it starts out unlit until then.
 */
#include "game/ui/notification_context.h"

#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"

void NotificationContext::Initialize() {
  RedDotCause::Follow(*this, DependsOn(), [this] { RefreshNotification(); });
  After(NextFrame(), [this] { RefreshNotification(); });
}

void NotificationContext::RefreshNotification() { IsNotificationActive.Set(IsLit()); }

bool NotificationContext::IsUnlocked(ContentType content) { return GameLogic::Content().IsContentUnlocked(content); }
