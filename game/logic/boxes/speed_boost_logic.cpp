/*
 * Pays with a timed buff instead of items, so an empty list travels through PayForAd() and Pay()
 * to Grant(). The base class still does the filling, the ad and the emptying.
 */
#include "game/logic/boxes/speed_boost_logic.h"

#include "game/data/data_container.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/time_data_model.h"

SpeedBoostLogic::SpeedBoostLogic(int cafeIndex)
    : FloorBoxLogic(TimeDataModel::TimerKey::SpeedBoostBox, cafeIndex, AdEntryPoint::Jazz) {}

int SpeedBoostLogic::FillSeconds() const { return DataContainer::Instance()->Config.SpeedBoostBoxMaxSecond; }

// Before anything is sold there are no prices to raise.
bool SpeedBoostLogic::CanFill() { return GameLogic::Cafe().HasIncome(ItemType::Coin); }

void SpeedBoostLogic::GetReward() {
  // CanFill() needs no check here, because a box that can't fill has a ratio of 0 and is never
  // full.
  if (IsFull() && !_watchingAd) PayForAd({});
}

void SpeedBoostLogic::Grant(const std::vector<Item>&) {
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, DataContainer::Instance()->Config.SpeedBoostBoxDuration);
}
