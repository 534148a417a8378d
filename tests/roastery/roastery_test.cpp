/*
 * Tests the roastery from the draws behind a roast to the sale of a bag. RoastRulesTest calls the
 * rules directly and counts outcomes, while RoasteryTest plays through windows: pick beans, roast,
 * collect the card, pack it and sell. The batch being roasted lives in the save, and windows and
 * RoasteryManager both work on it, so tests change it there or compare it across restarts. Where
 * luck matters the draws are scripted before the press that uses them. Methods are often called
 * again right after a button, to see that nothing is paid or given twice.
 */
#include <gtest/gtest.h>

#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/data/tables/bean_id.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/mastery_data_model.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/roastery/bean_card_window_context.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/hand_drip_window_context.h"
#include "game/ui/windows/roastery/roasting_window_context.h"
#include "tests/balance.h"
#include "tests/errors_fail.h"
#include "tests/on_screen.h"
#include "tests/roastery/roastery_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"
#include "tests/story/own_story.h"
#include "texts/UI.h"

namespace {

using namespace std::chrono_literals;

int OverallOf(int bean) { return DataContainer::Instance()->CoffeeBeanDict.at(bean).Overall; }

struct RoastRulesTest : RuleTest {};

// The test is itself the game, so the steps of RoasteryGame can be called without an object in
// front.
class RoasteryTest : public testing::Test, public RoasteryGame {
 protected:
  void BeginInRoastery() {
    Begin({.Fame = Fame});
    // Starting a batch takes one of these three, which is why later checks expect 2.
    Saved::Resources()->SetRoasteryTicket(3);
    EnterRoastery();
  }
  void FollowGuide(const std::string& shot) {
    // Waits for both the story and the button, since a guide can be on screen before the story
    // accepts a click on it.
    RunUntil([] {
      return StoryManager::Instance()->IsClickGuideClickable && PlayScript::CanPress("TutorialGuide/Guide/Button");
    });
    Shot(shot);
    Press("TutorialGuide/Guide/Button");
  }
  // Uses these random numbers, each from 0 to 1, for the draws that follow.
  void PressWithLuck(const std::string& path, std::vector<double> draws) {
    // The script must be in place before the press, because the press itself makes the draw.
    Random::Script(std::move(draws));
    Press(path);
  }
  // Ends back in the roasting window with the result already dismissed, ready for the next roast
  // or for the card.
  void SkipDrum() {
    WaitFor(WindowName::Roasting);
    Press("Roasting/SkipButton");
    TapThroughResult();
  }
  static BeanCardLogic& Beans() { return GameLogic::BeanCard(); }

