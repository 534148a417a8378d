/*
 * Plays the dice game of the seasons through its windows and compares the save data with the
 * tables. SeasonTest starts an hour into Blossom with enough fame for seasons. Its helpers follow
 * the player's way: Enter leads from home to the table, Roll fixes the dice and throws,
 * FinishThrow closes the received items, CloseResult closes a finished drink, and Leave goes home.
 * They wait for the window that the next step needs, so their order matters. SeasonRules checks
 * the tables without playing.
 */
#include <gmock/gmock.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/seasons/dice_game_manager.h"
#include "game/data/data_container.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/seasons/seasonal_event_mission_window_context.h"
#include "tests/balance.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"
#include "tests/seasons/season_steps.h"
#include "tests/simulated_player.h"

using namespace std::chrono_literals;

namespace {

using namespace SeasonSteps;
using SeasonSteps::Record;  // not the engine's

// Faces run from 1 to 6. The first two belong to the first die, whose sides have the keys 11 to
// 16, and the last two to the second die, with the keys 21 to 26. GemsFace is therefore side 24.
constexpr int CherryFace = 1, MatchaFace = 3, CashFace = 1, GemsFace = 4;
constexpr int DropBy = 10000;  // the mission to open the game

struct SeasonRules : RuleTest {};

struct SeasonTest : testing::Test {
  SeasonTest() {
    // WaitFor boots the game and sets the clock, so it has to come before Begin, or the game would
    // begin outside the season.
    WaitFor(Blossom, Game);
    Game.Begin({.Fame = OpeningFame, .Towers = 3});
  }

  static int PresentOf(int season, int face) { return Tables()->SeasonalDiceDict.at(season).at(20 + face).ItemAmount; }

  void Enter() {
    Game.Press("Home/SeasonButtons/Button");
    Game.RunSeconds(0.5);
    // Whether a question or the tutorial comes up depends on the visit, so both are answered only
    // if they are there.
    if (UINavigation::IsCurrent(WindowName::Confirm)) Game.Press("Confirm/Buttons/Confirm");
    Game.RunUntil(
        [] { return UINavigation::ContainsWindow(WindowName::DiceGameEvent) && !SceneControl::IsSceneMoving(); });
    if (Game.IsShown("DiceGameEvent/Tutorial")) Game.Press("DiceGameEvent/Tutorial/Confirm");
  }
  void Leave() {
    Game.PressBack();
    Game.RunUntil([] { return UINavigation::ContainsWindow(WindowName::Home); });
    Game.ReachHome();
  }
  void Roll(int first, int second) {
    // Gives each die the middle of its face's sixth of the range from 0 to 1, where rounding
    // cannot tip it to a neighbour. Face 3 gives 2.5 / 6, about 0.417, between 2/6 and 3/6. The
    // numbers must be set before the press that uses them.
    Random::Script({(first - 0.5) / 6, (second - 0.5) / 6});
    Game.Press("DiceGameEvent/Roll");
  }
  // Waits until the player may act again, or the drink is shown.
  void FinishThrow() {
    Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::ReceiveItem); });
    Game.RunSeconds(0.3);
    Game.Press("ReceiveItem/Confirm");
    Game.RunUntil([] { return IsAtTable() || UINavigation::IsCurrent(WindowName::DiceGameResult); });
    Game.RunSeconds(0.3);
  }
  void CloseResult() {
    Game.Press("DiceGameResult/Confirm");
    Game.RunUntil(IsAtTable);
  }
  void SetClockBeforeTheEnd(int season, TimeSpan before) {
    // Jumps by the time that remains less the time that should be left. With ten days to go and
    // one second wanted, the clock moves ten days minus a second.
    Clock::Set(Clock::UtcNow() + (Seasons().GetRemainSeasonTime(season) - before), {});
  }

  LateGame Game;
};

