/*
 * Exercises towers from their models and timelines to their place in a running cafe: building,
 * moving, orders, level purchases, guests, uncollected income and the cold brew. TowerRules cases
 * need no running cafe, TowersTest cases build towers in one, and the cases based on LateGame
 * start from an advanced game. Most let time pass or call a tower directly, then compare its state
 * with the save data or the screen. Guests of a rest tower visit and later exit, and its income is
 * offered once they have left.
 */
#include "game/app/assets/reference_containers.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/misc_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/floor/level_offer.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "tests/floor/cafe_test.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"

namespace {
constexpr int Armchair = 30000;

struct TowerRules : RuleTest {};
class TowersTest : public CafeTest {};

// A tower without its own timeline plays that of the first tower of its kind, which may move hidden parts.
TEST_F(TowerRules, TowerTimelinesMoveVisibleParts) {
  auto& towers = CafeReferenceContainer::Instance();
  // Names are gathered by kind and then tried on each tower of that kind, so a tower that borrows
  // a timeline is tested with it as well.
  std::map<TowerType, std::set<std::string>> timelines;
  for (auto& [index, own] : towers.TowerPlayableAssetDict)
    for (auto& [name, timeline] : own) timelines[KindOfTower(index)].insert(name);

  auto& camera = SceneObject::Create("Camera").Add<Camera>();
  camera.FieldOfView = 12;
  camera.Object().LocalPosition = {0, 30, -80};
  camera.Object().LocalRotation = FromDegrees({18, 0, 0});
  auto picture = [&] { return camera.Shoot(200, 200).Pixels(); };
  for (auto& [index, model] : towers.PrefabTowerDict) {
    auto& tower = model.Spawn();
    for (auto mouse : tower.GetAll<Animator>()) mouse->Object().SetActive(false);  // mice move on their own
    Step();
    auto still = picture();
    Step();
    // Two pictures without a timeline must be equal, or a later difference could not be credited
    // to the timeline.
    EXPECT_TRUE(picture() == still) << model.Name() << " without a timeline";
    for (auto& name : timelines[KindOfTower(index)]) {
      tower.Get<TimelinePlayer>()->Play(ObjectFactory::GetPlayableAsset(index, name), TimelineEnd::Loop);
      bool isMoving = false;
      // A timeline may begin with a still moment, so up to ten steps are allowed; the first
      // difference is enough.
      for (int i = 0; i < 10 && !isMoving; i++) {
        Step();
        isMoving = picture() != still;
      }
      EXPECT_TRUE(isMoving) << name << " of " << model.Name();
    }
    // The next tower is spawned before the same camera, so this one has to be out of the picture.
    tower.Destroy();
  }
}

TEST_F(TowersTest, TheCounterShowsTheIncomePerSecond) {
  // Without a coin cell the result is empty, which no comparison below accepts.
  auto shown = [] {
    for (auto cell : ContextOf<HomeWindowContext>()->ResourceItemCells)
      if (cell->TrackingItemType == ItemType::Coin) return cell->AdditionalText.Get();
    return std::string();
  };
  _game.RunSeconds(1);
  EXPECT_EQ(shown(), "+0/s") << "nobody brews";
  Build<IngredientTower>(TowerId::Water);
  Build<MenuTower>(TowerId::ShotMachine).LevelUp(40);
  // The helps add up: first none, then a buff, then a barista on top of it. The buff's 10,000
  // seconds outlast the two rounds of 620 seconds that need it.
  for (auto& help : std::vector<Action>{[] {}, [] { GameLogic::Buff().ActivateBuff(BuffType::Jazz, 10000); },
                                        [] { Item::AddItem({ItemType::BaristaD, 1, 1}); }}) {
    help();
    _game.RunSeconds(20);
    auto text = shown();
    // The rate is taken before the ten minutes and compared with the mean that was really earned
    // in them, since single sales come in bursts.
    double told = SimulatedPlayer::Number(Sales::PerSecond(ItemType::Coin));
    auto before = SimulatedPlayer::Number(Saved::CurrentCafe()->Coin);
    constexpr int seconds = 600;
    _game.RunSeconds(seconds, 0.1);
    double earned = (SimulatedPlayer::Number(Saved::CurrentCafe()->Coin) - before) / seconds;
    EXPECT_NEAR(told / earned, 1, 0.04) << told << " of " << earned;
    // The text was read before the long run, so this also requires that the rate is still the same
    // after it.
    EXPECT_EQ(text, fmt::format("+{}/s", Sales::PerSecond(ItemType::Coin)));
  }
}

TEST_F(TowersTest, AMenuTowerMayBeBuiltAfterItsIngredients) {
  auto& water = Build<IngredientTower>(TowerId::Water, 2);
  RunUntil([&] {
    return std::ranges::all_of(water.WorkingWorkers,
                               [](auto& worker) { return worker->State == MouseState::QueueRation; });
  });
  // The extra wait leaves the workers queueing for a while with no machine to supply, so building
  // one has to set them going again.
  _game.RunSeconds(10);
  auto& machine = Build<MenuTower>(TowerId::ShotMachine);
  RunUntil([&] { return !machine.PutIngredients.empty(); });
}

// Taps are handled in the middle of a frame, so workers meet the new tower before it has started.
TEST_F(TowersTest, ATowerCanBeMovedWhateverItsWorkersAreAt) {
  Listen(Log::OnWritten, [](LogLevel level, const std::string& text) { EXPECT_NE(level, LogLevel::Error) << text; });
  Build<IngredientTower>(TowerId::Water, 3);
  Build<RestTower>(Armchair);
  auto& machine = Build<MenuTower>(TowerId::ShotMachine);
  // The tower is looked up anew at each use, because a move puts a new tower in the place of the
  // old one and a kept reference would miss it.
  auto water = [] { return Tower::GetAll<IngredientTower>().at(0); };
  auto isAnybody = [&](MouseState state) {
    return std::ranges::count(water()->WorkingWorkers, state, [](auto& worker) { return worker->State; }) > 0;
  };
  // Moves the tower from within the frame, and again in each frame until it is destroyed, so
  // workers are interrupted at many points of what they are doing.
  struct Mover : Component {
    void Frame() override {
      auto tower = Tower::GetAll<IngredientTower>().at(0);
      auto seats = Scenes::FindAll<TowerSpace>();
      // At least one ingredient seat has to be free, as the search result is used directly; the
      // built seats are skipped.
      auto isFree = [](auto seat) { return seat->SeatType == TowerType::Ingredient && !seat->IsBuilt(); };
      tower->MoveTower((*std::ranges::find_if(seats, isFree))->SeatIndex);
    }
  };
  for (auto state : {MouseState::Rationing, MouseState::PuttingIngredient, MouseState::Resting}) {
    SCOPED_TRACE(EnumName(state));
    RunUntil([&] { return isAnybody(state); });
    auto& mover = SceneObject::Create("Mover").Add<Mover>();
    RunUntil([&] { return !isAnybody(state); });
    mover.Destroy();
    // Waiting for an empty machine first makes sure that the next wait sees a new delivery and not
    // what was left from before the move.
    RunUntil([&] { return machine.PutIngredients.empty(); });
    RunUntil([&] { return !machine.PutIngredients.empty(); });
    EXPECT_EQ(water()->WorkingWorkers.size(), 3);
  }
}

TEST_F(TowersTest, AWorkerWithAPortionHasLeftTheQueue) {
  auto& water = Build<IngredientTower>(TowerId::Water, 2);
  Build<MenuTower>(TowerId::ShotMachine);
  auto first = water.WorkingWorkers[0], second = water.WorkingWorkers[1];
  RunUntil([&] { return first->State == MouseState::Rationing || second->State == MouseState::Rationing; });
  // Either worker may be served first, so the waiting one is whichever is not Rationing. It must
  // stand at the serving position already, which shows that the other no longer takes up a place.
  auto waiting = first->State == MouseState::Rationing ? second : first;
  EXPECT_EQ(water.GetQueuePosition(*waiting), water.ServingPosition());
  EXPECT_EQ(water.Volume, 1);
}

TEST_F(TowersTest, ThePlayersOrdersAreCookedNext) {
  Build<IngredientTower>(TowerId::Water);
  auto& machine = Build<MenuTower>(TowerId::ShotMachine);
  auto& sign = *machine.Object().Find("Sign/Menu")->Get<Label>();
  // Runs once more than the limit allows, so the last order must be refused. Even turns order an
  // Americano and odd ones an Espresso, which is the pattern the sign is compared with below.
  for (int i = 0; i <= MenuTower::OrderLimit(); i++)
    machine.EnqueueOrder(i % 2 ? RecipeId::Espresso : RecipeId::Americano);
  EXPECT_EQ(std::ssize(machine.MakeOrderQueue), MenuTower::OrderLimit());
  for (int i = 0; i < MenuTower::OrderLimit(); i++) {
    auto left = machine.MakeOrderQueue.size();
    // A shrinking queue marks the moment an order is taken up, and the sign must name that order
    // by then.
    RunUntil([&] { return machine.MakeOrderQueue.size() < left; });
    EXPECT_EQ(sign.Text, i % 2 ? "ESPRESSO" : "AMERICANO");
  }
}

TEST_F(TowersTest, AfterARenovationTheRichBuyManyLevelsAtOnce) {
  auto& machine = Build<MenuTower>(TowerId::ShotMachine);
  auto cafe = Saved::CurrentCafe();
  auto priceOf = [&](int levels) { return LevelOffer::PriceOf(*machine.Model(), levels, 0); };
  // Sets the purse to exactly the given coins, so that the number of levels bought depends on
  // nothing earned earlier.
  auto levelsFor = [&](const BigNumber& coins) {
    cafe->SubtractCoin(cafe->Coin);
    cafe->AddCoin(coins);
    int before = machine.Model()->Level;
    machine.BuyLevel();
    // Both sides must agree: either coins were spent and levels gained, or neither. Levels for
    // nothing and payment for nothing fail alike.
    EXPECT_EQ(cafe->Coin<coins, machine.Model()->Level> before);
    return machine.Model()->Level - before;
  };
  // Ten levels may cost little more than one, so the amount is also at least one exponent higher:
  // a single price with exponent 2 needs 1 with exponent 3.
  auto enoughForTen = [&] { return std::max(priceOf(10), BigNumber(1, priceOf(1).Exponent + 1)); };
  // Before a renovation, coins enough for ten levels buy a single one; after it the same rule for
  // the purse yields ten.
  EXPECT_EQ(levelsFor(enoughForTen()), 1);
  cafe->AddPrestigeCount();
  EXPECT_EQ(levelsFor(priceOf(1) * 0.9), 0);
  EXPECT_EQ(levelsFor(priceOf(1)), 1);
  EXPECT_EQ(levelsFor(enoughForTen()), 10);
  EXPECT_EQ(levelsFor(priceOf(100)), 100);
  Saved::Resources()->AddCoinDiscountTicket(1);
  EXPECT_EQ(levelsFor(priceOf(1) * 0.9), 1) << "a ticket makes it cheaper";
}

TEST(BuyingLevelsTest, BothButtonsShowTheWholePrice) {
  LateGame game;
  game.Begin({.Fame = 1300, .Towers = 3});
  auto cafe = Saved::CurrentCafe();
  cafe->AddPrestigeCount();
  // Makes a hundred levels affordable, gives the button time to refresh, and compares its label
  // and total price with the tower's own figures. Pressing it must then add exactly the number of
  // levels shown.
  auto press = [&](Tower& tower, const std::string& button, const std::string& label) {
    constexpr int levels = 100;
    cafe->AddCoin(tower.Cost() * 1e12);
    game.RunSeconds(1.2);
    game.Shot("levels_" + button.substr(0, 4));
    game.Expect(button, label + " +100");
    game.Expect(button, " " + tower.CalculateTotalCostForNextLevels(levels).ToString());
    int before = tower.Model()->Level;
    game.Press(button);
    EXPECT_EQ(tower.Model()->Level - before, levels) << button;
  };
  auto& cheapest = *Tower::GetMinimumCostTower();
  press(cheapest, "Home/UpgradeButton", fmt::format("LV.{}", cheapest.Model()->Level));
  auto& machine = *Tower::GetAnyTower(TowerId::ShotMachine);
  machine.Focus(true);
  game.RunSeconds(1);
  press(machine, "FocusMode/LevelUp", "Upgrade");

  cafe->SubtractCoin(cafe->Coin);
  // The button is refreshed while the purse holds one and a half times the cost. The fortune that
  // follows comes without time passing, so the press meets an outdated offer and must neither buy
  // levels nor take coins.
  cafe->AddCoin(machine.Cost() * 1.5);
  game.RunSeconds(1.2);
  cafe->AddCoin(machine.Cost() * 1e12);
  int level = machine.Model()->Level;
  auto coins = cafe->Coin;
  game.Press("FocusMode/LevelUp");  // the button has not shown the new price yet
  EXPECT_EQ(machine.Model()->Level, level);
  EXPECT_GE(cafe->Coin, coins);
}

TEST_F(TowersTest, ARestPlaceIsFreeAgainAfterMoreMiceThanItHolds) {
  auto& chair = Build<RestTower>(Armchair);
  int places = chair.Object().Find("Figures")->ChildCount();
  auto shown = [&] {
    auto& figures = chair.Object().Find("Figures")->Children();
    return std::ranges::count_if(figures, [](auto& figure) { return figure->IsActive(); });
  };
  std::vector<SceneObject*> mice;
  // One mouse more than there are places reserves and visits. The visits succeed for indices below
  // places, and the last one is turned away.
  for (int i = 0; i <= places; i++) {
    mice.push_back(&SceneObject::Create("Mouse"));
    chair.GuestReserve();
  }
  for (int i = 0; i <= places; i++) EXPECT_EQ(chair.GuestVisit(*mice[i]), i < places);
  EXPECT_FALSE(RestTower::GetEmptyRestTower());
  chair.GuestExit(*mice[places]);
  EXPECT_EQ(shown(), places) << "a mouse without a place hides no other mouse";
  for (int i = 0; i < places; i++) {
    // While guests remain there is nothing to collect, so this must stay false before each exit
    // and turn true after the last.
    EXPECT_FALSE(chair.CheckFocusInterrupted());
    chair.GuestExit(*mice[i]);
  }
  EXPECT_EQ(shown(), 0);
  EXPECT_EQ(RestTower::GetEmptyRestTower(), &chair);
  EXPECT_TRUE(chair.CheckFocusInterrupted()) << "now its income can be taken";
}

TEST_F(TowersTest, AGuestLeapsOntoASeatAndKeepsIt) {
  auto& chair = Build<RestTower>(Armchair);
  auto& seats = chair.Object().Find("Figures")->Children();
  // The seat's position is kept before anyone visits, because a visit moves the figure to the
  // mouse and lets it leap back from there.
  auto own = seats[0]->Position();
  std::array mice{&SceneObject::Create("First"), &SceneObject::Create("Second")};
  for (auto mouse : mice) {
    mouse->SetPosition(chair.NavTargetPosition());
    chair.GuestVisit(*mouse);
  }
  auto wayToSeat = [&] { return glm::distance(seats[0]->Position(), own); };
  double way = wayToSeat();
  EXPECT_GT(way, 2) << "it starts where the mouse stands";
  _game.RunSeconds(0.1);
  // The leap is followed by its remaining distance: over 2 at first, less after 0.1 seconds, and
  // practically none after 0.4.
  EXPECT_LT(wayToSeat(), way);
  _game.RunSeconds(0.3);
  EXPECT_LT(wayToSeat(), 0.01);
  // The first guest leaves so that the second could be shifted into the free seat; its figure has
  // to stay the active one.
  chair.GuestExit(*mice[0]);
  EXPECT_FALSE(seats[0]->IsActive());
  EXPECT_TRUE(seats[1]->IsActive()) << "it does not move up";
  EXPECT_EQ(chair.GuestCount(), 1);
}

TEST_F(TowersTest, AGuestThatThePlayerLooksAtStaysBright) {
  auto& chair = Build<RestTower>(Armchair);
  auto& mouse = SceneObject::Create("Mouse");
  auto camera = CameraManager::Instance();
  auto expectBright = [&](bool isBright, const char* when) {
    _game.RunSeconds(0.5);  // until the veil has gone
    // The guest's figure and the chair are both checked, since light on either of them is meant to
    // take in the whole tower.
    for (auto part : {"Figures/Figure0", "Chair"})
      EXPECT_EQ(chair.Object().Find(part)->EffectiveLayer() == Names("Spotlight"), isBright) << part << " " << when;
  };
  chair.GuestVisit(mouse);
  camera->Spotlight(&mouse);
  expectBright(true, "with the guest");
  camera->Spotlight(&chair.Object());
  expectBright(true, "by itself");
  camera->Spotlight(nullptr);
  expectBright(false, "after that");
  camera->Spotlight(&mouse);
  // The guest leaves while the spotlight has barely begun, so the tower must also lose a light
  // that was still being put on.
  _game.RunSeconds(0.1);
  chair.GuestExit(mouse);
  expectBright(false, "when the guest has gone");
}

TEST_F(TowersTest, CheeseWaitsAtARestTowerWhereverThePlayerGoes) {
  Build<RestTower>(Armchair);
  auto chair = [] { return Tower::GetAll<RestTower>().at(0); };
  // Returns the gain in seconds of income. CheckFocusInterrupted both reports the offer and pays
  // it out, so the balance is read before and after it: a gain of 120 at an income of 2 means 60
  // seconds.
  auto collect = [&] {
    auto cafe = Saved::CurrentCafe();
    auto before = SimulatedPlayer::Number(cafe->MouseCoin);
    EXPECT_TRUE(chair()->CheckFocusInterrupted()) << "it is offered";
    return (SimulatedPlayer::Number(cafe->MouseCoin) - before) / SimulatedPlayer::Number(chair()->Income());
  };
  auto rest = [&] {
    auto& mouse = SceneObject::Create("Mouse");
    chair()->GuestReserve();
    chair()->GuestVisit(mouse);
    chair()->GuestExit(mouse);
  };
  auto minimise = [&] {
    Program::OnPaused.Raise(true);
    _game.RunSeconds(100, 0.25);
    Program::OnPaused.Raise(false);
  };
  // Reports a return without a pause before it, which must not add or lose any income.
  auto maximise = [] { Program::OnPaused.Raise(false); };
  auto comeBackToTheCafe = [&] {
    SceneControl::ReloadCurrentCafeScene();
    _game.RunSeconds(5);
  };
  // This first round clears what has gathered since the tower was built, so that the following
  // rounds count from nothing.
  rest();
  collect();
  for (auto& go : std::vector<Action>{minimise, maximise, comeBackToTheCafe}) {
    _game.RunSeconds(60, 0.25);
    rest();
    go();
    // A round lasts 60 seconds, or 65 with the reload, and 62.5 is the middle. The hundred seconds
    // spent minimised must not count, as 160 would be far outside the tolerance.
    EXPECT_NEAR(collect(), 62.5, 4) << "seconds of income";
  }
}

TEST(LeavingTest, WhatARestPlaceHasEarnedIsSavedToTheLastSecond) {
  LateGame game;
  game.Begin();
  auto chair = [] { return Tower::GetAll<RestTower>().at(0); };
  chair()->GuestReserve();
  chair()->GuestVisit(SceneObject::Create("Mouse"));  // and stays, so that nothing is offered yet
  game.RunSeconds(100, 0.1);
  // The pause is the last chance to save before the restart, and the seconds of the guest who is
  // still seated have to be in the model by then.
  Program::OnPaused.Raise(true);
  game.Restart();
  EXPECT_GE(chair()->Model()->UncollectedSeconds, 100);
}

TEST(LeavingTest, ARenovatedCafeBeginsWithoutCheese) {
  LateGame game;
  game.Begin();
  auto chair = [] { return Tower::GetAll<RestTower>().at(0); };
  chair()->GuestReserve();
  chair()->GuestVisit(SceneObject::Create("Mouse"));  // and stays, so that its seconds are not counted yet
  game.RunSeconds(100, 0.1);
  WorldMapPrestigeContext::Renovate(1);
  game.RunSeconds(10);
  // About ten seconds have passed since the renovation, so a value below 15 shows that the hundred
  // from before it are gone.
  EXPECT_LT(chair()->Model()->UncollectedSeconds, 15);
}

TEST_F(TowersTest, TheColdBrewTowerAnnouncesOnceThatItIsFull) {
  auto& tower = Build<DutchTower>(TowerId::Dutch);
  int calls = 0;
  Listen(tower.OnRewardMax, [&] { calls++; });
  for (int filling = 1; filling <= 2; filling++) {
    // Puts the timer one second past the full time. The five seconds that follow give a repeated
    // announcement the chance to show up in the count.
    tower.Logic().AddTimerPassedSeconds(tower.Logic().MaxMinute() * 60 + 1);
    _game.RunSeconds(5);
    EXPECT_EQ(calls, filling);
    // The reward is brought up to date and taken, which empties the tower; otherwise the second
    // filling would have nothing new to announce.
    tower.Logic().RefreshElapseTimeAndReward();
    tower.Logic().GetReward();
    _game.RunSeconds(5);
  }
}

TEST_F(TowersTest, TheColdBrewStandsAboveItsWindow) {
  constexpr int hour = 3600;
  auto& tower = Build<DutchTower>(TowerId::Dutch);
  tower.Logic().AddTimerPassedSeconds(hour);  // the window is taller with a reward
  tower.OnClickObject();
  _game.RunSeconds(5);
  _game.Shot("cold_brew");
  ASSERT_TRUE(_game.IsShown("OfflineReward/Rewards"));
  auto& title = OnScreen("OfflineReward/TitleBar");
  auto area = title.Get<Panel>()->Area();
  // The upper edge of the title bar is converted to world coordinates and compared with the
  // tower's point on the screen, where a greater y is higher.
  EXPECT_GT(CameraManager::Instance()->ScreenPointOf(tower.Object().Position()).y,
            title.ToWorld({0, area.Y + area.Height, 0}).y);
}

TEST_F(TowersTest, AStoryThatTheColdBrewBeginsLiesOverItsReward) {
  auto data = DataContainer::Instance();
  // The story's condition is rewritten to the focusing of this tower, so one click causes both the
  // story and the reward window. The story has to be on top with the reward still open beneath it.
  auto& condition = data->StoryUnlockConditionDict[StoryType::MainStory][StoryId::Mail];
  condition.ConditionType = StoryConditionType::FocusTower;
  condition.ConditionParam_0 = TowerId::Dutch;
  Saved::Stories()->AddUnlockedMainStoryIndex(StoryId::Mail);
  Build<DutchTower>(TowerId::Dutch).OnClickObject();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Story");
  EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::OfflineReward));
}

TEST_F(TowerRules, NamesCarryTheIconOfEveryCategory) {
  for (auto category : EnumValues<DataTable::RecipeCategory>()) {
    auto icon = "RecipeCategoryIcon_" + EnumName(category);
    // The category is passed as a number, and the name must contain its icon. The picture is
    // looked up too, since a name could mention an icon that has no asset.
    EXPECT_NE(Tower::GetTowerName(TowerId::Milk, static_cast<int>(category)).find(icon), std::string::npos);
    EXPECT_TRUE(Assets::Get<Picture>(icon)) << icon;
  }
  // A recipe number that is no category must throw instead of yielding a name without an icon.
  EXPECT_THROW(Tower::GetTowerName(TowerId::Milk, RecipeId::Latte), std::out_of_range);
}

}  // namespace
