/*
 * Prices the next mouse of a tower and hires it. Hire does not check room or money itself, so
 * CanHire has to come first.
 */
#include "game/logic/floor/hiring.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

BigNumber Hiring::PriceOf(const TowerModel& tower) {
  if (tower.IsNextWorkerFree) return {};
  auto row = DataContainer::Instance()->GetWorker(tower.TowerIndex, tower.TowerSubIndex);
  double growth = DataContainer::Instance()->BalanceConfigDict.at(tower.CafeIndex).WorkerCostMultiply;
  // The first mouse is left out of the growth: with a growth of 2, a tower with 3 mice pays 4
  // times the base cost.
  return BigNumber(row->CostAmount, row->CostId) * std::pow(growth, tower.WorkerCount - 1);
}

bool Hiring::HasRoom(const TowerModel& tower) {
  return tower.WorkerCount < Saved::Masteries()->GetMasteryValue(MasteryId::Crew);
}

bool Hiring::CanHire(const TowerModel& tower) {
  return HasRoom(tower) && Item::HasEnough({ItemType::MouseCoin, PriceOf(tower)});
}

int Hiring::Hire(TowerModel& tower) {
  // Payment comes first because the price depends on the free mark and the worker count, which the
  // next two lines change.
  Item::SubtractItem({ItemType::MouseCoin, PriceOf(tower)}, ItemChangeReason::Worker);
  tower.SetNextWorkerFree(false);
  Saved::Towers()->AddWorker(tower.Seat);
  int fame = GameLogic::Cafe().GainFame(&DataTable::FameAcquire::HireWorker);
  Tell(Deed::HireWorker);
  return fame;
}
