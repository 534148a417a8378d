/*
 * Shows how full the tower is and passes events on to the logic of the current cafe, which keeps
 * the timer and the rewards. The fill is read once a second, and again at once when a refill skill
 * changes or the rewards have been collected. Focusing the tower opens the window for the rewards.
 */
#include "game/cafe/towers/misc_tower.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"

DutchTowerLogic& DutchTower::Logic() const { return GameLogic::GetDutchTowerLogic(SceneControl::CurrentCafeIndex()); }

void DutchTower::InitializeTower() {
  MiscTower::InitializeTower();
  Logic().InitializeTimer();
  Logic().RescheduleNotification();
  EverySecond([this] {
    RefreshLiquid();
    CheckFull();
  });
  Listen(Program::OnPaused, [this](bool isPaused) {
    if (isPaused) Logic().RescheduleNotification();  // it may hold more than when it was emptied
  });
  Listen(SkillManager::Instance()->OnSkillChanged, [this] { Logic().RescheduleNotification(); });  // also at the start
  Listen(SkillManager::Instance()->OnSkillAdded, &DutchTower::OnSkillChanged);
  Listen(SkillManager::Instance()->OnSkillRemoved, &DutchTower::OnSkillChanged);
  Listen(Logic().OnGetRewarding, &DutchTower::ShowRewards);
  Listen(Logic().OnGetRewarded, &DutchTower::RefreshLiquid);
}

void DutchTower::OnBuildTower() {
  Tower::OnBuildTower();
  Logic().InitializeTimer();
}

void DutchTower::RefreshLiquid() {
  // Even an empty tower keeps a thin layer of 0.05, and a ratio above 1 does not overflow the
  // glass.
  if (auto liquid = Object().Find("Liquid"))
    liquid->LocalScale.y = std::clamp(static_cast<float>(Logic().ElapsedRatio()), 0.05f, 1.f);
}
void DutchTower::CheckFull() {
  bool isFull = Logic().ElapsedRatio() >= 1;
  // Raised only on the change to full, not every second. A tower that is already full when it
  // loads raises it at the first check, because _isFull starts as false.
  if (isFull && !_isFull) OnRewardMax.Raise();
  _isFull = isFull;
}

void DutchTower::OnSkillChanged(const Skill& skill) {
  if (skill.SkillType != SkillType::DutchRefill) return;
  double share = SkillManager::Instance()->GetOverallSkillValue(SkillType::DutchRefill);
  // A share of 0.5 with a maximum of 120 minutes adds 3600 seconds, which is half a filling.
  Logic().AddTimerPassedSeconds(static_cast<int>(share * Logic().MaxMinute() * 60));
  Logic().RescheduleNotification();
  RefreshLiquid();
}

void DutchTower::ShowRewards() {
  constexpr double homeIsBack = 0.2;  // and shows the counters that the rewards fly to
  auto& logic = Logic();
  // The amounts are copied now, because the effect starts later and the logic may hold other
  // values by then.
  std::vector<Item> rewards = {{ItemType::Coin, logic.CoinReward}, {ItemType::MouseCoin, logic.MouseCoinReward}};
  if (logic.CashReward > 0) rewards.emplace_back(ItemType::Cash, logic.CashReward);
  After(Seconds(homeIsBack), [rewards] {
    for (auto& reward : rewards) CollectEffect::ExecuteEffect(reward);
  });
}

void DutchTower::OnFocused() {
  UINavigation::Push(WindowName::OfflineReward, {.KeepsBeforeInteractable = true});
  Tower::OnFocused();  // last, so that a story that it starts is on top
}
void DutchTower::OnFocusModeDequeued() {
  Focus(false);
  CameraManager::Instance()->DisableOrbitCamera();
  CameraManager::Instance()->ResetCameraRotation(1);
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1);
}