TEST_F(SeasonTest, MissionsEarnThrowsThreeIngredientsMakeADrinkAndThePassPays) {
  EXPECT_TRUE(Game.IsShown("SeasonalProps/2"));
  Game.Shot("season_home");
  Enter();
  Game.Press("DiceGameEvent/Missions");
  Game.Shot("season_missions");
  auto& missions = ContextOf<SeasonalEventMissionWindowContext>()->Missions;
  EXPECT_EQ(std::ranges::count_if(missions, [](auto& mission) { return mission->OpensAt.Get() != ""; }), 2)
      << "beans are roasted and packed later";
  auto rows = missions.All();
  Game.Press("SeasonalEventMission/Grant");
  EXPECT_EQ(missions.All(), rows) << "the rows stay in place";
  Game.Reach("SeasonalEventMission/AdButton/Button");
  Game.RunSeconds(5);
  Game.Reach("SeasonalEventMission/Grant");
  Game.PressBack();
  // The expected tickets are added up from the table, so that the check still holds when the
  // rewards are changed there.
  int tickets = 0;
  for (auto& [index, mission] : Tables()->SeasonalMissionDict.at(Blossom))
    if (mission.MissionType == SeasonalMissionType::Login || mission.MissionType == SeasonalMissionType::WatchAd)
      tickets += mission.RewardTicketCount;
  ASSERT_EQ(Record(Blossom).SeasonalTicket, tickets) << "for the visit and for the ad";
  Record(Blossom).SeasonalTicket = 3;  // as many throws as a drink takes

  int cash = Saved::Resources()->Cash, gems = Saved::Resources()->Gem();
  Roll(MatchaFace, CashFace);
  // Going back and playing again while the dice roll must neither leave the table nor take another
  // ticket. Two of the three are left after this throw.
  Game.PressBack();
  DiceGameManager::Instance()->PlayGame();
  Game.RunSeconds(0.2);
  FinishThrow();
  EXPECT_EQ(Record(Blossom).SeasonalTicket, 2);
  Roll(CherryFace, GemsFace);
  FinishThrow();
  Game.Shot("season_table");
  EXPECT_EQ(Saved::Resources()->Cash, cash) << "presents are given with the drink";
  Roll(CherryFace, CashFace);
  FinishThrow();
  Game.Shot("season_result");
  Game.Expect("DiceGameResult/Name", "Double cherry with matcha");
  EXPECT_TRUE(Game.IsShown("DiceGameResult/New"));
  CloseResult();
  // The first and third throws showed the cash face, the second one the gems face.
  cash += 2 * PresentOf(Blossom, CashFace);
  gems += PresentOf(Blossom, GemsFace);
  EXPECT_EQ(Saved::Resources()->Cash, cash);
  EXPECT_EQ(Saved::Resources()->Gem(), gems);
  Game.Press("DiceGameEvent/Roll");
  EXPECT_TRUE(IsAtTable()) << "no ticket is left";

  Game.Press("DiceGameEvent/Pass");
  Game.Shot("season_pass");
  Game.Press("DiceGamePass/Levels/Free/Button");
  Game.Press("DiceGamePass/Grant");
  // One drink raises the pass to level 1, whose free reward is cash. The gems are the limited
  // reward for a drink made for the first time.
  EXPECT_EQ(Saved::Resources()->Cash, cash + Tables()->SeasonalPassRewardDict.at(Blossom).at(1).FreeReward->Amount);
  EXPECT_EQ(Saved::Resources()->Gem(), gems + Tables()->Config.SeasonalLimitedRewardAmount);
  EXPECT_FALSE(Seasons().HasAnythingToClaim(Blossom));
  Game.Press("DiceGamePass/Buy");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopDetail");
  Game.Shot("season_pass_page");
}

TEST_F(SeasonTest, TheDailyVisitCountsIfTheGameIsOpenWhenADayOrSeasonBegins) {
  // Marks the visit as claimed, so that it can only become claimable again through the reset that
  // follows.
  Seasons().SetSeasonalMissionGranted(Blossom, DropBy);
  TimeManager::Instance()->OnDailyReset.Raise();
  EXPECT_TRUE(Seasons().IsSeasonalMissionGrantable(Blossom, DropBy));
  // The season ends a second later with the game open. Once Snow is current, two more seconds give
  // the game time to count the visit there.
  SetClockBeforeTheEnd(Blossom, 1s);
  Game.RunUntil([] { return Seasons().GetValidCurrentSeasonIndexes() == std::vector{Snow}; });
  Game.RunSeconds(2);
  EXPECT_TRUE(Seasons().IsSeasonalMissionGrantable(Snow, DropBy));
}

