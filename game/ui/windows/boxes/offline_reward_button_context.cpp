/*
 * Keeps the home screen up to date on the cold brew tower in two separate ways. The button asks
 * the tower once a second whether its reward is collectable and hands a tap on to the tower
 * itself. The badge waits for the tower to be full, a different test, and then also sends a phone
 * message. Neither stores the tower: it is looked up on each use, and a missing one counts as
 * nothing to collect.
 */
#include "game/ui/windows/boxes/offline_reward_button_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/misc_tower.h"
#include "game/data/names.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

FIELDS(OfflineRewardButtonContext, IsOfflineRewardGrantable, OpenOfflineReward)

namespace {

// Null if there is no such tower or it is of another class, so callers test the result before use.
DutchTower* ColdBrewTower() { return dynamic_cast<DutchTower*>(Tower::GetAnyTower(TowerId::Dutch)); }

// The cold brew tower is full.
class OfflineRewardNotificationContext : public NotificationContext {
  bool IsLit() override {
    auto tower = ColdBrewTower();
    if (!tower) return false;
    // TowerAdded makes the badge ask again, so a tower that is built later also gets its listener
    // here.
    Listen(tower->OnRewardMax, &OfflineRewardNotificationContext::OnFull);
    return tower->Logic().IsDutchFull();
  }
  RedDotCauses DependsOn() override { return {ChangeEventType::TowerAdded, SaveDataName::TimeData}; }
  void OnFull() {
    IsNotificationActive.Set(true);
    int cafe = SceneControl::CurrentCafeIndex();
    // The cafe is captured by value because the check can run after OnFull has returned. It turns
    // false once the reward is taken or the player is in another cafe.
    auto isStillFull = [cafe] {
      auto tower = ColdBrewTower();
      return tower && SceneControl::CurrentCafeIndex() == cafe && tower->Logic().IsDutchFull();
    };
    ContextControl::ToastPhoneMessage({.App = AppType::OfflineReward,
                                       .TitleTerm = ScriptTerms::UI::OfflineReward,
                                       .MessageTerm = ScriptTerms::UI::LogoutRewardFullPopup_Exp_0,
                                       .Parameters = {{LocalizeParams::Value, CafeNameOf(cafe)}},
                                       .IsNews = isStillFull});
  }
};

}  // namespace

ANNOUNCE(Badge::Of<OfflineRewardNotificationContext>(BadgeType::OfflineReward));
ANNOUNCE(HomePart{.Layout = "offline_reward_button", .Place = HomePlace::Left, .Order = 50});
ANNOUNCE(GuideSpot{.Type = GuideType::DutchInfo, .Path = "OfflineReward/Slider"});

void OfflineRewardButtonContext::Initialize() {
  HomePartContext::Initialize();
  EverySecond([this] { Refresh(); });
}

void OfflineRewardButtonContext::Refresh() {
  auto tower = ColdBrewTower();
  IsOfflineRewardGrantable.Set(tower && tower->Logic().IsCollectable());
}

void OfflineRewardButtonContext::OpenOfflineReward() {
  if (auto tower = ColdBrewTower()) tower->OnClickObject();
}