 private:
  // As a member it watches for the whole test, so an error logged at any step makes the test fail.
  ErrorsFail _errors;
};

TEST_F(RoasteryTest, TheTutorialShowsHowToRoastAndWhereToPackBeans) {
  // Starts 100 short of the fame that opens the roastery, so that the AddFame below crosses the
  // threshold while the game runs. The packaging story is left unseen, or it would not play.
  Begin({.Fame = Fame - 100, .UnseenStories = {StoryId::BeanPackaging}});
  EXPECT_FALSE(IsShown("Home/RoasteryButton"));
  Saved::CurrentCafe()->AddFame(100);
  SimulatedPlayer(*this, {"PopupHabit"}).PlayUntil([] { return StoryManager::Instance()->StoryIndex() == 1701; });
  FollowGuide("tutorial_1");
  FollowGuide("tutorial_2");
  FollowGuide("tutorial_3");
  WaitFor(WindowName::Roasting);
  // During the tutorial the drum cannot be skipped, so SkipDrum is of no use here and time has to
  // pass instead.
  EXPECT_FALSE(IsShown("Roasting/SkipButton"));
  Shot("drum_green");
  RunSeconds(2.6);
  Shot("drum_cracks");
  TapThroughResult();
  Expect("Roasting/BeanStat/Name", "No.1 Bronze caramel");
  FollowGuide("tutorial_4");
  TapThroughResult();
  FollowGuide("tutorial_5");

  WaitFor(WindowName::BeanCardInfo);
  EXPECT_TRUE(IsShown("BeanCardInfo/ImageSide"));
  // The card opens on its picture and turns to its numbers by itself.
  RunSeconds(1.5);
  EXPECT_TRUE(IsShown("BeanCardInfo/StatSide"));
  Shot("new_card");
  EXPECT_EQ(Saved::BeanCards()->GetBeanCardAmount(BeanId::SecondRoast), 1);
  EXPECT_TRUE(SkillManager::Instance()->HasSkill(SkillCasterType::CoffeeBean));
  Press("BeanCardInfo/Close");
  FollowGuide("tutorial_6");
  RunSeconds(2);
  EXPECT_FALSE(StoryManager::Instance()->IsPlayingStory());
  EXPECT_TRUE(IsShown("RoastHome/IdleButton"));
  EXPECT_EQ(Beans().GetBeanCardAmount(), 1);
  Shot("stall");

  Press("RoastHome/BeforeCafeButton/Close");
  WaitFor(WindowName::Home);
  // Leaves time for another story to start, which must not happen.
  RunSeconds(3, 0.1);
  EXPECT_FALSE(StoryManager::Instance()->IsPlayingStory());
  EXPECT_TRUE(IsShown("Home/RoasteryButton/Badge"));
}

TEST_F(RoasteryTest, BadgesOfTheCafeAreHiddenInTheRoastery) {
  Begin({.Fame = Fame});
  // These coins stay in the save throughout, so when the badge goes out below, the place is the
  // reason and not the money.
  Saved::CurrentCafe()->AddMouseCoin({900, 9}, false);
  RunSeconds(0.5);
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Worker));
  EnterRoastery();
  EXPECT_FALSE(NotificationContainerContext::IsActive(BadgeType::Worker));
  Press("RoastHome/BeforeCafeButton/Close");
  WaitFor(WindowName::Home);
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Worker));
}

