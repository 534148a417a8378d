/*
 * Checks the rules that the save tables keep when the game changes them: limits, what counts as a
 * duplicate, what time does and which changes are reported as dirty. The tests call the models
 * reached through Saved directly and take expected numbers from the loaded design tables where
 * they can. Time moves only when a test sets or steps the clock, so countdowns and daily resets
 * can be checked to the second. Changes travel from nested models up to their table, which raises
 * OnDirty.
 */
#include "game/app/start/initializer.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/time_manager.h"
#include "tests/rule_test.h"

using namespace std::chrono_literals;

namespace {

struct SaveRules : RuleTest {
  static auto Tables() { return DataContainer::Instance(); }
  // Listens only while the change runs, since the listener is local. The result is false if the
  // change raises no event at all, so a true result also proves that one was raised.
  static bool IsCritical(SaveDataModel& model, const std::function<void()>& change) {  // looks at the last change
    Listener listener;
    bool isCritical = false;
    listener.Listen(model.OnDirty, [&](const SaveEventArgs& args) { isCritical = args.IsCritical; });
    change();
    return isCritical;
  }
};

TEST_F(SaveRules, RunWithoutAGameThatWouldReplaceTheSave) {
  Saved::Resources()->AddUnchargedGem(7);
  int gems = Saved::Resources()->Gem();
  // Enough steps for a game to start if anything here asked for one. The gems show that the save
  // in memory is still the one the test changed.
  Step(200);
  EXPECT_EQ(Saved::Resources()->Gem(), gems);
  EXPECT_FALSE(Initializer::HasInstance());
}

// ---- cafes

TEST_F(SaveRules, FameEndsAtTheLastStar) {
  auto cafe = Saved::CurrentCafe();
  auto stars = Tables()->FameDict.at(0).RequireFames;
  // Half of the first threshold gives medal 0 and a ratio of 0.5, because the ratio is measured
  // within the current star.
  cafe->AddFame(stars[0] / 2);
  EXPECT_EQ(cafe->CalculateFameMedalIndex(), 0);
  EXPECT_FLOAT_EQ(cafe->GetFameExpRatio(), 0.5f);
  // AddFame takes a difference, so the fame already held is subtracted. With thresholds 100 and
  // 300 the goal would be 200; 50 are held, so 150 are added.
  cafe->AddFame((stars[0] + stars[1]) / 2 - cafe->Fame);
  EXPECT_EQ(cafe->CalculateFameMedalIndex(), 1);
  EXPECT_FLOAT_EQ(cafe->GetFameExpRatio(), 0.5f);
  EXPECT_TRUE(Saved::Resources()->Logos.empty());
  // Far more than the last threshold. Fame is cut to that threshold and the ratio stays at 1
  // instead of running past the end of the list.
  cafe->AddFame(1'000'000);
  EXPECT_EQ(cafe->Fame, stars.back());
  EXPECT_EQ(cafe->GetFameExpRatio(), 1);
  EXPECT_EQ(cafe->CalculateFameMedalIndex(), 5);
  EXPECT_EQ(Saved::Resources()->Logos.size(), 1);
  EXPECT_GT(Saved::Resources()->Level, 1) << "the player's level follows";
  EXPECT_FALSE(Saved::Resources()->GetUserLevel().empty());
}

TEST_F(SaveRules, ACafeEarnsWhatItsTowersMake) {
  auto& towers = Saved::Towers()->TowerModelDict;
  auto build = [&](int seat, int cafe, int tower) {
    towers.Add(std::make_shared<TowerModel>(seat)).Build(cafe, tower, 0, 0);
  };
  EXPECT_FALSE(GameLogic::Cafe().YieldPerSecond(ItemType::Coin).HasValue());
  build(1, 0, 40000);
  build(2, 0, 30000);
  // This tower makes coins too, but in another cafe. The coin yield below must therefore equal the
  // income of one such tower, not of two.
  build(1001, 1, 40000);
  auto incomeOf = [&](int tower) { return Tables()->GetBuildOrder(0, tower, 0)->IncomeAmount; };
  EXPECT_EQ(GameLogic::Cafe().YieldPerSecond(ItemType::Coin), BigNumber(incomeOf(40000), 0));
  EXPECT_EQ(GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin), BigNumber(incomeOf(30000), 0));
}