TEST_F(SeasonTest, TheRolledFacesLandOnTop) {
  Enter();
  GiveTickets(Blossom, 6);
  for (int face = 1; face <= 6; face++) {
    // Without this, the third throw would complete a drink and open its result instead of
    // returning to the table.
    Record(Blossom).ClearStoredList();
    // The two faces always differ, as no whole number equals 7 minus itself, so dice that were
    // mixed up would be noticed. Both dice go through all six faces.
    Roll(face, 7 - face);
    FinishThrow();
    for (auto [die, shown] : {std::pair("Dice/First", face), {"Dice/Second", 7 - face}}) {
      auto faces = &OnScreen(std::string(die) + "/Faces");
      auto height = [](auto& side) { return side->Position().y; };
      // The side with the greatest height is the one on top. Its index counts from 0, while faces
      // count from 1.
      EXPECT_EQ((*std::ranges::max_element(faces->Children(), {}, height))->Index() + 1, shown);
    }
  }
}

TEST_F(SeasonTest, ChosenIngredientsAreStoredAtOnceAndTheirDrinkWaitsForTheNextVisit) {
  // Enough throws for two chosen ingredients and five more. If one choice took 10 throws, this
  // would be 25, and 5 would be left after both.
  int choice = Tables()->Config.SeasonalIngredientSelectableCount, allThrows = 2 * choice + 5;
  for (int throws = 0; throws < allThrows; throws++) Seasons().AddDiceThrowCount(Blossom);
  for (int side : {11, 21}) Record(Blossom).AddStoredList(side);
  Enter();
  Game.Press("DiceGameEvent/Choose");
  Game.RunSeconds(0.3);
  // These presses ask for more than can be chosen, and still have to end at two. The five throws
  // that are left show it.
  for (auto button : {"Less", "More", "More", "More", "Less", "More"})
    Game.Press(std::string("DiceGameGrantIngredient/") + button);
  Game.Shot("season_choice");
  Game.Press("DiceGameGrantIngredient/Confirm");
  int cash = Saved::Resources()->Cash;
  // The game closes after the choice is confirmed but before its drink is paid out.
  Game.ComeBack();
  EXPECT_EQ(Seasons().GetDiceThrowCount(Blossom), 5);

  Enter();
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::DiceGameResult); });
  Game.Expect("DiceGameResult/Name", "Triple cherry");
  // Closes the game with the result still open. The drink must have been paid once all the same,
  // with the present of side 21 and one level.
  Game.ComeBack();
  EXPECT_EQ(Saved::Resources()->Cash, cash + PresentOf(Blossom, CashFace));
  EXPECT_EQ(Seasons().GetPassLevel(Blossom), 1);
  EXPECT_TRUE(Record(Blossom).StoredList.empty());
}

TEST_F(SeasonTest, AMixWithoutARecipePaysNothingAndTakesNoTicket) {
  for (int side : {11, 21, 11, 11}) Record(Blossom).AddStoredList(side);
  // Three cherries are waiting, as side 21 is no ingredient. Without their recipe they cannot
  // become a drink.
  DataContainer::Instance()->SeasonalRecipeDict.at(Blossom).erase(220000);
  GiveTickets(Blossom, 1);
  int cash = Saved::Resources()->Cash;
  Enter();
  Game.RunSeconds(2);
  Game.Press("DiceGameEvent/Roll");
  EXPECT_EQ(Saved::Resources()->Cash, cash);
  EXPECT_EQ(Record(Blossom).SeasonalTicket, 1);
}

