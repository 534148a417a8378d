/*
 * Runs guests and mice through a fresh cafe: coffee at the bar, ingredients for a menu tower, rest
 * places and a slide between floors. The fixture plays until the bar stands and Home is on top.
 * From there a test adds towers through the save, steps the program until a condition holds, and
 * reads the state of the objects. The fixture is itself a listener, so tests can subscribe to game
 * events.
 */
#include <gtest/gtest.h>

#include "game/cafe/characters/visitor_cat.h"
#include "game/cafe/characters/worker_mouse.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/progression/story_manager.h"
#include "game/save/models/tower_data_model.h"
#include "tests/simulated_player.h"

namespace {

// A cafe that has nothing yet but its bar.
class GuestsTest : public testing::Test, public Listener {
 protected:
  void SetUp() override {
    _game.Boot();
    // Plays one small step at a time, so that it stops as soon as both conditions hold and before
    // the player gets further.
    SimulatedPlayer player(_game);
    while (!Bar() || SimulatedPlayer::TopWindow() != "Home") player.Play(1.0 / 60);
  }
  DripTower* Bar() { return Scenes::FindFirst<DripTower>(); }

  // Takes the first unbuilt seat of the tower's type. The save gets the tower and its workers
  // first, because the refresh makes the object from what is saved. A wrong T throws
  // std::bad_cast, and a cafe without a free seat throws too, as there is no reference to return.
  template <class T>
  T& Build(int towerIndex, int workers = 0) {
    auto towers = SaveDataContainer::Instance()->TowerDataModel();
    auto build = DataContainer::Instance()->GetBuildOrder(0, towerIndex, 0);
    for (auto seat : Scenes::FindAll<TowerSpace>()) {
      if (seat->SeatType != DataContainer::Instance()->GetTowerData(towerIndex)->Type || seat->IsBuilt()) continue;
      towers->AddTower(seat->SeatIndex, *build);
      if (workers) towers->GetTowerModel(seat->SeatIndex)->SetWorkerCount(workers);
      seat->RefreshTowerObject();
      _game.RunSeconds(0.1);
      return dynamic_cast<T&>(*seat->Tower);
    }
    throw std::runtime_error("no seat is free");
  }

  // Checks before each step and takes at most 120 * 30 = 3600 steps by default. A failed ASSERT
  // leaves only this method, so the calling test goes on.
  void RunUntil(const std::function<bool()>& condition, int seconds = 120) {
    for (int frame = 0; frame < seconds * 30 && !condition(); frame++) Program::Step(1.0 / 30);
    ASSERT_TRUE(condition()) << "within " << seconds << " seconds";
  }

