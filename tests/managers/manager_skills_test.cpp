/*
 * Checks manager skills by reading a number from the running game before and after a skill takes
 * hold, then comparing the ratio with the percentage in the data tables. Game.Begin must come
 * first in a test, because the helpers read the save and the current cafe. Call leaves one manager
 * in the save, UseSkillOf seats that manager and uses the active skill, and SendAway clears up for
 * the next case. Further tests cover how long a skill lasts, refills that happen once, and
 * reductions that add up to more than the whole.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/data/tables/mastery.h"
#include "game/logic/boxes/cheese_box_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/boxes/tip_box_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/mastery/mastery_info_window_context.h"
#include "game/ui/windows/shop/shop_cell_kinds.h"
#include "tests/balance.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

namespace {

constexpr int Button = 10002, Nibble = 10003, Hazel = 11000, Patch = 11003, Velvet = 11006, Chatter = 11007,
              Ribbon = 11011, Domino = 12002, Marzipan = 12005, Hush = 12007, Frost = 12008, Parcel = 12010,
              Blink = 12011, Still = 12012, Duchess = 13000, Admiral = 13002, Comet = 13003;
constexpr int Milk = 10001, CreamCheese = 10004, CoffeeMachine = 20000, DonutFryer = 20100, CakeOven = 20200,
              Armchair = 30000;
constexpr int Espresso = 20000, Latte = 20002, Cheesecake = 20201;
constexpr int HourOfCoins = 300000, HourOfCheese = 300100;

// Measures the effect of each kind of skill in the game itself.
class ManagerSkillsTest : public testing::Test {
 protected:
  using Measure = std::function<double()>;

  static double Number(const BigNumber& amount) { return SimulatedPlayer::Number(amount); }

  template <class T>
  static T& TowerOf(int index) {
    // Matches the tower's own index, not its place in the list. A missing tower throws, so the
    // test fails with the index instead of going on with a bad reference.
    for (auto tower : Tower::GetAll<T>())
      if (tower->TowerIndex() == index) return *tower;
    throw std::runtime_error(fmt::format("there is no tower {}", index));
  }
  static Measure IncomeOf(int tower) {
    // Captures the index and looks the tower up at each call, so the same measure can be taken
    // before and after the skill.
    return [=] { return Number(TowerOf<Tower>(tower).Income()); };
  }
  static Measure PriceOf(int menu, int tower) {
    return [=] { return Number(TowerOf<MenuTower>(tower).CalculateMenuPrice(menu)); };
  }
  static double SalesOfDonuts() { return Number(Sales::OfMenuTower(*TowerOf<MenuTower>(DonutFryer).Model())); }

  template <class Box>
  static double CoinsIn() {
    // The box is built anew at each call, so no earlier reward is reused.
    return Number(Box(SceneControl::CurrentCafeIndex()).Rewards(1)[0].GetBigNumber());
  }

  static DutchTowerLogic& ColdBrew() { return GameLogic::GetDutchTowerLogic(SceneControl::CurrentCafeIndex()); }
  static double CoinsOfColdBrew() {
    // CoinReward is a stored field, so it is worked out again first; otherwise the second
    // measurement could still show the amount from before the skill.
    ColdBrew().RefreshElapseTimeAndReward();
    return Number(ColdBrew().CoinReward);
  }
  static double SecondsOfColdBrew() { return ColdBrew().ElapsedSecond(); }

  static double PriceFactorThatTheBandPromises() {
    auto text = GameLogic::Buff().GetBuffDescription(BuffType::Jazz);
    // Skips the 10 characters of "sells for "; stod then reads the number and ignores what
    // follows, so "sells for 2.5x" gives 2.5.
    return std::stod(text.substr(text.find("sells for ") + 10));
  }

  static double TimeOfMastery() {
    auto window = ContextOf<MasteryInfoWindowContext>();
    window->SetMasteryInfo(MasteryId::DutchCapacity);
    window->Refresh();
    int minutes = 0, seconds = 0;
    // Reads a number, skips everything up to the next digit and reads another: "12m 30s" becomes
    // 12.5 minutes. A number that is not found stays 0.
    std::sscanf(window->UpgradeDuration.Get().c_str(), "%d%*[^0-9]%d", &minutes, &seconds);
    return minutes + seconds / 60.;
  }

  static Measure PriceInShop(int product) {
    return [=] {
      auto cell = Make<TicketShopCellContext>(DataContainer::Instance()->ShopDict.at(product));
      cell->Refresh();
      auto price = cell->Price.Get();
      // Keeps only the digits at the end of the text, so "x 120" gives 120. For a text of digits
      // alone, npos + 1 wraps to 0 and the whole text is read.
      return std::stod(price.substr(price.find_last_not_of("0123456789") + 1));
    };
  }

  static double ActiveValueOf(int manager) {
    return Tables()->ManagerActiveSkillDict.at(Tables()->ManagerDict.at(manager).ActiveSkillIndex).Value0;
  }
  static double PassiveValueOf(int manager) {
    return Tables()->ManagerFixedPassiveSkillDict.at(Tables()->ManagerDict.at(manager).FixedPassiveSkillIndex).Value;
  }
  void Call(int manager) {
    // Other managers would add their own passive skills to the measurement, so the new one has to
    // be the only one.
    Saved::Managers()->ManagerModelDict.Clear();
    Saved::Managers()->AddManager(manager, 1);
  }
  void UseSkillOf(int manager) {
    // The manager must already be in the save and needs a desk in the current cafe before a mouse
    // can be found to use the skill.
    Saved::Managers()->PlaceManager(SceneControl::CurrentCafeIndex(), 0, manager);
    ManagerMouse::GetManagerMouse(manager)->SpellActiveSkill();
  }
  void SendAway(int manager) {
    // The desk is freed while the manager is still in the save. Initialize comes last so that the
    // skill values are set up from the emptied save.
    Saved::Managers()->UnplaceManager(manager);
    Saved::Managers()->ManagerModelDict.Clear();
    SkillManager::Instance()->Initialize();
  }

  LateGame Game;
};

TEST_F(ManagerSkillsTest, EachKindOfSkillHasItsEffect) {
  // Always stands for passive skills, which work once the manager is owned; WhenUsed for active
  // ones, which need a desk and a use.
  enum Way { Always, WhenUsed };
  struct Case {
    SkillType Kind;
    int Manager;
    Way Way;
    Measure Measure;
  };
  Game.Begin({.Fame = 10000, .Towers = 99});
  // The running buff and an hour of brewing give the jazz and cold brew measures something to
  // multiply.
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 3600);
  ColdBrew().AddTimerPassedSeconds(3600);
  for (auto& [kind, manager, way, measure] : std::vector<Case>{
           {SkillType::AddTowerSellPrice, Nibble, Always, IncomeOf(CreamCheese)},
           {SkillType::MultiplyTowerSellPrice, Button, WhenUsed, IncomeOf(Milk)},
           {SkillType::AddMenuSellPrice, Chatter, Always, PriceOf(Latte, CoffeeMachine)},
           {SkillType::MultiplyMenuSellPrice, Hush, WhenUsed, PriceOf(Espresso, CoffeeMachine)},
           {SkillType::AddMenuCategorySellPrice, Blink, Always, PriceOf(Cheesecake, CakeOven)},
           {SkillType::MultiplyMenuCategorySellPrice, Ribbon, WhenUsed, PriceOf(Cheesecake, CakeOven)},
           {SkillType::IncreaseMenuTowerSpeed, Patch, WhenUsed, SalesOfDonuts},
           {SkillType::AddWorkerEfficiency, Duchess, Always, IncomeOf(Milk)},
           {SkillType::ReduceManagerSkillCoolTime, Admiral, WhenUsed,
            [] { return ManagerMouse::GetManagerMouse(Admiral)->GetSkillCoolTime(); }},
           {SkillType::AddDutchTowerEfficiency, Comet, Always, CoinsOfColdBrew},
           {SkillType::AddTipBoxReward, Hazel, Always, CoinsIn<TipBoxLogic>},
           {SkillType::AddCheeseBoxReward, Parcel, Always, CoinsIn<CheeseBoxLogic>},
           {SkillType::AddSpeedBoostBoxReward, Hush, Always,
            [] { return GameLogic::Buff().JazzPriceFactor(SceneControl::CurrentCafeIndex()); }},
           {SkillType::AddSpeedBoostBoxReward, Hush, Always, PriceFactorThatTheBandPromises},
           {SkillType::ReduceMasteryUpgradeTime, Marzipan, Always, TimeOfMastery},
           {SkillType::ReduceCoinTicketPrice, Button, Always, PriceInShop(HourOfCoins)},
           {SkillType::ReduceMouseCoinTicketPrice, Velvet, Always, PriceInShop(HourOfCheese)},
           {SkillType::AddRestTowerIncome, Still, WhenUsed, IncomeOf(Armchair)},
       }) {
    SCOPED_TRACE(EnumName(kind));
    // For an active skill the manager is owned before the first measurement, so the passive skill
    // is in both numbers and cancels out of the ratio.
    if (way == WhenUsed) Call(manager);
    // This measure asks the manager's own mouse, which has to exist before the first measurement.
    if (kind == SkillType::ReduceManagerSkillCoolTime)
      Saved::Managers()->PlaceManager(SceneControl::CurrentCafeIndex(), 0, manager);
    double before = measure();
    if (way == WhenUsed)
      UseSkillOf(manager);
    else
      Call(manager);
    // A table value of 50 becomes 0.5, so the ratio should be 1.5, or 0.5 for a kind whose name
    // starts with "Reduce".
    double change = (way == WhenUsed ? ActiveValueOf(manager) : PassiveValueOf(manager)) / 100.;
    if (EnumName(kind).starts_with("Reduce")) change = -change;
    // A zero here would make the ratio below meaningless.
    EXPECT_GT(before, 0);
    EXPECT_NEAR(measure() / before, 1 + change, 0.02);
    SendAway(manager);
  }
}

TEST_F(ManagerSkillsTest, MoreCheeseIsMadeWhileTheSkillLasts) {
  Game.Begin({.Fame = 10000, .Towers = 99});
  double duration = Tables()->ManagerActiveSkillDict.at(Still).Duration, factor = 1 + ActiveValueOf(Still) / 100;
  Call(Still);
  auto& chair = TowerOf<RestTower>(Armchair);
  auto earnedIn = [&](double seconds) {
    // The seconds are counted up to now before both readings, so the difference holds just what
    // the run in between has earned.
    chair.CountSeconds();
    int before = chair.Model()->UncollectedSeconds;
    Game.RunSeconds(seconds, 0.25);
    chair.CountSeconds();
    return chair.Model()->UncollectedSeconds - before;
  };
  EXPECT_NEAR(earnedIn(60), 60, 2);
  UseSkillOf(Still);
  // Runs a minute beyond the skill, to show that it also ends: with a duration of 30 and a factor
  // of 2, 30 * 2 + 60 = 120 seconds are earned.
  EXPECT_NEAR(earnedIn(duration + 60), duration * factor + 60, 6);
}

TEST_F(ManagerSkillsTest, TheColdBrewIsRefilledAndKeepsLonger) {
  Game.Begin({.Fame = 10000, .Towers = 99});
  int minutes = ColdBrew().MaxMinute();
  Call(Frost);
  // This value is added as minutes, not as a percentage.
  EXPECT_EQ(ColdBrew().MaxMinute(), minutes + PassiveValueOf(Frost));
  Call(Domino);
  // The capacity is read again because Call has removed Frost. With 120 minutes and a value of 50,
  // the refill is 120 * 60 * 50 / 100 = 3600 seconds.
  double before = SecondsOfColdBrew(), refill = ColdBrew().MaxMinute() * 60 * ActiveValueOf(Domino) / 100.;
  UseSkillOf(Domino);
  EXPECT_NEAR(SecondsOfColdBrew() - before, refill, 2);
  Game.RunSeconds(3);
  EXPECT_NEAR(SecondsOfColdBrew() - before, refill, 6) << "refilled once, and not again when the skill ends";
}

TEST_F(ManagerSkillsTest, TheDurationOfAMasteryIsNeverNegative) {
  constexpr int fasterMasteries = 5;
  Game.Begin({.Fame = 10000});
  for (auto& [index, row] : DataContainer::Instance()->ManagerDict) {
    Saved::Managers()->AddManager(index, 1);
    // The skills are written straight into the models, so the passive values must be refreshed
    // afterwards.
    if (row.Rarity >= 3) Saved::Managers()->ManagerModelDict.Find(index)->SkillIndexes = {fasterMasteries};
  }
  SkillManager::Instance()->RefreshManagerPassiveSkill();
  // Proves that the reductions really exceed the whole duration; otherwise the check for 0 below
  // would not test the limit.
  EXPECT_LT(SkillManager::Instance()->GetOverallSkillValue(SkillType::ReduceMasteryUpgradeTime), 0);
  EXPECT_EQ(TimeOfMastery(), 0);
}

}  // namespace
