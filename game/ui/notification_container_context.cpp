#include "game/ui/notification_container_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/misc_tower.h"
#include "game/foundation/red_dot_controller.h"
#include "game/logic/content_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/context_control.h"
#include "game/ui/red_dot_rules.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_window_context.h"
#include "game/ui/windows/mail/post_window_context.h"

FIELDS(NotificationContainerContext, Facility, Worker, OfflineReward, WorldMap, Post, Phone)

namespace {

bool CanBuyCafe() {
  auto window = ContextOf<WorldWindowContext>();
  if (!window || !GameLogic::Content().IsContentUnlocked(ContentType::WorldMap)) return false;
  window->RefreshAllCafe();
  return window->IsCafePurchasable();
}
bool HasNewPost() {
  auto window = ContextOf<PostWindowContext>();
  return window && GameLogic::Content().IsContentUnlocked(ContentType::Post) && window->HasNews();
}

}  // namespace

std::shared_ptr<NotificationContainerContext> NotificationContainerContext::Shared() {
  static const Static<std::shared_ptr<NotificationContainerContext>> s_shared;
  if (!*s_shared) *s_shared = Make<NotificationContainerContext>();
  return *s_shared;
}

void NotificationContainerContext::Refresh(BadgeType type) {
  auto badges = Shared();
  if (type == BadgeType::Facility) badges->Facility.Set(RedDotController::Instance()->GetStatus<TowerRedDotSO>());
  if (type == BadgeType::Worker) badges->Worker.Set(RedDotController::Instance()->GetStatus<StaffingRedDotSO>());
  if (type == BadgeType::OfflineReward) badges->RefreshOfflineReward();
  if (type == BadgeType::WorldMap) badges->WorldMap.Set(CanBuyCafe());
  if (type == BadgeType::Post) badges->Post.Set(HasNewPost());
  badges->Phone.Set(badges->Facility.Get() || badges->Worker.Get() || badges->Post.Get());
}

void NotificationContainerContext::RefreshAllNotifications() {
  auto badges = Shared();
  badges->Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &NotificationContainerContext::OnAssetChanged);
  for (auto type : EnumValues<BadgeType>()) Refresh(type);
}

Property<bool>* NotificationContainerContext::BadgeOf(AppType app) {
  return app == AppType::Facility   ? &Facility
         : app == AppType::Staffing ? &Worker
         : app == AppType::Mail     ? &Post
                                    : nullptr;
}

void NotificationContainerContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  using enum ChangeEventType;
  bool isTowerAdded = type == TowerAdded;
  // The open app shows by itself what can be built.
  if ((type == Coin || isTowerAdded) && !UINavigation::ContainsWindow(WindowName::Construct))
    Refresh(BadgeType::Facility);
  if (type == MouseCoin || isTowerAdded || type == WatchedStory) Refresh(BadgeType::Worker);
  if (type == ChangeEventType::Fame || type == Manager || type == Cash) Refresh(BadgeType::WorldMap);
  if (type == ChangeEventType::Fame) Refresh(BadgeType::Post);
}

void NotificationContainerContext::RefreshOfflineReward() {
  auto dutch = dynamic_cast<DutchTower*>(Tower::GetAnyTower(TowerId::Dutch));
  if (!dutch) return OfflineReward.Set(false);
  Listen(dutch->OnRewardMax, &NotificationContainerContext::OnOfflineRewardFull);
  Listen(dutch->Logic().OnGetRewarded, &NotificationContainerContext::RefreshOfflineReward);
  OfflineReward.Set(dutch->Logic().IsDutchFull());
}
void NotificationContainerContext::OnOfflineRewardFull() {
  OfflineReward.Set(true);
  ContextControl::ToastPhoneMessage({.App = AppType::OfflineReward,
                                     .TitleTerm = "UI/OfflineReward",
                                     .MessageTerm = "UI/LogoutRewardFullPopup_Exp_0",
                                     .Parameters = {{"VALUE", std::to_string(SceneControl::CurrentCafeIndex())}}});
}
