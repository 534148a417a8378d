#include "game/ui/notification_context.h"

#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"

void NotificationContext::Initialize() {
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &NotificationContext::OnAssetChanged);
  Listen(GameLogic::Content().OnContentUnlocked, &NotificationContext::RefreshSoon);
  RefreshSoon();
}

void NotificationContext::RefreshNotification() { IsNotificationActive.Set(IsLit()); }

void NotificationContext::RefreshSoon() {
  if (!_soon) _soon = After(NextFrame(), [this] { RefreshNotification(); });
}

void NotificationContext::OnAssetChanged(ChangeEventType change, const std::any&) {
  if (Concerns(change)) RefreshSoon();
}

bool NotificationContext::IsAppInstalled(AppType app) {
  auto phone = ContextOf<MainWindowContext>();
  return phone && phone->IsAppInstalled(app);
}

bool NotificationContext::IsUnlocked(ContentType content) { return GameLogic::Content().IsContentUnlocked(content); }
