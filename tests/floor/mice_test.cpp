/*
 * Drives worker mice through simulated play and checks their dozing, crowding, carrying, resting
 * and answers to taps. A test sets up towers, advances time until a worker reaches a wanted state,
 * then looks at its position, props, bubble or focus. MiceTest cases build towers one by one,
 * while SecondCafeTest cases let LateGame set up a cafe first. Where lazy events matter, the
 * shared configuration is changed beforehand, so that chance does not decide the outcome.
 */
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/cats/visitor_cat.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/orbit_camera.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "tests/floor/bubble_over.h"
#include "tests/floor/cafe_test.h"
#include "tests/late_game.h"

namespace {
int PropsOf(Mouse& mouse) {
  int count = 0;
  for (auto& place : mouse.Object().Find("Props")->Children()) count += place->ChildCount();
  return count;
}

// Gives a reference into the shared data container, so what a test assigns here reaches the
// settings the game reads, not a copy.
auto& Config() { return DataContainer::Instance()->WorkerInteractionConfig; }

class MiceTest : public CafeTest {};

TEST(SecondCafeTest, ALazyWorkerSlipsThroughTheHoleAndComesBackWhenItIsWoken) {
  LateGame game;
  game.Begin({.Towers = 3, .MicePerTower = 1});
  // With the waypoints at or above floor height reserved, those below it are the ones left for a
  // lazy worker, which must therefore go down through the hole.
  for (auto place : Scenes::FindAll<Waypoint>())
    if (place->Object().Position().y >= 0) place->State = WaypointState::Reserved;
  Config().WorkerCountForLazyEvent = 1;
  Config().LazyEventProbability = 100;
  auto& machine = *Tower::GetAll<MenuTower>().at(0);
  auto& worker = *Scenes::FindAll<WorkerMouse>().at(0);

  game.RunUntil([&] { return worker.IsLinkMoving; }, 60);
  worker.SetState(MouseState::Move);  // as a story may
  game.RunUntil([&] { return worker.State == MouseState::Lazy; }, 10);
  EXPECT_LT(worker.Object().Position().y, -1) << "in the garden";
  game.RunSeconds(2);
  EXPECT_EQ(PropsOf(worker), 1);

  // The probability drops to zero before the worker is woken, or it could doze off again on its
  // way and the wait for an ingredient in the machine might run out.
  Config().LazyEventProbability = 0;
  worker.OnClickObject();
  EXPECT_FALSE(worker.IsFocused) << "the player has more to do";
  worker.Focus(true);
  game.RunUntil([&] { return worker.IsLinkMoving; }, 10);
  EXPECT_EQ(PropsOf(worker), 0);
  EXPECT_NEAR(CameraManager::Instance()->Orbit().Pitch(), 25, 0.1) << "the camera looks into the hole";
  game.RunUntil([&] { return !machine.PutIngredients.empty(); }, 60);
  EXPECT_EQ(worker.Object().Child(0)->LocalScale, vec3(1));
}

TEST(SecondCafeTest, AFullCrewKeepsApartWalksAroundTowersAndNeverGetsStuck) {
  constexpr float head = 2.25f, tower = 2;  // metres: the width of a head, and less than the smallest tower's radius
  LateGame game;
  game.Begin({.Towers = 14, .MicePerTower = 5});
  Config().LazyEventProbability = 0;
  auto mice = Scenes::FindAll<WorkerMouse>();
  std::map<WorkerMouse*, int> deliveries;
  Listener hears;
  // The mouse is captured by value because the loop variable is gone when the event is raised; the
  // map is captured by reference so that the counts outlive the call.
  for (auto mouse : mice)
    hears.Listen(mouse->OnStateChanged, [&, mouse](MouseState, MouseState state) {
      if (state == MouseState::PuttingIngredient) deliveries[mouse]++;
    });
  // Comparing addresses first leaves out the component itself, which is at distance 0 from itself
  // and would otherwise count as a collision.
  auto isWithin = [](float metres, Component& one, Component& other) {
    return &one != &other && glm::distance(one.Object().Position(), other.Object().Position()) < metres;
  };

  game.RunSeconds(20, 0.05);  // until all have come in by one door
  int seen = 0, inAnother = 0, inATower = 0;
  for (int second = 0; second < 100; second++) {
    game.RunSeconds(1, 0.05);
    auto walking = mice;
    // A worker with its Walker disabled is not steering, so its place says nothing about avoidance
    // and it is dropped from this second's sample.
    std::erase_if(walking, [](auto mouse) { return !mouse->Object().template Get<Walker>()->IsEnabled(); });
    for (auto mouse : walking) {
      seen++;
      // Adds at most 1 for each walking mouse and second, however many others are near, so the sum
      // can be set against seen. With 700 samples, seen / 7 allows fewer than 100 close
      // encounters.
      inAnother += std::ranges::any_of(walking, [&](auto other) { return isWithin(head, *mouse, *other); });
      inATower +=
          std::ranges::any_of(Tower::GetAll<Tower>(), [&](auto other) { return isWithin(tower, *mouse, *other); });
    }
  }
  EXPECT_LT(inAnother, seen / 7) << "without avoidance it is a quarter";
  EXPECT_EQ(inATower, 0);
  // The index operator creates a zero entry for a mouse without deliveries, so an idle mouse fails
  // here instead of going unnoticed.
  for (auto mouse : mice) EXPECT_GE(deliveries[mouse], 2);
}

TEST_F(MiceTest, LinksForBaggageAreUsedOnlyWhileCarrying) {
  auto& machine = Build<MenuTower>(TowerId::ShotMachine);
  auto& island = SceneObject::Create("Island");
  // The island is 1 high and centred at 12, so its top lies at 12.5, the height at which the lift
  // ends and the machine is placed.
  island.SetPosition({0, 12, -25});
  island.Add<Solid>().Size = {16, 1, 10};
  island.Add<Ground>();
  auto& lift = SceneObject::Create("Lift").Add<GroundLink>();
  lift.Area = "WithBaggage";
  lift.Start = SceneObject::Create("Foot");
  lift.Start->SetPosition({0, 0, -15});
  lift.End = SceneObject::Create("Top");
  lift.End->SetPosition({0, 12.5f, -22});
  // The ground is built after the island and the lift exist, so that both are part of it when the
  // worker looks for its way.
  Ground::Build();
  machine.Object().SetPosition({0, 12.5f, -25});

  auto& worker = *Build<IngredientTower>(TowerId::Water).WorkingWorkers[0].Get();
  auto& agent = *worker.Object().Get<Walker>();
  EXPECT_FALSE(agent.Areas.Allows(lift.Area));
  RunUntil([&] { return worker.State == MouseState::PuttingIngredient; }, 60);
  EXPECT_GT(worker.Object().Position().y, 12);
  // RunUntil stops as soon as the state appears, so a moment more has to pass before the
  // permission to use the lift is withdrawn.
  _game.RunSeconds(0.1);
  EXPECT_FALSE(agent.Areas.Allows(lift.Area));
}

TEST_F(MiceTest, AWorkersPhotoBubbleReturnsAfterItsRest) {
  Build<MenuTower>(TowerId::ShotMachine);
  Build<RestTower>(FirstTowerOfKind(TowerType::Rest));
  auto& worker = *Build<IngredientTower>(TowerId::Water).WorkingWorkers[0].Get();
  // The bubble is requested once, before the rest; it must hide while the mouse rests and come
  // back without a second request.
  worker.AddInteractableBubble();
  RunUntil([&] { return worker.State == MouseState::Resting; });
  _game.RunSeconds(1);
  EXPECT_FALSE(BubbleOver(worker));
  RunUntil([&] { return worker.State != MouseState::Resting; });
  EXPECT_TRUE(BubbleOver(worker));
}

TEST_F(MiceTest, AWorkerCanBePhotographedWhileItGetsItsPortion) {
  Saved::Cafes()->PurchaseCafe(1);
  Build<MenuTower>(TowerId::ShotMachine);
  auto& worker = *Build<IngredientTower>(TowerId::Water).WorkingWorkers[0].Get();
  worker.AddInteractableBubble();
  RunUntil([&] { return worker.State == MouseState::Rationing; });
  worker.OnClickBubble();
  EXPECT_TRUE(worker.IsFocused);
}

TEST_F(MiceTest, TooManyTapsUpsetAMouseUntilItGoesOn) {
  Saved::Cafes()->PurchaseCafe(1);
  DataContainer::Instance()->ContentUnlockDict.at(ContentType::Staffing).UnlockFame = 0;
  auto& worker = *Build<IngredientTower>(TowerId::Water).WorkingWorkers[0].Get();
  RunUntil([&] { return worker.State == MouseState::QueueRation; });
  int taps = 0;
  // The first tap is made before the state is tested, so taps includes the one that ends Clicking:
  // if the third tap upsets the mouse, taps is 3. The bound of 10 ends the loop should no tap do
  // so.
  do {
    _game.RunSeconds(0.7);
    worker.OnClickObject();
    taps++;
  } while (worker.State == MouseState::Clicking && taps < 10);
  EXPECT_GT(taps, 1);
  EXPECT_LE(taps, Config().TouchInteractionStackCountMax);
  EXPECT_EQ(PropsOf(worker), 1);
  RunUntil([&] { return worker.State == MouseState::QueueRation; }, 4);
  _game.RunSeconds(0.1);
  EXPECT_EQ(PropsOf(worker), 0);
  worker.OnClickObject();
  EXPECT_EQ(worker.State, MouseState::Clicking) << "the mouse is no longer upset";
}

TEST(SecondCafeTest, NoGuestComesDuringTheFirstStoryOfALaterCafe) {
  LateGame game;
  game.Begin({.Towers = 1});
  Saved::Stories()->WatchedMainStoryIndexDict[1].clear();
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, StoryId::SecondCafe, true);
  // These quiet seconds count as evidence because a visitor has to appear within 1 second once the
  // story is killed.
  game.RunSeconds(6);
  EXPECT_FALSE(CafeSceneManager::Instance()->VisitorCat);
  StoryManager::Instance()->KillStory(false, false);
  game.RunUntil([] { return static_cast<bool>(CafeSceneManager::Instance()->VisitorCat); }, 1);
}

}  // namespace