TEST_F(SaveRules, TicketsPayOnlyIfThePlayerHasEnough) {
  EnterSecondCafe();
  for (auto& recipe : Tables()->RecipeDict) Saved::Recipes()->AddRecipe(recipe.first);
  auto cafe = Saved::CurrentCafe();
  auto resources = Saved::Resources();
  resources->AddCoinTicket(3, 2, {}, "");
  resources->AddCoinTicket(2, 5, {}, "");  // tickets for two hours do not exist
  // The request is refused as a whole: it does not use up the two tickets that are there, as the
  // next use shows.
  resources->UseCoinTicket(3, 3, {}, "");  // more than the player has
  EXPECT_FALSE(cafe->Coin.HasValue());
  resources->UseCoinTicket(3, 2, {}, "");
  // Two tickets of three hours each are 6 * 3600 = 21600 seconds of sales.
  EXPECT_EQ(cafe->Coin, Sales::PerSecond(ItemType::Coin) * 21600);
  EXPECT_TRUE(cafe->Coin.HasValue());
  EXPECT_EQ(resources->GetCoinTicketAmount(3), 0);
}

TEST_F(SaveRules, TheExperienceThatANewTowerGivesARecipeIsSaved) {
  auto recipes = Saved::Recipes();
  recipes->AddRecipe(RecipeId::Americano);
  // Adding the recipe has already marked the table. The flag is cleared so that the last check can
  // only see the change made by AddTower.
  recipes->IsLocalDirty = false;
  auto water = *Tables()->GetBuildOrder(0, TowerId::Water, 0);
  // The row was copied out of the table, so this does not change the table for other tests. With
  // no recipe to unlock, the experience is the only thing the tower can give here.
  water.UnlockRecipe = 0;
  Saved::Towers()->AddTower(1, water);
  EXPECT_EQ(recipes->RecipeModelDict.Find(RecipeId::Americano)->GetExp(TowerId::Water), 1);
  EXPECT_TRUE(recipes->IsLocalDirty);
}

TEST_F(SaveRules, ChangesOfANewCafeAreSaved) {
  auto cafes = Saved::Cafes();
  cafes->SetCurrentCafeIndex(1);
  auto cafe = cafes->GetCurrentCafeModel();
  cafe->AddInteriorSpot(1001);
  auto changes = cafes->ChangeCount;
  // The change starts in a spot inside a cafe inside the table and must reach the table once: a
  // missing link would leave the count as it was, a double one would add 2.
  cafe->InteriorSpotDict.Find(1001)->SetSkinIndex(20000);
  EXPECT_EQ(cafes->ChangeCount, changes + 1);
}

// ---- managers and masteries

TEST_F(SaveRules, SpareManagerCardsAreExperience) {
  auto managers = Saved::Managers();
  int first = Tables()->ManagerDict.begin()->first;
  // Zero cards must not create a manager.
  managers->AddManager(first, 0);
  EXPECT_TRUE(managers->ManagerModelDict.IsEmpty());
  // The first of the three cards unlocks the manager and the other two become experience. Gaining
  // a manager must be reported as critical.
  EXPECT_TRUE(IsCritical(*managers.Get(), [&] { managers->AddManager(first, 3); }));
  auto manager = managers->ManagerModelDict.Find(first);
  EXPECT_EQ(manager->Exp, 2);
  // More cards than the levels can use. The surplus is dropped, so after the last level-up exactly
  // the NeedCard of that level is left.
  managers->AddManager(first, 1'000'000);
  EXPECT_EQ(manager->GetMaxRequireExp(), 0);
  while (manager->IsLevelUpAvailable()) manager->LevelUp();
  EXPECT_EQ(manager->Level, std::ssize(Tables()->ManagerLevelDict));
  EXPECT_EQ(manager->Exp, Tables()->ManagerLevelDict.at(manager->Level).NeedCard);
  EXPECT_EQ(manager->GetExpProgress(), "MAX");
  float skills = 0;
  for (auto& [level, row] : Tables()->ManagerLevelDict) skills += row.AddPassiveSkill;
  EXPECT_EQ(manager->SkillIndexes.size(), static_cast<size_t>(skills));
  // A set drops duplicates, so equal sizes mean that no skill was drawn twice.
  EXPECT_EQ(std::set(manager->SkillIndexes.begin(), manager->SkillIndexes.end()).size(), manager->SkillIndexes.size());
}