TEST_F(RoasteryTest, BeansCanBePickedAgainAndABurntBatchIsSavedByAnAd) {
  BeginInRoastery();
  Saved::Resources()->AddCash(100, {}, "");
  Saved::Resources()->AddGem(0, 100, {}, "");
  int cash = Saved::Resources()->Cash;
  int gems = Saved::Resources()->Gem();
  auto& rules = Tables()->RoastConfig;
  // The window shows great success and success as one chance: 10 and 50 would appear as 60%.
  int firstChance = rules.FirstGreatSuccessProbability + rules.FirstSuccessProbability;
  int secondChance = rules.SecondGreatSuccessProbability + rules.SecondSuccessProbability;
  auto expectChance = [this](int percent) {
    Expect("Roasting/RoastingProbability/Value", fmt::format("{}%", percent));
  };
  Shot("home");
  PressWithLuck("RoastHome/StartButton", {0.3});
  WaitFor(WindowName::BeanSelect);
  // The extra picks come in order, first for an ad and then for gems, so the gem button must still
  // be missing.
  EXPECT_FALSE(IsShown("BeanSelect/GemButton"));
  Press("BeanSelect/AdButton");
  RunUntil([] { return RoasteryManager::Batch().BeanSelectCount == 2; });
  // A copy, so the change reaches the game just through SetBatch. Fixing the rarity keeps the ad's
  // random pick from deciding the rest of the test.
  auto batch = RoasteryManager::Batch();
  batch.Rarity = BeanRarity::Silver;  // whatever the ad has brought
  Saved::BeanCards()->SetBatch(batch);
  WaitFor(WindowName::BeanSelect);
  EXPECT_FALSE(IsShown("BeanSelect/AdButton"));
  Shot("silver");
  // This draw yields gold, and with gold the window stops offering further picks.
  PressWithLuck("BeanSelect/GemButton", {0.2});
  WaitFor(WindowName::BeanSelect);
  EXPECT_EQ(Saved::Resources()->Gem(), gems - rules.RoasteryReselectBeanCost);
  EXPECT_FALSE(IsShown("BeanSelect/Offer")) << "gold is good enough";
  Shot("gold");

  Press("BeanSelect/StartButton");
  WaitFor(WindowName::Roasting);
  EXPECT_TRUE(RoasteryManager::Instance()->RawBeans->IsActive());
  SkipDrum();
  Press("Roasting/CardButton");
  WaitFor(WindowName::BeanCardInfo);
  Shot("card_to_keep");
  Reach("BeanCardInfo/Close");
  WaitFor(WindowName::Roasting);
  expectChance(firstChance);
  Press("Roasting/RaiseButton");
  // A second call after the button. The bonus and its price must both count once, as the next two
  // checks show.
  RoasteryManager::Instance()->AddSuccessProbability();
  expectChance(firstChance + rules.AdFailProbabilityBonus);
  EXPECT_EQ(Saved::Resources()->Cash, cash - rules.AdFailProbabilityPrice);
  Shot("raised");
  // The same draw of 0.9 succeeds here, with the raised first chance, and burns the beans in the
  // next roast.
  PressWithLuck("Roasting/RoastButton", {0.9});
  RoasteryManager::Instance()->Roast();  // a second tap
  EXPECT_FALSE(RoasteryManager::Instance()->RawBeans->IsActive()) << "these beans are already brown";
  SkipDrum();
  Expect("Roasting/BeanStat/Score", "31");
  // Shows two things: the doubled Roast call moved the batch on by one stage, and the bonus that
  // was paid for did not carry over.
  expectChance(secondChance);
  PressWithLuck("Roasting/RoastButton", {0.9});
  SkipDrum();
  Shot("burnt");
  Expect("Roasting/Speech", ScriptLocalization::UI::Roaster_Finish_Fail());
  EXPECT_FALSE(IsShown("Roasting/RoastButton"));

  Press("Roasting/AdButton/Button");
  // Leaves the first ad early, which must give no card and keep the burnt batch open for another
  // try.
  RunUntil([] { return PlayScript::CanPress("Card/Leave without reward"); });
  Press("Card/Leave without reward");
  RunSeconds(1);
  EXPECT_EQ(Beans().GetBeanCardAmount(), 0);
  UINavigation::PopUntil(WindowName::Roasting);
  RunSeconds(5, 0.1);
  // This time the ad is left to finish, and its reward is the card.
  Press("Roasting/AdButton/Button");
  WaitFor(WindowName::BeanCardInfo);
  // Collecting again must not add a second card.
  RoasteryManager::Instance()->CollectBeanCard();
  // The card has the score from before the burning, 31, and not that of the failed roast.
  EXPECT_EQ(OverallOf(Saved::BeanCards()->BeanCardModelDict.begin()->Index), 31);
  EXPECT_EQ(Beans().GetBeanCardAmount(), 1);
  // One ticket of three paid for the whole batch, picks and repeated roasts included.
  EXPECT_EQ(Saved::Resources()->RoasteryTicket, 2);
}

TEST_F(RoasteryTest, AnUnfinishedBatchSurvivesARestart) {
  BeginInRoastery();
  // Leaves the window, restarts and presses start again, then compares the written form of the
  // batch. That press must resume the batch and not begin another, so the tickets stay at 2. The
  // caller waits for the window, as it depends on the stage.
  auto comeBack = [&] {
    PressBack();
    auto before = SaveFields::Write(RoasteryManager::Batch());
    Restart();
    EnterRoastery();
    Press("RoastHome/StartButton");
    EXPECT_EQ(SaveFields::Write(RoasteryManager::Batch()), before);
    EXPECT_EQ(Saved::Resources()->RoasteryTicket, 2);
  };
  Press("RoastHome/StartButton");
  comeBack();
  WaitFor(WindowName::BeanSelect);
  Press("BeanSelect/StartButton");
  WaitFor(WindowName::Roasting);
  comeBack();
  WaitFor(WindowName::Roasting);
  Reach("Roasting/GetButton");
  Press("Confirm/Buttons/Confirm");
  // Restarts once more to prove that the card was saved and the batch closed, not just in memory.
  Restart();
  EXPECT_EQ(Beans().GetBeanCardAmount(), 1);
  EXPECT_FALSE(RoasteryManager::Batch().HasBegun());
}

