/*
 * Declares the window that joins the parts of a cafe pass and switches between its two tabs. The
 * parts are shared pointers in properties, created and disposed by the window itself.
 */
#pragma once

#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/pass/pass_info_context.h"
#include "game/ui/windows/pass/pass_mission_context.h"
#include "game/ui/windows/pass/pass_reward_context.h"
#include "game/ui/windows/shop/shop_cell_kinds.h"

ENUM(CafePassTab, PassReward, PassMission)

// The pass of the current cafe: its level, the present for finishing early, and tabs for the track and the missions.
class CafePassWindowContext : public WindowContext {
 public:
  Property<CafePassTab> WindowType;
  Property<std::shared_ptr<PassInfoContext>> PassInfo;
  Property<std::shared_ptr<PassRewardContext>> PassReward;
  Property<std::shared_ptr<PassMissionContext>> PassMission;
  // Null when the shop has no package for this cafe, so it has to be checked before use.
  Property<std::shared_ptr<CafePassSpecialRewardShopCellContext>> SpecialReward;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<bool> IsPassRewardGrantable, IsPassMissionRewardGrantable, IsSpecialRewardReceive, IsPassCleared;

  void Initialize() override;
  void Dispose() override;
  void Refresh();

  void PressCancelButton();
  void PressRewardButton();
  void PressMissionButton() { WindowType.Set(CafePassTab::PassMission); }

 private:
  void OnShowing() override;
  // The track is scrolled again once the window is shown, as well as when its tab is pressed.
  void OnShown() override { PassReward.Get()->RefreshScrollPosition(); }
  void OnFocus() override { Refresh(); }
  // Ends the tick that OnShowing starts; without this, each reopening would add another one.
  void OnHiding() override { StopRoutines(); }
  void OnEverySecond();
  void RebuildSpecialReward(int cafeIndex);
};