TEST_F(SaveRules, AManagerHasOnlyOneDesk) {
  auto managers = Saved::Managers();
  int first = Tables()->ManagerDict.begin()->first;
  managers->PlaceManager(0, 2, first);  // not owned
  EXPECT_FALSE(managers->IsManagerPlaced(first));
  managers->AddManager(first, 1);
  managers->PlaceManager(1, 2, first);
  // The manager already sits in cafe 1, so this second placement is ignored rather than moving the
  // manager.
  managers->PlaceManager(0, 0, first);
  EXPECT_EQ(managers->GetManagerPlacedCafeIndex(first), 1);
  // Cafe 0 has five desks, and a 0 stands for an empty one.
  EXPECT_EQ(managers->GetPlacedManagers(0), std::vector<int>(5));
  EXPECT_EQ(managers->GetMaxPlacedManagerCount(), 1);
  managers->UnplaceManager(first);
  EXPECT_FALSE(managers->IsManagerPlaced(first));
}

// The finished countdown stays until the player has seen the new level in the mastery window.
TEST_F(SaveRules, AMasteryLevelsUpWhenItsTimeIsUp) {
  auto masteries = Saved::Masteries();
  constexpr int Roasting = MasteryId::Roastery;
  auto& levels = Tables()->MasteryDict.at(Roasting);
  // Has no effect while the mastery is locked, otherwise the level checked below would already be
  // higher than 1.
  masteries->UpgradeMastery(Roasting);  // locked
  masteries->AddMasteryExp(Roasting, levels.at(1).LevelUpCondition);
  masteries->UnlockMastery(Roasting);
  auto times = Saved::Times();
  auto now = ServerClock::DateTimeUtcNow();
  times->AddCountDownTimer("mstr_upg", now, now + std::chrono::seconds(5), {Roasting, 1});
  // The key is already in use, so this later end is ignored. If it replaced the first one, the
  // level would not rise within the few seconds stepped below.
  times->AddCountDownTimer("mstr_upg", now, now + std::chrono::hours(5), {Roasting, 1});  // the first one stays
  times->AddCountDownTimer("bf_bst", now, now + std::chrono::seconds(5));
  TimeManager::Instance()->Initialize();
  // Three of the five seconds have passed, so the level must not change yet. The loop then goes
  // past the end in steps of one second.
  Program::Step(3);
  EXPECT_EQ(masteries->GetMasteryLevel(Roasting), 1);
  for (int i = 0; i < 5; i++) Program::Step(1);
  EXPECT_EQ(masteries->GetMasteryLevel(Roasting), 2);
  // The upgrade gives as many tickets as the limit grows, plus one. If the limit went from 5 to 6,
  // the player would get 2.
  EXPECT_EQ(Saved::Resources()->RoasteryTicket, levels.at(2).Param0 - levels.at(1).Param0 + 1);
  EXPECT_TRUE(times->HasCountDownTimer("mstr_upg"));
  EXPECT_FALSE(times->HasCountDownTimer("bf_bst")) << "other countdowns are removed when they end";
}

TEST_F(SaveRules, AnExpiredCountdownDoesNotShortenALaterPurchase) {
  auto times = Saved::Times();
  Item::AddItem({ItemType::BaristaM, 1, 30});
  // The first purchase ended at 12:30. Adding 30 minutes to that old end would give 13:00, which
  // is already over, so the second purchase has to count from now.
  SetTime(14, 0, 0);  // expired, but not yet removed
  Item::AddItem({ItemType::BaristaM, 1, 30});
  auto timer = times->CountDownTimeModelDict.Find("brst");
  EXPECT_EQ(timer->GetRemainSeconds(), 1800);
  // Runs the end of the countdown by hand, without waiting for the time manager to notice it.
  timer->Execute();
  EXPECT_FALSE(times->HasCountDownTimer("brst")) << "it is removed at once";
}

