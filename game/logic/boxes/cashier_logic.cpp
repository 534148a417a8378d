/*
 * A saved timer for each cafe holds all the progress, and the cash is worked out from its passed
 * seconds on every call, so nothing has to tick. Tower level-ups push that timer forward by one
 * interval, and collecting sets it back to zero.
 */
#include "game/logic/boxes/cashier_logic.h"

#include "game/data/data_container.h"
#include "game/foundation/share.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"

namespace {
auto& Config() { return DataContainer::Instance()->Config; }
}  // namespace

CashierLogic::CashierLogic(int cafeIndex)
    : _timerKey(TimeDataModel::TimerKey::LastCashierRewardGetTime + std::to_string(cafeIndex)) {
  // A timer that exists is left alone, so creating the object again doesn't refill the drawer.
  if (!Saved::Times()->HasTimer(_timerKey))
    Saved::Times()->SetTimerPassedSeconds(_timerKey,
                                          Config().CashierMaxChargeCount * Config().CashierGetCashIntervalSeconds);
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &CashierLogic::OnSaveChanged);
}

int CashierLogic::Cash() const {
  int intervals = TimesIn(Saved::Times()->GetTimerPassedSeconds(_timerKey), Config().CashierGetCashIntervalSeconds);
  // The timer runs on past the cap: if seven intervals have passed and the cap is 5, the drawer
  // holds 5.
  return std::clamp(intervals, 0, Config().CashierMaxChargeCount);
}

void CashierLogic::OnSaveChanged(ChangeEventType type, const std::any&) {
  // Other events leave the count alone, as the check stops at the type. With a setting of 3, the
  // third level-up gets past this line.
  if (type != ChangeEventType::TowerLevelUp || ++_towerLevelUpCount != Config().CashierUpgradeTowerCount) return;
  _towerLevelUpCount = 0;
  Saved::Times()->AddTimerPassedSeconds(_timerKey, Config().CashierGetCashIntervalSeconds);
}

int CashierLogic::GetReward() {
  int cash = Cash();
  if (cash == 0) return 0;
  Saved::Resources()->AddCash(cash, ItemChangeReason::Cashier, "");
  Saved::Times()->SetTimerPassedSeconds(_timerKey, 0);
  return cash;
}