  TestGame _game;
};

TEST_F(GuestsTest, TheFirstGuestSitsDownSoonAfterTheBarStands) {
  auto manager = CafeSceneManager::Instance();
  RunUntil([&] { return manager->VisitorCat && manager->VisitorCat->IsSeated(); }, 5);
}

TEST_F(GuestsTest, ACoffeeOutlivesItsGuest) {
  auto manager = CafeSceneManager::Instance();
  int paid = 0;
  Listen(Item::OnItemAdded(ItemType::Coin), [&] { paid++; });
  struct Case {
    double LeavesAfter;  // seconds; the coffee is ready after 4.5, the next guest sits down after 2.3
    bool IsNextServed;
  };
  // A guest leaving at 0.5 has a successor seated at 2.8, in time for the coffee at 4.5; one
  // leaving at 3.5 has a successor only at 5.8.
  for (auto [leavesAfter, isNextServed] : {Case{0.5, true}, Case{3.5, false}}) {
    RunUntil([&] { return Bar()->IsCookable; });
    paid = 0;
    Bar()->OnClickObject();
    _game.RunSeconds(leavesAfter);
    manager->LeaveVisitorCat();  // as a story does
    _game.RunSeconds(4.7 - leavesAfter);
    auto next = manager->VisitorCat;
    ASSERT_TRUE(next);
    EXPECT_EQ(next->IsSeated(), isNextServed);
    if (!isNextServed) {
      RunUntil([&] { return Bar()->IsCookable; }, 3);
      Bar()->OnClickObject();
    }
    RunUntil([&] { return manager->VisitorCat.Get() != next.Get(); }, 10);
    EXPECT_EQ(paid, isNextServed ? 2 : 3) << "each coffee once, and one tip for quick service";
  }
}

TEST_F(GuestsTest, AMenuTowerMayBeBuiltAfterItsIngredients) {
  auto& water = Build<IngredientTower>(10000, 2);
  RunUntil([&] {
    return std::ranges::all_of(water.WorkingWorkers,
                               [](auto& worker) { return worker->State == MouseState::QueueRation; });
  });
  _game.RunSeconds(10);
  auto& machine = Build<MenuTower>(20000);
  RunUntil([&] { return !machine.PutIngredients.empty(); });
}

TEST_F(GuestsTest, ARestPlaceIsFreeAgainAfterMoreMiceThanItHolds) {
  auto& chair = Build<RestTower>(30000);
  int places = chair.Object().Find("Figures")->ChildCount();
  auto shown = [&] {
    auto& figures = chair.Object().Find("Figures")->Children();
    return std::ranges::count_if(figures, [](auto& figure) { return figure->IsActive(); });
  };
  for (int i = 0; i <= places; i++) chair.GuestReserve();
  // One mouse more than there are places: with 2 places the visits give true, true, false.
  for (int i = 0; i <= places; i++) EXPECT_EQ(chair.GuestVisit(), i < places);
  EXPECT_FALSE(RestTower::GetEmptyRestTower());
  chair.GuestExit(false);
  EXPECT_EQ(shown(), places) << "who found no place hides nobody";
  for (int i = 0; i < places; i++) {
    EXPECT_FALSE(chair.CheckFocusInterrupted());
    chair.GuestExit(true);
  }
  EXPECT_EQ(shown(), 0);
  EXPECT_EQ(RestTower::GetEmptyRestTower(), &chair);
  EXPECT_TRUE(chair.CheckFocusInterrupted()) << "now its income can be taken";
}

// Makes WalkTo callable from the test. Its StepState does nothing, so that no state of its own
// sends the mouse elsewhere.
class Climber : public Mouse {
 public:
  using Mouse::WalkTo;

 protected:
  Task<> StepState() override { co_return; }
};

TEST_F(GuestsTest, AMouseSlidesFromOneFloorToAnother) {
  auto place = [](const char* name, vec3 at, SceneObject* parent = nullptr) -> SceneObject& {
    auto& object = SceneObject::Create(name, parent);
    object.SetPosition(at);
    return object;
  };
  // Centred at height 12 and 1 thick, it has its top at 12.5, where the slide starts and the mouse
  // is put down.
  auto& loft = place("Loft", {0, 12, -25}).Add<Solid>();
  loft.Size = {10, 1, 10};
  loft.Object().Add<Ground>();
  auto& slide = place("Slide", vec3(0)).Add<GroundLink>();
  slide.Area = Names("Sliding");
  slide.Start = place("Top", {4, 12.5f, -25});
  slide.End = place("Foot", {20, 0, -25});
  place("Bend", {12, 8, -25}, &place("Way", vec3(0), &slide.Object()));
  // Comes after all pieces are placed, since the ground is built from them.
  Ground::Build();

  auto& mouse = Assets::Get<Template>("Worker").Spawn().Add<Climber>();
  mouse.Initialize(false);
  auto& walker = *mouse.Object().Get<Walker>();
  walker.Warp({-3, 12.5f, -25});
  mouse.WalkTo({30, 0, -25});
  auto animator = mouse.Object().GetBelow<Animator>();
  RunUntil([&] { return animator->State() == "Sliding_Idle"; }, 10);
  EXPECT_FALSE(walker.IsEnabled());
  RunUntil([&] { return glm::distance(mouse.Object().Position(), vec3(30, 0, -25)) < 1; }, 20);
  EXPECT_EQ(animator->State(), "Run");
}

}  // namespace