TEST_F(SaveRules, RoasteryTicketsComeBackWithTime) {
  int most = Tables()->MasteryDict.at(MasteryId::Roastery).at(1).Param0;
  auto period = std::chrono::minutes(Tables()->RoastConfig.RoasteryTicketCoolTime);
  auto times = Saved::Times();
  Saved::Resources()->SetRoasteryTicket(most);
  times->SetTimerPassedSeconds("lst_rst_tm", 1'000'000);
  // While the stock was full the passed seconds meant nothing. Taking one ticket sets them to
  // zero, otherwise the million seconds would refill the stock at once.
  Saved::Resources()->AddRoasteryTicket(-1);  // a new period begins when the stock is no longer full
  EXPECT_EQ(times->GetTimerPassedSeconds("lst_rst_tm"), 0);
  // Two and a half periods. One ticket fills the stock, the second has no room, and the half
  // period stays on the timer. With a period of 1800 seconds, 4500 have passed and 900 are left.
  times->SetTimerPassedSeconds("lst_rst_tm", std::chrono::seconds(period).count() * 5 / 2);
  Saved::Resources()->CalculateRoasteryTicketCount();
  EXPECT_EQ(Saved::Resources()->RoasteryTicket, most);
  EXPECT_EQ(times->GetTimerPassedSeconds("lst_rst_tm"), std::chrono::seconds(period).count() / 2);

  Saved::Resources()->SetRoasteryTicket(0);
  times->SetTimerPassedSeconds("lst_rst_tm", std::chrono::seconds(period).count() * 2);
  // The two tickets that time has earned are counted before the new ones are added. Granted
  // tickets may go above the limit, so the result is the limit plus 2.
  Item::AddItem({ItemType::RoasteryTicket, static_cast<double>(most)});
  EXPECT_EQ(Saved::Resources()->RoasteryTicket, most + 2) << "tickets that have come back are kept";

  auto& levels = Tables()->MasteryDict.at(MasteryId::Roastery);
  Saved::Masteries()->AddMasteryExp(MasteryId::Roastery, levels.at(1).LevelUpCondition);
  Saved::Masteries()->UnlockMastery(MasteryId::Roastery);
  Saved::Resources()->SetRoasteryTicket(most);
  // The upgrade raises the limit. If these seconds were counted against the new limit, the player
  // would get tickets for time during which the stock was full.
  times->SetTimerPassedSeconds("lst_rst_tm", 1'000'000);
  Saved::Masteries()->UpgradeMastery(MasteryId::Roastery);
  EXPECT_EQ(Saved::Resources()->RoasteryTicket, levels.at(2).Param0 + 1) << "no time counts while the stock is full";
}

TEST_F(SaveRules, TimeIsSkippedWithTickets) {
  auto times = Saved::Times();
  auto now = ServerClock::DateTimeUtcNow();
  Saved::Resources()->AddTimeSkipTicket(10, 3);
  auto skip = [&](int amount) { return Saved::Resources()->UseTimeSkipTicket(SkippableContent::Mastery, 10, amount); };
  EXPECT_FALSE(skip(1).Get()) << "there is nothing to wait for";
  // One ticket of ten minutes takes off 600 seconds: 1171 - 600 = 571. The next one needs only 571
  // of its 600 and wastes 29.
  times->AddCountDownTimer("mstr_upg", now, now + std::chrono::seconds(1171), {10002, 1});
  EXPECT_TRUE(skip(1).Get());
  EXPECT_EQ(times->CountDownTimeModelDict.Find("mstr_upg")->GetRemainSeconds(), 571);
  EXPECT_TRUE(skip(1).Get()) << "wasting 29 seconds is fine";
  // Opens the finished countdown again with 570 seconds, so that a ticket would waste 30. The call
  // then stays unfinished, and the ticket is not taken before the player answers.
  times->CountDownTimeModelDict.Find("mstr_upg")->SetEndTime(now + std::chrono::seconds(570));
  EXPECT_FALSE(skip(1).IsDone()) << "to waste 30 seconds, the player is asked";
  EXPECT_EQ(Saved::Resources()->GetTimeSkipTicketAmount(10), 1);
}

// ---- passes, attendance, achievements