TEST_F(RoasteryTest, RoastingNeedsATicketWhichComesBackWithTime) {
  BeginInRoastery();
  // One minute more than a ticket takes, so that each jump of the clock brings one ticket.
  auto untilNext = 1min + std::chrono::minutes(Tables()->RoastConfig.RoasteryTicketCoolTime);
  Saved::Resources()->SetRoasteryTicket(0);
  Press("RoastHome/StartButton");
  RunSeconds(1.2);
  EXPECT_FALSE(RoasteryManager::Batch().HasBegun());
  EXPECT_TRUE(IsShown("RoastHome/StartButton/Off"));
  // The first ticket comes back while the game is closed, 0 to 1, and the second jump below brings
  // another while it runs, 1 to 2.
  Clock::Set(Clock::UtcNow() + untilNext, TimeSpan(0));
  Restart();
  EnterRoastery();
  EXPECT_FALSE(IsShown("RoastHome/StartButton/Off"));
  Clock::Set(Clock::UtcNow() + untilNext, TimeSpan(0));
  RunSeconds(2);
  Expect("RoastHome/Counters", fmt::format("2/{}", Saved::Masteries()->GetMasteryValue(MasteryId::Roastery)));
}

TEST_F(RoastRulesTest, DrawsMatchTheChancesShownInTheWindows) {
  constexpr int draws = 10000;
  // Compares how often each outcome falls with its told percentage. For a chance of 50% the
  // standard deviation over 10000 draws is 0.5 points, so a tolerance of 1.6 is more than three of
  // them and chance alone rarely fails the test.
  auto expectShares = [](const std::function<int()>& draw, const std::map<int, int>& percents) {
    std::map<int, int> counts;
    for (int i = 0; i < draws; i++) counts[draw()]++;
    // Has to come before the loop, where counts[outcome] would insert a missing outcome. It also
    // catches outcomes that are not in the table.
    EXPECT_EQ(counts.size(), percents.size());
    for (auto [outcome, percent] : percents) EXPECT_NEAR(100. * counts[outcome] / draws, percent, 1.6) << outcome;
  };
  // Makes a draw whose outcome is the overall score of the roasted bean, which tells the results
  // apart. The batch is captured by value, so the draw can outlive this call.
  auto roast = [](int bean, int stage, bool isRaised = false) {
    RoastBatch batch;
    batch.Rarity = DataContainer::Instance()->CoffeeBeanDict.at(bean).Rarity;
    batch.BeanIndex = bean;
    batch.RoastStage = stage;
    batch.IsChanceRaised = isRaised;
    return [=] { return OverallOf(RoastRules::GetRoastedBean(RoastRules::GetRoastResult(batch), batch)); };
  };
  auto& told = Tables()->RoastConfig;
  // The keys are rarities, from 1 for bronze to 4 for platinum.
  expectShares([] { return RoastRules::GetBeanRarity(0); }, {{1, told.InitialBronzeProbability},
                                                             {2, told.InitialSilverProbability},
                                                             {3, told.InitialGoldProbability},
                                                             {4, told.InitialPlatinumProbability}});
  // After two picks bronze has no share left, so the size check would fail if it were still drawn.
  expectShares(
      [] { return RoastRules::GetBeanRarity(2); },
      {{2, told.SecondSilverProbability}, {3, told.SecondGoldProbability}, {4, told.SecondPlatinumProbability}});
  // The first roast is certain, with a single outcome.
  expectShares(roast(11006, 0), {{20, 100}});
  expectShares(
      roast(10008, 1),
      {{20, told.FirstGreatSuccessProbability}, {11, told.FirstSuccessProbability}, {1, told.FirstFailProbability}});
  // A raised chance moves its bonus from failure to success and leaves great success alone. With
  // 20, 40 and 40 percent and a bonus of 10, the shares become 20, 50 and 30.
  expectShares(roast(12001, 2, true), {{40, told.SecondGreatSuccessProbability},
                                       {32, told.SecondSuccessProbability + told.AdFailProbabilityBonus},
                                       {3, told.SecondFailProbability - told.AdFailProbabilityBonus}});
  // Here great success has no better bean to give, so its share joins that of plain success.
  expectShares(roast(13000, 1), {{41, told.FirstGreatSuccessProbability + told.FirstSuccessProbability},
                                 {4, told.FirstFailProbability}});
}

