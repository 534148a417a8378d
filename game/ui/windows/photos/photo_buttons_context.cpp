/*
 * Computes what the photo buttons on the home screen show, and opens the photo app on the page a
 * button stands for. Refresh derives the button flags from the unlock state, the remote config and
 * the badge, both on focus and when a badge changes. Focus also runs a check that may put a bubble
 * on one of the mice in the cafe.
 */
#include "game/ui/windows/photos/photo_buttons_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/remote_config_util.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/photo_logic.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/photos/photo_app_window_context.h"

FIELDS(PhotoButtonsContext, IsPhotoAppFeedActive, HasLevelReward, HasButtons, OpenPhotoApp, OpenPhotoAppHallOfFame)

ANNOUNCE(HomePart{
    .Layout = "photo_buttons", .Place = HomePlace::Top, .Order = 50, .Content = ContentType::PhotoAppFeed});

namespace {
PhotoAppWindowContext& OpenFeedWindow() {
  UINavigation::OpenPhone();
  UINavigation::Push(WindowName::PhotoApp, {.HidesBefore = true});
  return *ContextOf<PhotoAppWindowContext>();
}
}  // namespace

void PhotoButtonsContext::Initialize() {
  HomePartContext::Initialize();
  // Badges can change while the home screen keeps its focus, so OnFocus alone would leave
  // HasLevelReward stale.
  Listen(NotificationContainerContext::Shared()->OnBadgeChanged, [this] { Refresh(); });
}

void PhotoButtonsContext::Refresh() {
  IsPhotoAppFeedActive.Set(IsUnlocked.Get() && RemoteConfigUtil::GetBoolValue(RemoteConfigKey::HallOfFameEnabled));
  HasLevelReward.Set(NotificationContainerContext::IsActive(BadgeType::PhotoApp));
  // Derived from the two flags above, so it must be set after them. A reward alone is enough to
  // show the buttons, even with the feed off.
  HasButtons.Set(IsPhotoAppFeedActive.Get() || HasLevelReward.Get());
}

void PhotoButtonsContext::OnFocus() {
  Refresh();
  CreatePhotoPromotionBubble();
}

void PhotoButtonsContext::OpenPhotoApp() { OpenFeedWindow().OnClickUser(); }
void PhotoButtonsContext::OpenPhotoAppFeed() { OpenFeedWindow().OnClickFeed(); }
void PhotoButtonsContext::OpenPhotoAppHallOfFame() { OpenFeedWindow().OnClickHallOfFame(); }

void PhotoButtonsContext::CreatePhotoPromotionBubble() {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Photo) ||
      !GameLogic::Photo().IsPhotoRewardGrantable(SceneControl::CurrentCafeIndex()))
    return;
  auto mice = Scenes::FindAll<WorkerMouse>();
  // Mice that cannot pose are removed before the pick, so the list may be empty by the next line.
  std::erase_if(mice, [](auto mouse) { return !mouse->CanPose(); });
  if (!mice.empty()) AnyOf(mice)->AddInteractableBubble();
}