TEST_F(SaveRules, APassResetsItsDailyMissionsEachDay) {
  auto passes = Saved::Passes();
  passes->AddCafePassModel(1);
  auto pass = passes->CafePassModelDict.Find(1);
  // All three missions start at 4. The first is claimed before each new day, the second is marked
  // as not granted, and the third is granted but is not a daily one. Only the first may fall back
  // to 0.
  for (int mission : {10005, 10006, 20001}) pass->AddMissionValue(mission, 4);
  pass->SetMissionGranted(20001, true);
  pass->SetMissionGranted(10006, false);  // as after a day on which it was claimed
  pass->AddPurchaseExpCount(2);
  pass->AddPassReward(std::make_shared<PairedRewardItemModel>(1));
  // The reward is nested inside the pass, so its critical flag has to travel through the pass to
  // the table.
  EXPECT_TRUE(IsCritical(*passes.Get(), [&] { pass->PassRewards.Find(1)->ItemB.SetGranted(true); }));
  // Tables must listen for the new day after each start, even if they were not loaded again.
  for (int start = 0; start < 2; start++) {
    pass->SetMissionGranted(10005, true);
    passes->CalculateOnInitialize();
    TimeManager::Instance()->OnDailyReset.Raise();
    EXPECT_EQ(pass->GetMissionValue(10005), 0);
    // Gives the next round something to reset. Without it the value would still be 0 and the
    // second round would pass even if nobody listened any more.
    pass->AddMissionValue(10005, 1);
    TimeManager::Instance()->Dispose();
  }
  EXPECT_FALSE(pass->GetMissionGranted(10005));
  EXPECT_EQ(pass->GetMissionValue(10006), 4) << "no reward was granted for it";
  EXPECT_EQ(pass->GetMissionValue(20001), 4);
  EXPECT_EQ(pass->PurchaseExpCount, 0);
}

TEST_F(SaveRules, AttendanceRewardsComeAtLocalMidnight) {
  auto attendance = Saved::Attendance();
  SetTime(23, 30, 0);
  attendance->SetAttendanceStartedTime(ServerClock::DateTimeUtcNow());
  auto second = attendance->MakeAttendanceReward(2, false, {Item(ItemType::Cash, 1)});
  EXPECT_FALSE(second.IsGrantable());
  // Only half an hour after the start, but a new local day. Counting 24 hours from the start would
  // still refuse the reward.
  SetTime(0, 0, 0, 2);
  EXPECT_TRUE(second.IsGrantable());
  // Five calls bring the count to 3 and no further.
  for (int i = 0; i < 5; i++) attendance->AddConsecutiveAttendanceCountOfThisTerm();
  EXPECT_EQ(attendance->ConsecutiveAttendanceCountOfThisTerm, 3);
}

TEST_F(SaveRules, AnAchievementCountsUpToItsLastStep) {
  auto achievements = Saved::Achievements();
  achievements->AddAchievementModel(11000);
  auto track = achievements->AchievementModelDict.Find(11000);
  // Starts at a step in the middle. The value is limited by the condition of the last step, 11400,
  // and not by that of the current one.
  track->SetAchievementIndex(11200);
  track->AddAchievementValue(1'000'000);
  EXPECT_EQ(track->AchievementValue, Tables()->AchievementDict.at(11400).Condition);
}

// ---- quests

TEST_F(SaveRules, AMissionMovesOnlyToAFreeIndex) {
  auto quests = Saved::Quests();
  for (int mission : {1001, 1002}) quests->AddOnboardingQuest(mission);
  quests->AddOnboardingQuestValue(1001, 3);
  // Index 1002 is taken, so nothing moves and its value stays 0. Once it is free, the mission
  // takes its value of 3 along and leaves no entry under 1001.
  quests->SetOnboardingQuestIndex(1001, 1002);
  EXPECT_EQ(quests->GetOnboardingQuestMissionValue(1002), 0);
  quests->RemoveOnboardingQuest(1002);
  quests->SetOnboardingQuestIndex(1001, 1002);
  EXPECT_EQ(quests->GetOnboardingQuestMissionValue(1002), 3);
  EXPECT_EQ(quests->OnboardingQuestQuestDict.Count(), 1);
}

TEST_F(SaveRules, RemovingASuddenQuestKeepsTheOthers) {
  auto quests = Saved::Quests();
  for (int menu : {RecipeId::Espresso, RecipeId::Latte}) quests->AddSuddenQuest(menu, 5, 10, 0);
  // The two quests differ only in their menu. The one that remains must be the one that was not
  // passed in.
  quests->RemoveSuddenQuest(*quests->SuddenQuestModels[0]);
  ASSERT_EQ(quests->SuddenQuestModels.size(), 1);
  EXPECT_EQ(quests->SuddenQuestModels[0]->TargetMenuIndex, RecipeId::Latte);
}