// Tries every result of each roast, starting with each rarity. A result without a matching bean would throw.
TEST_F(RoastRulesTest, EveryBeanCanBeRoastedAndEveryResultHasABean) {
  constexpr int drawsOfEach = 80;
  auto& beans = DataContainer::Instance()->CoffeeBeanDict;
  std::set<int> found;
  std::set<std::pair<int, int>> known;  // bean, roasts
  // Roasts a batch in each possible way and calls itself for what comes out, until CanRoast says
  // no. It is a std::function because a plain lambda cannot name itself.
  std::function<void(RoastBatch)> roastOn = [&](RoastBatch batch) {
    if (!RoastRules::CanRoast(batch)) return;
    for (auto result : EnumValues<RoastResult>()) {
      // The first roast can just succeed, and later ones allow great success below platinum, since
      // no rarity lies above it.
      bool isPossible = batch.RoastStage == 0
                            ? result == RoastResult::Success
                            : result != RoastResult::GreatSuccess || batch.Rarity < BeanRarity::Platinum;
      // The bean for a result is itself drawn at random, so one try could miss some. Repeating
      // makes it very unlikely that a possible bean stays unseen.
      for (int draw = 0; isPossible && draw < drawsOfEach; draw++) {
        auto next = batch;
        next.BeanIndex = RoastRules::GetRoastedBean(result, batch);
        next.Rarity = beans.at(next.BeanIndex).Rarity;
        next.RoastStage++;
        found.insert(next.BeanIndex);
        // Goes on from a bean and stage just the first time they appear. Without this, up to 3 *
        // 80 calls would branch out again at each stage.
        if (known.emplace(next.BeanIndex, next.RoastStage).second) roastOn(next);
      }
    }
  };
  for (int rarity = BeanRarity::Bronze; rarity <= BeanRarity::Platinum; rarity++) {
    RoastBatch scoop;
    scoop.Rarity = rarity;
    scoop.BeanSelectCount = 1;
    roastOn(scoop);
  }
  for (auto& [index, bean] : beans) EXPECT_TRUE(found.contains(index)) << index;
}

// To see them: PICTURES=<folder> ./check 'Roastery*'
TEST_F(RoasteryTest, TheBarDisplaysTheFlavorsOfTheNewestBean) {
  Begin({.Fame = Fame});
  CameraManager::Instance()->Move(DripTower::Get()->Object().Position() + vec3(0, 22, -40), 0.1f);
  for (auto& [index, bean] : DataContainer::Instance()->CoffeeBeanDict) {
    if (IsFailedBean(index)) continue;
    Saved::BeanCards()->AddBeanCard(index, 1);
    // Added after the bean under test, yet the bar is expected to show the flavors of the other
    // one.
    Saved::BeanCards()->AddBeanCard(20000, 1);
    // Starts the tower again by hand, so that it reads the cards just added.
    DripTower::Get()->Started();
    // Collects positions and not icons, so two flavors drawn on the same spot count as one and the
    // check fails.
    std::set<float> places;
    for (auto& flavor : DripTower::Get()->Object().Find("Flavors")->Children())
      if (flavor->IsActiveSelf()) places.insert(flavor->Position().x);
    EXPECT_EQ(places.size(), bean.Flavors.size()) << index;
    RunSeconds(0.1, 0.1);
    Shot(fmt::format("flavors_{}", index));
  }
}

