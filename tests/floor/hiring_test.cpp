/*
 * Checks the rules for hiring mice into a tower's crew, working directly on the saved models
 * without a running floor. Each test enters the second cafe, takes a tower that already has
 * workers and compares price, purse, fame and crew size around each hire.
 */
#include "game/logic/floor/hiring.h"

#include "tests/balance.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {

struct HiringTest : RuleTest {};

TEST_F(HiringTest, EachMouseOfACrewBringsFameAndCostsMoreUntilItIsComplete) {
  EnterSecondCafe();
  auto& tower = *std::ranges::find_if(Saved::Towers()->TowerModelDict, [](auto& each) { return each.WorkerCount > 0; });
  // A reference into the save, so assigning to it sets the money that the hiring rules see.
  auto& purse = Saved::CurrentCafe()->MouseCoin;
  double growth = Tables()->BalanceConfigDict.at(1).WorkerCostMultiply;
  auto& first = *Tables()->GetWorker(tower.TowerIndex, tower.TowerSubIndex);
  EXPECT_EQ(Hiring::PriceOf(tower), BigNumber(first.CostAmount, first.CostId));
  for (int hired = 0; Hiring::HasRoom(tower); hired++) {
    ASSERT_LT(hired, 100);
    SCOPED_TRACE(hired);
    auto price = Hiring::PriceOf(tower);
    // Nine tenths of the price must be refused and the exact price accepted. Paying exactly also
    // explains why the purse has to be empty after the hire.
    purse = price * 0.9;
    EXPECT_FALSE(Hiring::CanHire(tower));
    purse = price;
    EXPECT_TRUE(Hiring::CanHire(tower));
    int crew = tower.WorkerCount, fame = Saved::CurrentCafe()->Fame;
    EXPECT_EQ(Hiring::Hire(tower), Tables()->FameAcquireDict.at(1).HireWorker);
    EXPECT_EQ(Saved::CurrentCafe()->Fame, fame + Tables()->FameAcquireDict.at(1).HireWorker);
    EXPECT_EQ(tower.WorkerCount, crew + 1);
    EXPECT_FALSE(purse.HasValue());
    // The new price divided by the old one must equal the growth factor from the balance table,
    // within 0.01.
    EXPECT_NEAR(SimulatedPlayer::Number(Hiring::PriceOf(tower)) / SimulatedPlayer::Number(price), growth, 0.01);
  }
  // The crew is complete here, so even a large sum must not allow another hire.
  purse = {1, 90};
  EXPECT_FALSE(Hiring::CanHire(tower));
}

TEST_F(HiringTest, OneMouseIsAPresent) {
  EnterSecondCafe();
  auto& tower = *std::ranges::find_if(Saved::Towers()->TowerModelDict, [](auto& each) { return each.WorkerCount > 0; });
  tower.SetNextWorkerFree(true);
  EXPECT_TRUE(Hiring::CanHire(tower));
  // Hiring uses up the present, so the second check must fail.
  Hiring::Hire(tower);
  EXPECT_FALSE(Hiring::CanHire(tower));
}

}  // namespace