// ---- posts

struct Posts : SaveRules {
  // Box is the post table of the save. Result holds what the latest receive call reported; the
  // tests read it right after the call, so the callback has to run before that call returns.
  Ref<PostDataModel> Box = Saved::Posts();
  PostReceiveResult Result;
  void ReceiveAll() {
    Box->ReceiveAllPostsAsync([this](const PostReceiveResult& result) { Result = result; });
  }
  // The expiry is counted from the server clock, so tests that move the clock can let a present
  // run out.
  static std::shared_ptr<InGameRewardPostPayload> Present(TimeSpan lasts) {
    return PostDataModel::MakeInGameRewardPost("DAILY_GEM", "", "", ServerClock::DateTimeUtcNow() + lasts,
                                               {{"Gem", 0, 30}});
  }
};

TEST_F(Posts, SentAtTheSameTimeAreAllKept) {
  EXPECT_TRUE(Box->AddPost(Present(1h)));
  // Same id and same moment, yet a second present and not a repetition. Only adding the very same
  // post again is refused.
  EXPECT_TRUE(Box->AddPost(Present(1h)));
  EXPECT_FALSE(Box->AddPost(Box->Posts[0]));
  ReceiveAll();
  EXPECT_TRUE(Result.IsSuccess);
  EXPECT_EQ(Result.Rewards.size(), 2);
  EXPECT_TRUE(Box->Posts.empty());
}

TEST_F(Posts, Expire) {
  auto post = Present(1s);
  Box->AddPost(post);
  SetTime(12, 0, 1);
  Box->UpdateInGameRewardPost();
  EXPECT_EQ(Box->Posts.size(), 1) << "it is kept until its last second";
  // The post is still in the box because no update has run since it expired. Receiving must check
  // the time itself and not rely on the update to have removed it.
  SetTime(12, 0, 2);
  ReceiveAll();
  EXPECT_EQ(Result.ErrorMsg, "ReceiveAllRequestFailed");
  Box->UpdateInGameRewardPost();
  EXPECT_TRUE(Box->Posts.empty());
}

TEST_F(Posts, GiveThreeAdsADay) {
  Box->UpdateRewardedAdPost();
  // Receiving uses up one ad, and the update afterwards prepares the post for the next one. The
  // result is read after both, and it is false when no ad is left today.
  auto watch = [&] {
    Box->Posts[0]->Receive([this](const PostReceiveResult& result) { Result = result; });
    Box->UpdateRewardedAdPost();
    return Result.IsSuccess;
  };
  for (int ad = 1; ad <= 3; ad++) {
    EXPECT_TRUE(watch());
    EXPECT_EQ(Result.Rewards,
              RewardPayload::ConvertToRewardPayload(Tables()->GetPostRewards(fmt::format("AdReward_{}", ad))));
  }
  EXPECT_FALSE(watch());
  // Midnight makes the ads available again. The box still holds a single post, so the old one is
  // renewed and no second one is added.
  SetTime(0, 0, 0, 2);
  Box->UpdateRewardedAdPost();
  EXPECT_TRUE(watch());
  EXPECT_EQ(Box->Posts.size(), 1);
}

// ---- mentoring

// Other players raise the count on the server, so it may be higher than on this device.
TEST_F(SaveRules, TheHigherCountOfMenteesIsKept) {
  auto device = Saved::Mentoring();
  device->SetRegisteredAsMentorCount(3);
  MentoringDataModel server;
  server.SetRegisteredAsMentorCount(5);
  device->TakeFrom(server);
  EXPECT_EQ(device->RegisteredAsMentorCount, 5);
  // A count from the server is taken over even if it is too high. CalculateOnInitialize then cuts
  // it to the last honor reward condition.
  server.SetRegisteredAsMentorCount(1'000'000);
  device->TakeFrom(server);
  device->CalculateOnInitialize();
  EXPECT_EQ(device->RegisteredAsMentorCount, Tables()->MentoringConfig.HonorRewardCondition6);
}

// ---- items

