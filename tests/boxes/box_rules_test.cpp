/*
 * Tests what the reward boxes, the jukebox and the cashier pay, by calling their logic and reading
 * the save, without pressing a button. The fixture enters the second cafe, and time passes by
 * moving the saved timers. Expected amounts are worked out from the balance tables and the cafe's
 * current income.
 */
#include "game/logic/boxes/cashier_logic.h"
#include "game/logic/boxes/cheese_box_logic.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/logic/boxes/tip_box_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/save/save_data_model_change_tracker.h"
#include "tests/balance.h"
#include "tests/rule_test.h"

namespace {

struct BoxRules : RuleTest {
  static constexpr int Cafe = 1;
  BoxRules() { EnterSecondCafe(); }
  // Moves only the timers and runs no frame, so a purse receives nothing but what a box pays.
  static void LetTimePass(int seconds) { Saved::Times()->AddTimerPassedSecondsAll(seconds); }
};

TEST_F(BoxRules, FullBoxesPayOnceByTheCafesIncome) {
  struct Case {
    RewardBoxLogic& Box;
    ItemType Currency;
    double Seconds;  // of income
  };
  constexpr int practised = 5;
  for (int mastery : {MasteryId::TipBoxCoin, MasteryId::TipBoxCash}) {
    Saved::Masteries()->UnlockMastery(mastery);
    Saved::Masteries()->MasteryModelDict.Find(mastery)->Level = practised;
  }
  auto& balance = Tables()->BalanceConfigDict.at(Cafe);
  // The mastery value is a percentage: 150 would make the tip box pay 1.5 times its seconds of
  // income.
  double share = Saved::Masteries()->GetMasteryValue(MasteryId::TipBoxCoin) / 100.;
  TipBoxLogic tips(Cafe);
  EXPECT_EQ(tips.Rewards(1).at(1), Item(ItemType::Cash, practised));
  CheeseBoxLogic cheese(Cafe);
  for (auto& [box, currency, seconds] : {Case{tips, ItemType::Coin, share * balance.TipBoxRewardMultiply},
                                         Case{cheese, ItemType::MouseCoin, balance.CheeseBoxRewardMultiply}}) {
    SCOPED_TRACE(EnumName(currency));
    auto& purse = currency == ItemType::Coin ? Saved::CurrentCafe()->Coin : Saved::CurrentCafe()->MouseCoin;
    auto plain = GameLogic::Cafe().YieldPerSecond(currency) * seconds;
    // Emptying the purse after each check makes the next one measure only what was paid since.
    auto expectGain = [&](const BigNumber& gain) {
      EXPECT_EQ(purse.ToString(), gain.ToString());
      purse = {};
    };
    int firstOffer = box.GetAdRewardMultiplier();
    box.GetReward();
    expectGain({});
    LetTimePass(box.FillSeconds());
    // The second call finds the box already emptied and must add nothing.
    box.GetReward();
    box.GetReward();
    expectGain(plain);

    // Read before the payout, because the multiplied payout puts the offer back to the first one.
    int betterOffer = box.GetAdRewardMultiplier();
    EXPECT_GT(betterOffer, firstOffer);
    box.ForceFill();
    box.IsFreeAd = true;
    box.GetMultipliedReward();
    expectGain(plain * betterOffer);
    EXPECT_EQ(box.GetAdRewardMultiplier(), firstOffer);
  }
}

TEST_F(BoxRules, TheBandPlaysOnceWithoutAnAd) {
  auto& jukebox = GameLogic::GetSpeedBoostLogic(Cafe);
  auto& buffs = GameLogic::Buff();
  EXPECT_FALSE(jukebox.IsFull());
  // A free ad does not replace a full box: this call must leave the band silent.
  jukebox.IsFreeAd = true;
  jukebox.GetReward();
  EXPECT_FALSE(buffs.IsBuffActivated(BuffType::Jazz)) << "it is not full";
  jukebox.ForceFill();
  jukebox.GetReward();
  EXPECT_TRUE(buffs.IsBuffActivated(BuffType::Jazz));
  EXPECT_FALSE(jukebox.IsFull());
  // The first performance used up the free ad, so the box now stays full when asked for its
  // reward.
  jukebox.ForceFill();
  jukebox.GetReward();
  EXPECT_TRUE(jukebox.IsFull()) << "an ad comes first";
}

TEST_F(BoxRules, TheCashierEarnsCashWithTimeAndUpgrades) {
  SaveDataModelChangeTracker::Instance()->Initialize();
  auto& config = Tables()->Config;
  CashierLogic till(Cafe);
  int cash = Saved::Resources()->Cash;
  EXPECT_EQ(till.GetReward(), config.CashierMaxChargeCount) << "it opens with a full drawer";
  EXPECT_EQ(Saved::Resources()->Cash, cash + config.CashierMaxChargeCount);
  EXPECT_EQ(till.GetReward(), 0);

  LetTimePass(2 * config.CashierGetCashIntervalSeconds);
  EXPECT_EQ(till.Cash(), 2);
  int seat = Saved::Towers()->GetLastTowerModel()->Seat;
  // Whole division: if an extra cash took 5 upgrades, the till would stay at 2 for the first four,
  // reach 3 at the fifth and 4 at the tenth.
  for (int upgrades = 1; upgrades <= 2 * config.CashierUpgradeTowerCount; upgrades++) {
    Saved::Towers()->LevelUpTower(seat, 1);
    SaveDataController::Instance()->SettleChanges();
    EXPECT_EQ(till.Cash(), 2 + upgrades / config.CashierUpgradeTowerCount) << upgrades;
  }
  // Enough time to fill an empty drawer, added to one that already holds cash, shows that the
  // limit cuts off the rest.
  LetTimePass(config.CashierMaxChargeCount * config.CashierGetCashIntervalSeconds);
  EXPECT_EQ(till.Cash(), config.CashierMaxChargeCount);
}

}  // namespace