TEST_F(RoasteryTest, ABagIsSoldOnceAndWhileTheGameIsClosed) {
  Begin({.Fame = Fame});
  for (int bean : {10008, 10001, 11006, 12001, 20000}) Saved::BeanCards()->AddBeanCard(bean, 2);
  // Fixes the wanted flavors, on which the recommendation and the points for the bag depend.
  Saved::BeanCards()->SetPackagingExpectFlavor({10000, 10001, 10002});
  EnterRoastery();
  Reach("RoastHome/IdleButton");
  auto window = ContextOf<BeanPackagingWindowContext>();
  // Selling an empty bag must do nothing, so the status stays idle.
  Press("BeanPackaging/Sell");
  EXPECT_EQ(Beans().GetBeanPackagingStatus(), BeanPackagingStatus::Idle);
  Reach("BeanPackaging/CardLayout/Button");
  Reach("BeanPackaging/FlavorLayout/Button");
  Expect("BeanPackaging/Sorting/Count", "2/7");
  Reach("BeanPackaging/RecommendButton");
  const std::vector chosen{11006, 10001, 12001};
  EXPECT_EQ(Beans().GetPackagingBeans(), chosen);
  auto& list = *window->BeanCardListContext.Get();
  // Clicks the cell directly. The bag holds three, so a fourth bean has to be turned away.
  list.Cells[*list.GetCellChildIndex(10008)]->OnClick();
  EXPECT_EQ(Beans().GetPackagingBeans(), chosen) << "the bag is full";
  Shot("choosing");
  Reach("BeanPackaging/SelectButton");
  Reach("BeanPackaging/Sell");
  Reach("Confirm/Buttons/Confirm");
  Shot("on_sale");

  // With the sale running, these calls try to sell again, swap or remove beans and collect early.
  // None may have an effect: the bag stays the same, and of the 5 * 2 cards three are gone, which
  // leaves 7.
  window->SaleStart();
  window->StartBeanPackagingSale();
  window->SetCardAsRecommended();
  Beans().RemovePackagingBean(11006);
  window->GetReward();
  EXPECT_EQ(Beans().GetPackagingBeans(), chosen);
  EXPECT_EQ(Beans().GetBeanCardAmount(), 7);
  Reach("BeanPackaging/Skip");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ShortCut));
  Shot("skip");
  // Lets go of the window's context before the restart ends the game it belongs to.
  window.reset();

  // The sale runs out while the game is closed, with a minute to spare.
  Restart(SaleTime() + 1min);
  auto& rules = Tables()->RoastConfig;
  int cash = Saved::Resources()->Cash;
  EnterRoastery();
  Shot("sold");
  Reach("RoastHome/DoneButton");
  Press("BeanPackaging/Collect");
  // A second collection, which must add nothing to the cash compared below.
  ContextOf<BeanPackagingWindowContext>()->GetReward();
  // The bag held one silver, one bronze and one gold card, so each reward counts once.
  EXPECT_EQ(Saved::Resources()->Cash, cash + rules.BeanPackagingSilverCardCashReward +
                                          rules.BeanPackagingBronzeCardCashReward +
                                          rules.BeanPackagingGoldCardCashReward);
  // All three flavors were met, so the points are drawn from the range for three.
  EXPECT_GE(Saved::Resources()->BeanPackPoint, rules.BeanPackagingFlavorPointReward_3_Min);
  EXPECT_LE(Saved::Resources()->BeanPackPoint, rules.BeanPackagingFlavorPointReward_3_Max);
  EXPECT_TRUE(Beans().GetPackagingBeans().empty());
  // A finished sale asks for new flavors, and they must differ from one another: a repeated one
  // would shrink the set.
  auto flavors = Beans().GetPackagingExpectFlavors();
  EXPECT_EQ(std::set(flavors.begin(), flavors.end()).size(), 3);
}

TEST_F(RoasteryTest, ASoldBagShowsItsBadgeEvenIfNoBeansAreLeft) {
  Begin({.Fame = Fame});
  // The single card goes into the bag, so no beans are left when the badge is checked.
  Saved::BeanCards()->AddBeanCard(12000, 1);
  Beans().AddPackagingBean(12000);
  Beans().StartBeanPackagingSale();
  RunSeconds(1);
  EXPECT_FALSE(IsShown("Home/RoasteryButton/Badge"));
  Restart(SaleTime() + 1min);
  EXPECT_TRUE(IsShown("Home/RoasteryButton/Badge"));
  EnterRoastery();
  EXPECT_TRUE(IsShown("RoastHome/DoneButton"));
}