TEST_F(SaveRules, ItemsAreGrantedAndTaken) {
  std::vector<ItemType> granted;
  Listener listener;
  for (auto type : {ItemType::Gem, ItemType::Coin, ItemType::RemoveAd})
    listener.Listen(Item::OnItemAdded(type), [&](const Item& item) { granted.push_back(item.ItemType); });
  // For gems the third number tells bought ones (1) from free ones (0), which are stored apart but
  // spent as one stock of 23.
  Item::AddItem({ItemType::Gem, 3, 1});
  Item::AddItem({ItemType::Gem, 20, 0});
  Item::AddItem({ItemType::Coin, 1.5, 4});
  Item::AddItem({ItemType::RemoveAd, 1, 0});
  EXPECT_EQ(granted, (std::vector{ItemType::Gem, ItemType::Gem, ItemType::Coin, ItemType::RemoveAd}));

  EXPECT_TRUE(Item::HasEnough({ItemType::Gem, 23}));
  EXPECT_EQ(Item::NeedItem({ItemType::Gem, 100}), Item(ItemType::Gem, 77));
  // The 3 bought gems are used first and the other 7 come from the 20 free ones, which leaves 13.
  Item::SubtractItem({ItemType::Gem, 10});
  EXPECT_EQ(Saved::Resources()->ChargedGem, 0) << "bought ones go first";
  EXPECT_EQ(Saved::Resources()->UnchargedGem, 13);
  EXPECT_FALSE(Item::HasEnough({ItemType::Coin, 2, 4}));
  // The player has 1.5 of the same unit, so nothing is missing: the need is 0 and not negative.
  EXPECT_EQ(Item::NeedItem({ItemType::Coin, 1, 4}), Item(ItemType::Coin, 0));
  EXPECT_FALSE(Item::HasEnough({ItemType::Logo, 1}));
  EXPECT_FALSE(Item::HasEnough({ItemType::CoinDiscountTicket, 0})) << "it lowers prices, but cannot pay them";
  // The player has none of these, yet no need is reported for them.
  for (auto type : {ItemType::BeanCard, ItemType::RoasteryTicket}) EXPECT_FALSE(Item::NeedItem({type, 99}));

  // The first countdown is still running, so the second purchase is added to its end: 2 * 30 * 60
  // = 3600 seconds.
  for (int i = 0; i < 2; i++) Item::AddItem({ItemType::BaristaM, 1, 30});
  EXPECT_EQ(Saved::Times()->CountDownTimeModelDict.Find("brst")->GetRemainSeconds(), 3600);
}

TEST_F(SaveRules, ItemsHaveTexts) {
  Saved::Resources()->AddTimeSkipTicket(30, 2);
  // Boost times are cut to full hours: 1439 minutes are 23 hours and 59 minutes and are shown as
  // 23h.
  for (auto& [item, text] : std::vector<std::pair<Item, std::string>>{{{ItemType::CoinTicket, 2, 6}, "6h x2"},
                                                                      {{ItemType::TimeSkipTicket, 1, 30}, "30m x1"},
                                                                      {{ItemType::BaristaD, 1, 7}, "7d x1"},
                                                                      {{ItemType::Boost, 1, 1439}, "23h"},
                                                                      {{ItemType::Cash, 50}, "50"}})
    EXPECT_EQ(item.ToString(), text);
  EXPECT_TRUE(Item(ItemType::Coin, 1, 2).ToLongString().ends_with(" 1000a"));
  EXPECT_EQ(EstimatedItem(ItemType::Cash, 5, 10).GetAmountString(), "x5~10");
  EXPECT_EQ(Item(ItemType::Cash, 5).ToWithIconString(true), "<sprite=\"Cash\" index=0><color=#D74333> 5");
  // The number at the end is the stock of 2 added above, not the 3 of the item itself.
  EXPECT_TRUE(Item(ItemType::TimeSkipTicket, 3, 30).ToLongString().ends_with(": 2</color>"));
  // Runs through the types to make sure that none of them throws. The two left out need an id that
  // exists in their tables, which 1 is not meant to be.
  for (auto type : EnumValues<ItemType>()) {
    bool needsId = type == ItemType::Skin || type == ItemType::ShopPackage;
    if (!needsId) Item(type, 2, 1).ToLongString();
  }
}

}  // namespace