TEST_F(SeasonTest, SeasonsChangeWhilePlayingAndKeepTheirProgress) {
  GiveTickets(Blossom, 2);
  Seasons().AddPassLevel(Blossom);
  // The change of season falls in the middle of the four seconds that run next, with the game
  // open.
  Clock::Set(Clock::UtcNow() + UntilStartOf(Snow) - 2s, {});
  Game.RunSeconds(4, 0.25);
  Game.ReachHome();
  EXPECT_TRUE(Game.IsShown("SeasonalProps/1"));
  EXPECT_FALSE(Game.IsShown("SeasonalProps/2"));
  Game.Shot("season_home_snow");
  Seasons().AddSeasonalMissionValue(SeasonalMissionType::MakeDrip, 10);
  EXPECT_EQ(Seasons().GetPairedRewards(Snow).size(), 30) << "without a restart";
  EXPECT_FALSE(Seasons().HasGrantableReward(Snow));

  Game.ComeBack(24h);
  GiveTickets(Snow, 1);
  // Two ingredients are waiting, so the single throw below completes a drink.
  for (int side : {11, 13}) Record(Snow).AddStoredList(side);
  Enter();
  Game.Expect("DiceGameEvent/Title", "Snow and Cinnamon");
  Game.Shot("season_table_snow");
  // The season ends while this throw is under way. As long as the player stays at the table, the
  // drink, its present and the limited reward must still be paid.
  SetClockBeforeTheEnd(Snow, 1s);
  Roll(5, GemsFace);
  // Presents come with the drink, so the gems can still be counted after the roll.
  int gems = Saved::Resources()->Gem();
  FinishThrow();
  CloseResult();
  ASSERT_EQ(Seasons().GetValidCurrentSeasonIndexes(), std::vector{Blossom});
  Game.Press("DiceGameEvent/Pass");
  Game.RunSeconds(0.3);
  Game.Press("DiceGamePass/Grant");
  Game.PressBack();
  EXPECT_EQ(Saved::Resources()->Gem(), gems + PresentOf(Snow, GemsFace) + Tables()->Config.SeasonalLimitedRewardAmount);
  Leave();

  Enter();
  Game.Expect("DiceGameEvent/Title", "Cherry Blossom");
  int forDroppingBy = Tables()->SeasonalMissionDict.at(Blossom).at(DropBy).RewardTicketCount;
  // The two tickets from the beginning were never spent. They have waited through Snow, and the
  // visit in the new turn adds its own.
  Game.Expect("DiceGameEvent/Counters", std::to_string(2 + forDroppingBy));
  EXPECT_FALSE(Seasons().HasGrantableReward(Blossom)) << "its new turn has just begun";
  EXPECT_FALSE(Seasons().HasGrantableReward(Snow)) << "the player has left its table";
  auto isOfSeason = [](auto& post) { return post->Id.starts_with(PostDataModel::SeasonEndPostId); };
  EXPECT_EQ(std::ranges::count_if(Saved::Posts()->Posts, isOfSeason), 2) << "unclaimed rewards of both seasons";
}

TEST_F(SeasonTest, TicketsWaitForASeasonThatWasNeverEntered) {
  // There is no record of Snow yet, and Record would dereference null here. The tickets must turn
  // up in the record that exists after ComeBack.
  ASSERT_FALSE(Seasons().GetSeasonalEventModel(Snow));
  GiveTickets(Snow, 10);
  Game.ComeBack();
  EXPECT_EQ(Record(Snow).SeasonalTicket, 10);
}

TEST_F(SeasonRules, EveryThrowHoldsOneIngredientAndAnyThreeMakeADrink) {
  for (int season : {Snow, Blossom}) {
    auto isIngredient = [](auto& item) { return item.ItemType == ItemType::SeasonalProduct; };
    for (int first = 11; first <= 16; first++)
      for (int second = 21; second <= 26; second++)
        EXPECT_EQ(std::ranges::count_if(Seasons().GetItemsOfFaces(season, {first, second}), isIngredient), 1);
    // The three loops try every order and repetition, so six ingredients make 6 * 6 * 6 = 216
    // mixes. A recipe that was found in one order only would fail.
    auto sides = Seasons().GetItemsOfFaces(season, {11, 12, 13, 14, 15, 16});
    for (auto& a : sides)
      for (auto& b : sides)
        for (auto& c : sides) EXPECT_TRUE(Seasons().GetSeasonalRecipeFromIngredients(season, {a.Id, b.Id, c.Id}));
  }
}

TEST_F(SeasonTest, TheSimulatedPlayerSpendsAllThrowsAndComesHome) {
  GiveTickets(Blossom, 9);
  SimulatedPlayer(Game, {"SeasonHabit"}).PlayUntil([] {
    return Record(Blossom).SeasonalTicket == 0 && !Seasons().HasAnythingToClaim(Blossom) &&
           UINavigation::IsCurrent(WindowName::Home);
  });
  // Nine tickets give nine ingredients, which make three drinks and so at least three levels.
  EXPECT_GE(Seasons().GetPassLevel(Blossom), 3);
  // Fewer throws are left than one choice takes, so the player has also used up the chosen
  // ingredients.
  EXPECT_LT(Seasons().GetDiceThrowCount(Blossom), Tables()->Config.SeasonalIngredientSelectableCount);
}

}  // namespace