// No shipped story uses these guide spots. A missing one logs an error, which fails the test.
TEST_F(RoasteryTest, AStoryCanLeadThroughASale) {
  BeginInRoastery();
  Saved::BeanCards()->AddBeanCard(12000, 1);
  Beans().AddPackagingBean(12000);
  Beans().StartBeanPackagingSale();
  OwnStory story;
  // Adds a line that waits for a click on its guide. Just the last line also carries an event.
  auto addLine = [&](const std::string& guide, const std::string& event = "") {
    auto& line = story.AddLine();
    line.Delay = 2;
    line.ClickGuide = guide;
    line.Event = event;
  };
  for (auto guide : {"BeanPackaging", "OpenBeanPackaging", "BeanCardSelectArea", "BeanCardSelect", "BeanCardRecommend",
                     "BeanPackagingFlavor", "BeanCardSelectConfirm", "AssetLayout", "BeanPackagingCenterButton"})
    addLine(guide);
  addLine("BeanPackagingCenterButton", "BeanPackagingSkip");

  int cash = Saved::Resources()->Cash;
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, story.Index, false);
  // Each line has one guide, so it takes one press per line to reach the end of the story.
  for (int line = 0; line < story.LineCount(); line++) FollowGuide("guided_sale");
  RunSeconds(1);
  EXPECT_EQ(Saved::Resources()->Cash, cash + Tables()->RoastConfig.BeanPackagingSilverCardCashReward);
  EXPECT_EQ(Saved::BeanCards()->GetBeanCardAmount(12000), 1) << "the story has cancelled its sale";
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::RoastHome));
}

TEST_F(RoasteryTest, TheCafeListLeadsFromTheRoasteryToAnotherCafe) {
  BeginInRoastery();
  Reach("RoastHome/WorldButton");
  PressBack();
  WaitFor(WindowName::RoastHome);
  Reach("RoastHome/WorldButton");
  Shot("cafe_list");
  Expect("World/Conditions", "Opens at 7000 fame (Cafe 2)\nMeet 3 managers  (0/3)");
  Press("World/MoveButton/Button");
  WaitFor(WindowName::Home);
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 0);
  // Leaving for a cafe must take the roastery's manager with it.
  EXPECT_FALSE(RoasteryManager::HasInstance());
}

TEST_F(RoasteryTest, TheBookSortsItsCardsAndTheBackKeyLeadsToWhereItWasOpened) {
  Begin({.Fame = Fame});
  // Amounts and rarities differ, so that each way of sorting puts another card in front.
  for (auto [bean, amount] : {std::pair(10000, 5), {10001, 1}, {10008, 1}, {12000, 1}})
    Saved::BeanCards()->AddBeanCard(bean, amount);
  OpenApp(AppType::BeanCard);
  WaitFor(WindowName::BeanCard);
  Expect("BeanCard/Sorting/Count", "4/35");
  auto book = ContextOf<BeanCardWindowContext>();
  // Four beans have been met and fill cells 0 to 3, so cell 4 is the first unknown one and gives a
  // message instead of a card.
  book->CardListContext.Get()->Cells[4]->OnClick();
  Expect("SystemMessage/Label", "You have not met this bean yet. The drum may introduce you.");
  // There are three ways to sort, and the fourth check shows that the button comes round to the
  // first again.
  for (int first : {10000, 13000, 10008, 10000}) {
    EXPECT_EQ(book->CardListContext.Get()->Cells[0]->BeanIndex, first);
    Press("BeanCard/SortButton");
  }
  Reach("BeanCard/CollectionTab");
  Reach("BeanCard/Header");
  Shot("collections");
  auto& sets = book->CollectionCells;
  EXPECT_EQ(sets[0]->CountMissing(), 2) << "the nearest comes first";
  EXPECT_TRUE(sets[sets.Count() - 1]->IsSkillActivated.Get());
  Reach("BeanCard/Members/Button");
  Press("BeanCardInfo/Flip");
  // Comes in the middle of the turn, when the back key must be ignored. Once the card has turned,
  // the first of the two presses below closes it and the second closes the book.
  PressBack();
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::BeanCardInfo)) << "it is still turning";
  Shot("picture_side");
  EXPECT_TRUE(IsShown("BeanCardInfo/ImageSide"));
  PressBack();
  PressBack();
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Main));

  ReachHome();
  // The same book, now opened from the roastery, has to lead back there and not to the phone.
  EnterRoastery();
  Reach("RoastHome/BookButton");
  PressBack();
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::RoastHome));
}

