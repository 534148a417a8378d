/*
 * Coordinates the parts of the cafe pass window: level info, reward track, missions and special
 * package. Refresh is the central path, used on showing, on focus, after a claim and at the daily
 * reset, and it updates the parts before the window's own flags. Between refreshes a tick each
 * second keeps the times and the mission flag current.
 */
#include "game/ui/windows/pass/cafe_pass_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "game/ui/ui_navigation.h"

FIELDS(CafePassWindowContext, WindowType, PassInfo, PassReward, PassMission, SpecialReward, ResourceItemCells,
       IsPassRewardGrantable, IsPassMissionRewardGrantable, IsSpecialRewardReceive, IsPassCleared, PressCancelButton,
       PressRewardButton, PressMissionButton)

void CafePassWindowContext::Initialize() {
  PassInfo.Set(Make<PassInfoContext>());
  PassReward.Set(Make<PassRewardContext>());
  PassMission.Set(Make<PassMissionContext>());
  AddCounters(ResourceItemCells, WindowName::CafePass, MainCurrencies);
  Listen(TimeManager::Instance()->OnDailyReset, [this] {
    // A hidden window can skip this, because OnShowing refreshes it anyway.
    if (IsWindowVisible()) Refresh();
  });
}

void CafePassWindowContext::Dispose() {
  DisposePart(PassInfo);
  DisposePart(PassReward);
  DisposePart(PassMission);
  // Unlike the other parts, this one is created by Refresh and may be null.
  DisposePart(SpecialReward);
  DisposeAll(ResourceItemCells);
  WindowContext::Dispose();
}

void CafePassWindowContext::OnShowing() {
  Refresh();
  WindowType.Set(CafePassTab::PassReward);
  EverySecond([this] { OnEverySecond(); });
}

void CafePassWindowContext::Refresh() {
  int cafe = SceneControl::CurrentCafeIndex();
  PassInfo.Get()->Refresh();
  PassReward.Get()->Refresh();
  PassMission.Get()->Refresh();
  // Comes after the refresh, so the missions are arranged by their new state.
  PassMission.Get()->Arrange();
  RebuildSpecialReward(cafe);
  IsPassCleared.Set(GameLogic::Pass().IsCafePassCleared(cafe));
  IsPassRewardGrantable.Set(GameLogic::Pass().HasGrantableReward(cafe));
  IsPassMissionRewardGrantable.Set(GameLogic::Pass().IsCafePassMissionGrantableAny());
  // The track has a flag of its own, which is kept equal to the window's.
  PassReward.Get()->IsPassRewardGrantable.Set(IsPassRewardGrantable.Get());
}

void CafePassWindowContext::RebuildSpecialReward(int cafeIndex) {
  int shopIndex = ProductId::GetCafePassSpecialPackageShopIndex(cafeIndex);
  auto row = DataContainer::Instance()->ShopDict.Find(shopIndex);
  // Each refresh replaces the cell, so the old one is released before the property is overwritten.
  DisposePart(SpecialReward);
  SpecialReward.Set(row ? Make<CafePassSpecialRewardShopCellContext>(*row, cafeIndex) : nullptr);
  // A claim leads back here through Refresh, which disposes the cell that raised the event and
  // makes a new one.
  if (row) Listen(SpecialReward.Get()->OnClaimed, &CafePassWindowContext::Refresh);
  IsSpecialRewardReceive.Set(GameLogic::Shop().IsPurchased(shopIndex));
}

void CafePassWindowContext::OnEverySecond() {
  PassMission.Get()->InvokeEverySecond();
  // Polled because a mission may become claimable while the window is simply open.
  IsPassMissionRewardGrantable.Set(GameLogic::Pass().IsCafePassMissionGrantableAny());
  if (auto special = SpecialReward.Get()) special->RefreshRemainTime();
}

void CafePassWindowContext::PressCancelButton() { UINavigation::Pop(); }

void CafePassWindowContext::PressRewardButton() {
  WindowType.Set(CafePassTab::PassReward);
  PassReward.Get()->RefreshScrollPosition();
}
