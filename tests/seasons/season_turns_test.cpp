/*
 * Checks what carries over when a season returns: levels and ordinary passes start over, unclaimed
 * rewards go out by post, while tickets and permanent passes stay. The tests change the save data
 * and the season's dates directly, without pressing any buttons. Each of them calls NextTurn,
 * which moves the clock and the dates together, and then compares the record of Snow with what the
 * turn before left in it.
 */
#include <gmock/gmock.h>

#include "game/data/tables/product_id.h"
#include "game/logic/shop_logic.h"
#include "tests/rule_test.h"
#include "tests/seasons/season_steps.h"

namespace {

using namespace SeasonSteps;
using SeasonSteps::Record;  // not the engine's

constexpr int Pass = ProductId::GetSeasonalPackageShopIndex(Snow);

// A season that runs for two weeks and returns every four.
struct SeasonTurns : RuleTest {
  SeasonTurns() {
    EnterSecondCafe();
    Saved::CurrentCafe()->AddFame(OpeningFame);
    NextTurn();
  }

  // The dates must be written before InitializeSeasonalRewardPass, which compares the saved record
  // with them. A turn starts an hour before the current time and lasts 14 days, so after a jump of
  // 28 days the turn before has been over for 14 days and an hour.
  static void NextTurn() {
    constexpr double round = 28 * 24 * 3600;
    Clock::Pass(round);
    auto& dates = Seasons().SeasonalEventDict[Snow];
    dates.StartDateTime = ServerClock::DateTimePstNow() - std::chrono::hours(1);
    dates.EndDateTime = dates.StartDateTime + std::chrono::days(14);
    Seasons().InitializeSeasonalRewardPass();
  }
  static auto& Level(int level) { return DataContainer::Instance()->SeasonalPassRewardDict.at(Snow).at(level); }
  static void ReachLevel(int level) {
    while (Seasons().GetPassLevel(Snow) < level) Seasons().AddPassLevel(Snow);
  }
  static void BuyPass() {  // without unpacking its parcel
    Saved::Shop()->AddPurchaseCount(Pass);
    Saved::Shop()->AddStorageProduct(Pass);
  }
  // Adds up the amounts by type and index, so that two lists are equal whatever their order or
  // split. Amounts of 5 and 7 of one kind become one entry of 12.
  static std::map<std::string, int> AmountsOf(const std::vector<RewardPayload>& rewards) {
    std::map<std::string, int> amounts;
    for (auto& reward : rewards)
      amounts[fmt::format("{} {}", reward.RewardType, reward.RewardIndex)] += reward.RewardAmount;
    return amounts;
  }
};

TEST_F(SeasonTurns, StartOverAndSendUnclaimedRewardsByPost) {
  auto letters = [] { return Saved::Posts()->Posts.size(); };
  auto& missions = DataContainer::Instance()->SeasonalMissionDict.at(Snow);
  auto& photo = std::ranges::find_if(missions, [](auto& entry) {
                  return entry.second.MissionType == SeasonalMissionType::SharePhoto;
                })->second;
  GiveTickets(Snow, 3);
  ReachLevel(1);
  // This claims the free reward of level 1 while there is no pass. The paid reward of that level
  // and both rewards of level 2 stay open.
  Seasons().GrantAllRewards(Snow);
  ReachLevel(2);
  BuyPass();
  // The goal is met but the reward is not claimed. Its tickets join the balance at the turn and
  // are not part of the letter.
  Seasons().AddSeasonalMissionValue(SeasonalMissionType::SharePhoto, photo.MissionGoal);
  Record(Snow).AddLimitedRewardIfNotContains(120000);
  auto before = letters();

  NextTurn();
  ASSERT_EQ(letters(), before + 1);
  std::vector<Item> left{*Level(2).FreeReward, *Level(1).PaidReward, *Level(2).PaidReward, Seasons().LimitedReward()};
  EXPECT_EQ(AmountsOf(Saved::Posts()->Posts.back()->Rewards),
            AmountsOf(RewardPayload::ConvertToRewardPayload(Item::CollapseItemList(left))));
  EXPECT_EQ(Seasons().GetPassLevel(Snow), 0);
  EXPECT_FALSE(Seasons().HasAnythingToClaim(Snow));
  EXPECT_FALSE(Seasons().IsSeasonalMissionGranted(Snow, photo.Index));
  EXPECT_EQ(Record(Snow).SeasonalTicket, 3 + photo.RewardTicketCount)
      << "tickets are kept, as they may have been paid for";
  ReachLevel(1);
  EXPECT_TRUE(Seasons().HasGrantableReward(Snow));
  Seasons().GrantAllRewards(Snow);
  // Without a pass, the free reward of level 1 was all there was to claim, so this turn has
  // nothing to post.
  NextTurn();
  EXPECT_EQ(letters(), before + 1);
  Record(Snow).AddLimitedRewardIfNotContains(120000);
  EXPECT_TRUE(Seasons().IsLimitedRewardGrantable(Snow, 120000)) << "the first time in a new turn pays again";
}

TEST_F(SeasonTurns, ResumeAfterAClockThatWasAheadIsCorrected) {
  ReachLevel(3);
  Seasons().GrantAllRewards(Snow);
  // This has to be a copy, since NextTurn overwrites the entry and the old dates are put back
  // later.
  auto turn = Seasons().SeasonalEventDict[Snow];
  NextTurn();
  EXPECT_EQ(Seasons().GetPassLevel(Snow), 0);
  ReachLevel(1);

  // Goes back by just what NextTurn added, so that the restored dates fit the clock again.
  Clock::Pass(-28 * 24 * 3600);
  Seasons().SeasonalEventDict[Snow] = turn;
  Seasons().InitializeSeasonalRewardPass();
  EXPECT_EQ(Seasons().GetPassLevel(Snow), 3);
  EXPECT_FALSE(Seasons().HasGrantableReward(Snow)) << "no level pays twice";
  NextTurn();
  EXPECT_EQ(Seasons().GetPassLevel(Snow), 1) << "the progress of the turn that began too early is kept";
}

TEST_F(SeasonTurns, ReplaceRewardsThatThePlayerOwns) {
  const int all = static_cast<int>(DataContainer::Instance()->SeasonalPassRewardDict.at(Snow).size());
  auto isForGood = [](auto& item) { return item.ItemType == ItemType::Skin || item.ItemType == ItemType::Logo; };
  auto areDiceSold = [] {
    return GameLogic::Shop().GetIsSaleConditionMet(ProductId::GetSeasonalTicketPackageShopIndex(Snow));
  };
  // In the first round the player lacks two looks and wins them. In the second they are owned, and
  // two tokens come instead: 2 - looks gives 0, then 2.
  for (int looks : {2, 0}) {
    EXPECT_TRUE(areDiceSold());
    ReachLevel(all);
    EXPECT_FALSE(areDiceSold()) << "there is nothing left to win";
    auto presents = Seasons().GrantAllRewards(Snow).Items;
    EXPECT_EQ(std::ranges::count_if(presents, isForGood), looks);
    EXPECT_EQ(std::ranges::count(presents, ItemType::InteriorToken, &Item::ItemType), 2 - looks);
    NextTurn();
  }
}

TEST_F(SeasonTurns, SellANewPassEachTurn) {
  auto hasPass = [] { return Seasons().IsSeasonalEventPaidPassPurchased(Snow); };
  auto isSoldOut = [] { return GameLogic::Shop().GetIsSoldOut(Pass); };
  for (int turn = 1; turn <= 2; turn++) {
    EXPECT_FALSE(hasPass() || isSoldOut());
    BuyPass();
    EXPECT_TRUE(hasPass() && isSoldOut());
    NextTurn();
  }
}

TEST_F(SeasonTurns, KeepTheNewPassOfAnotherCafeDespiteAnOldOne) {
  Saved::Shop()->AddPaidProduct("the old one", Pass);
  Saved::Shop()->ClearStorageProducts();
  NextTurn();
  // Both purchases are of the same product and differ in their first argument, so a merge that
  // compared products alone would drop the new pass.
  ShopDataModel other;
  other.AddPaidProduct("the new one", Pass);
  Saved::Shop()->TakeGiftsFrom(other);
  EXPECT_TRUE(Seasons().IsSeasonalEventPaidPassPurchased(Snow));
}

TEST_F(SeasonTurns, MoveAPermanentPassToTheCafeThatIsKept) {
  for (bool isOfOldVersion : {true, false}) {
    SeasonalEventDataModel given;
    given.AddSeasonalEventModel(Snow);
    auto& season = *given.SeasonalEventModelDict.Find(Snow);
    // A record without the start of its turn is an old one, for which the purchase count alone
    // makes the pass permanent. A newer record has to say so in HasPassForGood.
    if (isOfOldVersion) season.TurnBeganAt = {};
    ShopDataModel shop;
    for (bool isBought : {false, true}) {
      if (isBought) shop.AddPurchaseCount(Pass);
      season.HasPassForGood = isBought && !isOfOldVersion;
      Saved::Seasons()->TakePassesFrom(given, shop);
      NextTurn();
      EXPECT_EQ(Seasons().IsSeasonalEventPaidPassPurchased(Snow), isBought);
    }
    // Takes the permanent pass away, so that the second round begins without one.
    Record(Snow).HasPassForGood = false;
    NextTurn();
  }
}

// Older versions had no turns, and sold a pass for good.
TEST_F(SeasonTurns, KeepWhatOlderVersionsGave) {
  // Turns the current save into an old one by erasing two keys from the written records and
  // reading them back. Each erase must report 1, or a renamed key would leave the save as new as
  // before.
  auto readOldSave = [](DateTime lastVisit) {
    auto seasons = Saved::Seasons();
    auto stored = SaveFields::Write(*seasons);
    for (auto& record : stored.at("s_e_mdl"))
      for (auto key : {"tn_bgn", "ps_gd"}) ASSERT_EQ(record.erase(key), 1);
    SaveFields::Read(*seasons, stored);
    Saved::Attendance()->SetLastLoginTime(lastVisit);
    seasons->CalculateOnInitialize();
    Seasons().InitializeSeasonalRewardPass();
  };
  ReachLevel(5);
  BuyPass();
  // With no turn in the save, the last visit tells which turn the level is from. The turn began an
  // hour ago, so a visit now keeps level 5 and one 20 days ago gives 0.
  readOldSave(Clock::UtcNow());
  EXPECT_EQ(Record(Snow).PassLevel, 5) << "the turn is still running";
  readOldSave(Clock::UtcNow() - std::chrono::days(20));
  EXPECT_EQ(Record(Snow).PassLevel, 0) << "the level was from the last turn";
  NextTurn();
  EXPECT_TRUE(Seasons().IsSeasonalEventPaidPassPurchased(Snow));
}

}  // namespace