TEST_F(RoasteryTest, BeansFlyIntoABarAndBack) {
  BeginInRoastery();
  Press("RoastHome/StartButton");
  WaitFor(WindowName::BeanSelect);
  Press("BeanSelect/StartButton");
  SkipDrum();
  auto& cells = ContextOf<RoastingWindowContext>()->BeanStat.Get()->Flavors[1]->BeanColors;
  // A cell counts as filled once its colour has little green, below 0.5, so the test reads the
  // colours and not a counter.
  auto filled = [&] { return std::ranges::count_if(cells, [](auto& cell) { return cell->Value.Get().G < 0.5f; }); };
  auto roastery = RoasteryManager::Instance();
  // Runs the effects by hand with a chosen number of beans. Seven fly in and fill seven cells, and
  // seven fly back and leave none.
  roastery->StartRoutine(roastery->RoasterToStatCollectEffect(7, CoreFlavor::Sweet));
  RunSeconds(2);
  EXPECT_EQ(filled(), 7);
  roastery->StartRoutine(roastery->StatToRoasterCollectEffect(7, CoreFlavor::Sweet));
  RunSeconds(2);
  EXPECT_EQ(filled(), 0);
}

TEST_F(RoasteryTest, TheHandDripPagesThroughTheBeansOfAnOldSave) {
  Begin({.Fame = Fame});
  UINavigation::Push(WindowName::HandDrip);
  RunSeconds(0.5);
  // With no beans in this dictionary the brew button must leave the window as it is.
  Reach("HandDrip/Brew");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::HandDrip));
  Expect("HandDrip/Level", "Lv.1");
  // Writes to the save directly, which does not tell the open window, hence the Refresh that
  // follows.
  for (int bean : {10008, 12000, BeanId::Regular}) Saved::BeanCards()->BeanCountDict[bean] = 1;
  ContextOf<HandDripWindowContext>()->Refresh();
  RunSeconds(0.2);
  Reach("HandDrip/Before");
  Expect("HandDrip/Bean/Name", "House blend");
  Reach("HandDrip/Bean/Card");

  for (auto& [bean, row] : DataContainer::Instance()->CoffeeBeanDict) Saved::BeanCards()->BeanCountDict[bean] = 1;
  ContextOf<HandDripWindowContext>()->Refresh();
  Shot("hand_drip_all_beans");
  auto& dots = OnScreen("HandDrip/Bean/page_dots");
  EXPECT_GT(dots.ChildCount(), 30);
  // More than thirty dots must still fit their parent, so the width is compared after scaling,
  // with one unit to spare for rounding. A row of 800 at a scale of 0.5 takes up 400.
  EXPECT_LT(dots.Get<Panel>()->Size.x * dots.LocalScale.x, dots.Parent()->Get<Panel>()->Extent().x + 1);
  Reach("HandDrip/Brew");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Brewing));
  EXPECT_EQ(Saved::Masteries()->MasteryModelDict.Find(MasteryId::HandDrip)->Exp, 1);
}

TEST_F(RoasteryTest, TheSimulatedPlayerRoastsSellsAndComesHome) {
  Begin({.Fame = Fame});
  Saved::Resources()->SetRoasteryTicket(3);
  SimulatedPlayer player(*this, {"RoasteryHabit"});
  player.PlayUntil([] { return Beans().GetBeanPackagingStatus() == BeanPackagingStatus::OnSale; });
  player.PlayToHome();
  // Two of the three tickets are gone, so the player roasted two batches before it sold a bag and
  // went home.
  EXPECT_EQ(Saved::Resources()->RoasteryTicket, 1);
}

}  // namespace
