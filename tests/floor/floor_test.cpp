/*
 * Checks the cafe floor as a player meets it: choosing seats, building and moving towers, tapping
 * things, and finding the camera where it was left. Tests on CafeFloorTest start from a cafe with
 * nothing but the bar and add what they need, while the LaterFloorTest ones begin a late game with
 * many towers. Much of it concerns order in time, such as a tap in the same frame as a closing
 * window or a reload, so the places where a test lets time pass matter as much as its calls.
 */
#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/shop/promotion_behaviour.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/ui/context_control.h"
#include "tests/fame_for.h"
#include "tests/floor/cafe_test.h"
#include "tests/late_game.h"

namespace {
// The first two are seat indexes and the last is a tower index.
constexpr int CoffeeSeat = 0, WaterSeat = 100, Armchair = 30000;

class CafeFloorTest : public CafeTest {
 protected:
  // The coins go into the save of the current cafe, so the base has to boot the game first.
  void SetUp() override {
    CafeTest::SetUp();
    Saved::CurrentCafe()->AddCoin(BigNumber(1, 5));
  }
  void GoHome() { SimulatedPlayer(_game).PlayToHome(); }
  // Goes through the phone like a player, and refreshes the list because towers may have been
  // built behind the window's back. If no cell offers the tower, nothing is chosen and the last
  // check fails.
  void ChooseSeatFor(int tower) {
    UINavigation::OpenPhone();
    _game.RunSeconds(0.1);
    auto window = ContextOf<ConstructWindowContext>();
    window->RefreshTowerList();
    for (auto cells : {&window->IngredientCell, &window->MenuCell, &window->MiscCell})
      for (auto& cell : *cells)
        if (cell->TowerIndex() == tower) cell->SelectConstructTower();
    _game.RunSeconds(1);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), "UnderConstruction");
  }
  static std::vector<int> SeatsWithCircle() {
    std::vector<int> seats;
    for (auto seat : Scenes::FindAll<TowerSpace>())
      if (seat->HasCircle()) seats.push_back(seat->SeatIndex);
    return seats;
  }
  static SceneObject& Eye() { return CameraManager::Instance()->GetCamera(CameraType::Main)->Object(); }
};

TEST_F(CafeFloorTest, TheFirstWaterTowerIsLedToItsSeat) {
  Build<MenuTower>(TowerId::ShotMachine);
  ChooseSeatFor(TowerId::Water);
  EXPECT_EQ(SeatsWithCircle(), std::vector{WaterSeat});
  EXPECT_EQ(ContextControl::HighlightGuideCount(), 1);
  // The tap on the neighbouring seat must build nothing and leave the guide in place, so that the
  // tap on the marked seat still works.
  TowerSpace::GetTowerSeat(101)->OnClickObject();
  EXPECT_EQ(Tower::GetCount(TowerId::Water), 0) << "not there";
  PlayScript::Press("TowerSeats/0/100");
  _game.RunSeconds(1);
  EXPECT_EQ(Tower::GetCount(TowerId::Water), 1);
  EXPECT_EQ(ContextControl::HighlightGuideCount(), 0);
  EXPECT_TRUE(SeatsWithCircle().empty());
}

TEST_F(CafeFloorTest, NothingHidesTheSeatOfTheColdBrewNorItsTower) {
  Build<MenuTower>(TowerId::ShotMachine);
  for (int tank = 0; tank < 2; tank++) Build<IngredientTower>(TowerId::Water + tank);
  for (int chair = 0; chair < 2; chair++) Build<RestTower>(Armchair);
  // The seat is looked up after the other towers stand, because they take seats as well.
  auto& seat = FreeSeatFor(TowerId::Dutch);
  // Projects a point above the seat onto the screen and sends a ray back from there. The first box
  // hit has to belong to this seat, so anything in front of it makes this false.
  auto isSeen = [&](float height) {
    auto& camera = *CameraManager::Instance()->GetCamera(CameraType::Main);
    auto place = seat.Object().Position() + vec3(0, height, 0);
    auto hit = TouchBox::Pick(camera.ScreenRay(vec2(camera.WorldToScreen(place))));
    return hit && hit->GetAbove<TowerSpace>() == &seat;
  };
  auto building = TowerConstructManager::Instance();
  building->BeginConstruction(*DataContainer::Instance()->GetBuildOrder(TowerId::Dutch, 0));
  building->ShowSeats();
  _game.Shot("free_seat");
  EXPECT_TRUE(isSeen(0.5f));
  // The choice of a seat has to end before the tower is put there directly.
  building->End();
  Build<Tower>(TowerId::Dutch);
  _game.RunSeconds(1.5);
  QuestGuide::PointAtFloor(Bar()->Object());
  _game.Shot("cold_brew");
  // Low, middle and high points are tried, since something may cover the foot of a tower and leave
  // its top free.
  for (float height : {1.f, 5.f, 10.f}) EXPECT_TRUE(isSeen(height)) << height;
}

TEST_F(CafeFloorTest, TheCameraComesBackToWhereThePlayerLeftIt) {
  const vec3 home(-5, 42, -119);
  constexpr float zoom = 25;
  auto& free = *Eye().Get<PanZoom>();
  // Checks place, zoom and whether fingers can still move the camera. A view that looks right but
  // leaves PanZoom disabled would fail too.
  auto expectTheSameView = [&](const char* after) {
    GoHome();
    _game.RunSeconds(1.5);
    EXPECT_LT(glm::distance(Eye().Position(), home), 0.1f) << after;
    EXPECT_NEAR(free.Zoom(), zoom, 0.1) << after;
    EXPECT_TRUE(free.IsEnabled()) << after;
  };
  Eye().SetPosition(home);
  free.SetZoom(zoom);

  ChooseSeatFor(TowerId::ShotMachine);
  // Makes sure that the camera did move away. Otherwise its return would prove nothing.
  EXPECT_GT(glm::distance(Eye().Position(), home), 10);
  ContextOf<UnderConstructionWindowContext>()->Confirm();
  expectTheSameView("giving up");

  // The same tower is chosen again, as giving up has built nothing.
  ChooseSeatFor(TowerId::ShotMachine);
  TowerSpace::GetTowerSeat(CoffeeSeat)->OnClickObject();
  expectTheSameView("the first coffee machine");

  ChooseSeatFor(TowerId::Water);
  TowerSpace::GetTowerSeat(WaterSeat)->OnClickObject();
  _game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::FocusMode)) << "a look at the new tower";
  expectTheSameView("building");
}

TEST_F(CafeFloorTest, ANewTowerStaysInSightOnTheFarthestSeat) {
  constexpr int farthestSeat = 201;
  Build<MenuTower>(TowerId::ShotMachine);
  Build<IngredientTower>(TowerId::Water);
  auto& seat = *TowerSpace::GetTowerSeat(farthestSeat);
  // The place of the seat as a share of the screen's width: 0 is the left edge, 1 the right one,
  // and more than 1 lies outside.
  auto across = [&] { return CameraManager::Instance()->ScreenPointOf(seat.Object().Position()).x / Screen::Size().x; };
  ASSERT_GT(across(), 1) << "beside the screen";

  ChooseSeatFor(Armchair);
  _game.RunSeconds(1);
  PlayScript::Press(fmt::format("TowerSeats/0/{}", farthestSeat));
  _game.RunSeconds(1);
  GoHome();
  _game.RunSeconds(1.5);
  ASSERT_TRUE(seat.Tower);
  // Allows 0.19 to 0.81 of the width.
  EXPECT_NEAR(across(), 0.5, 0.31) << "between the buttons of the home screen";
}

TEST(LaterFloorTest, MovingATankShowsEveryFreeSeat) {
  LateGame game;
  game.Begin({.Towers = 3});
  // The stage is set before the terrain is baked, so that the bake already covers the larger
  // floor.
  Saved::CurrentCafe()->SetTerrainStage(1);  // the largest floor
  TerrainManager::Instance()->BakeTerrain();
  Screen::SetSize(540, 1200);  // the narrowest screen
  auto camera = CameraManager::Instance();
  auto& eye = camera->GetCamera(CameraType::Main)->Object();
  // Place and zoom are noted before the focus moves the camera, as the end of the test compares
  // with them.
  auto home = eye.Position();
  float zoom = eye.Get<PanZoom>()->Zoom();
  Tower::GetAnyTower(TowerId::Water)->Focus(true);
  game.RunSeconds(1);
  EXPECT_TRUE(game.IsShown("Cameras/Veil"));
  game.Press("FocusMode/Move/Button");
  EXPECT_TRUE(game.IsShown("Cameras/Veil")) << "it goes softly";
  game.RunSeconds(1);
  EXPECT_FALSE(game.IsShown("Cameras/Veil"));

  const Rect clearOfTheEdges{20, 200, 500, 560};
  auto seats = Scenes::FindAll<TowerSpace>();
  // Only seats with a circle can take the tank, so the others may lie outside the view.
  std::erase_if(seats, [](auto seat) { return !seat->HasCircle(); });
  // With an empty list, the loop below would check nothing and back() would be undefined.
  ASSERT_GT(seats.size(), 1u);
  for (auto seat : seats)
    EXPECT_TRUE(clearOfTheEdges.Contains(vec2(camera->ScreenPointOf(seat->Object().Position())))) << seat->SeatIndex;
  // A promotion is tapped in the middle of the move, and the window for choosing a seat has to
  // stay on top.
  Scenes::FindFirst<BaristaPromotionBehaviour>()->OnClickObject();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "UnderConstruction") << "no offer comes between";

  auto pin = seats.back()->Object().Find("Touch/Circle/Pin");
  PlayScript::Touch(vec2(camera->ScreenPointOf(pin->Position())));
  game.RunSeconds(1.5);
  EXPECT_TRUE(seats.back()->Tower) << "the pin above it can be tapped, too";
  EXPECT_LT(glm::distance(eye.Position(), home), 0.1f);
  EXPECT_EQ(eye.Get<PanZoom>()->Zoom(), zoom);
  EXPECT_TRUE(eye.Get<PanZoom>()->IsEnabled());
}

// Otherwise, mice would push each other away forever, and no tank would find its crew waiting.
TEST(LaterFloorTest, EachCrewHasRoomAroundItsTank) {
  // The least distances between the middles of two waiting places, and between a waiting place and
  // a manager's.
  constexpr float twoMice = 2.9f, mouseAndManager = 3.45f;
  LateGame game;
  game.Begin();
  for (int cafe : {0, 1}) {
    SceneControl::ChangeToCafeScene(cafe);
    game.RunSeconds(5);
    std::vector<vec3> places;
    for (auto seat : Scenes::FindAll<TowerSpace>(true))
      if (seat->SeatType == TowerType::Ingredient)
        for (auto& place : seat->Object().Find("Queue")->Children()) places.push_back(place->Position());
    // Guards against an empty search, with which the loops below would pass without comparing
    // anything.
    ASSERT_GE(places.size(), cafe == 0 ? 40u : 150u);
    // The inner loop stops before the outer index, so each pair is compared once and no place with
    // itself.
    for (size_t one = 0; one < places.size(); one++)
      for (size_t other = 0; other < one; other++)
        EXPECT_GE(glm::distance(places[one], places[other]), twoMice) << one << " and " << other;
    for (auto& manager : TerrainManager::Instance()->GetActiveSkillWayPoints())
      for (auto& place : places)
        EXPECT_GE(glm::distance(place, manager), mouseAndManager) << manager.x << " " << manager.z;
  }
}

TEST(LaterFloorTest, AQuickTapTakesTheFocusFromTheTowerBefore) {
  LateGame game;
  game.Begin();
  auto machines = Tower::GetAll<MenuTower>();
  ASSERT_GT(machines.size(), 1u);
  machines[0]->OnClickObject();
  game.RunSeconds(1);
  game.PressBack();
  // No time passes between going back and this tap, so the first tower is still being left when
  // the second one takes the focus.
  machines[1]->OnClickObject();
  game.RunSeconds(1);
  EXPECT_TRUE(machines[1]->IsFocused);
  EXPECT_FALSE(machines[0]->IsFocused) << "otherwise the camera would not move to it again";

  auto& showcase = *Showcase::Get(1000);
  game.PressBack();
  showcase.Focus(true);
  game.RunSeconds(2);
  auto camera = CameraManager::Instance();
  EXPECT_NEAR(camera->ScreenPointOf(showcase.Object().Position()).x, Screen::Size().x / 2, 20);

  game.PressBack();
  // Again a tap right after going back, this time followed by the way home. The showcase that had
  // the focus before must still react afterwards.
  machines[0]->OnClickObject();
  game.ReachHome();
  game.Press("Showcases/1000/Touch");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Showcase") << "it still takes taps";
}

TEST(LaterFloorTest, ATowerTappedWhileTheCafeUnloadsDoesNotMoveTheCamera) {
  LateGame game;
  game.Begin();
  auto cameras = CameraManager::Instance();
  auto& eye = cameras->GetCamera(CameraType::Main)->Object();
  auto home = eye.Position();
  SceneControl::ReloadCurrentCafeScene();
  // The reload has been asked for but no frame has run since, so the old tower is still there to
  // be tapped.
  Tower::GetAnyTower(TowerId::ShotMachine)->OnClickObject();
  game.ReachHome();
  game.RunSeconds(1);
  // The eye was taken before the reload, so this relies on the main camera outliving the cafe's
  // scene.
  EXPECT_FALSE(cameras->IsCameraOrbiting());
  EXPECT_LT(glm::distance(eye.Position(), home), 0.1f);
}

TEST(LaterFloorTest, TheFirstCafeShowsTheSeasonAndTakesWishes) {
  constexpr int twoLattes = 24;  // the wish that names this cafe
  LateGame game;
  // Begins with exactly the fame at which the season opens, read from the table, so the test
  // follows a change of balance.
  game.Begin({.Fame = FameFor(ContentType::SeasonalEvent)});
  SceneControl::ChangeToCafeScene(0);
  game.ReachHome();
  EXPECT_TRUE(game.IsShown("SeasonalProps/2"));
  QuestManager::Instance()->AddSpecialOrderQuest(0, twoLattes);
  game.RunSeconds(0.5);
  game.Tap("Home/SpecialOrderButton/Button");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "SpecialOrder");
}

TEST(LaterFloorTest, TheCafeKeepsItsSizeWhateverTheGameHasShown) {
  LateGame game;
  game.Begin({.Fame = 1300, .MicePerTower = 4});
  auto& eye = CameraManager::Instance()->GetCamera(CameraType::Main)->Object();
  float depth = eye.Position().z;
  // Shows something, goes home and compares with the depth from the very start, not with that of
  // the step before. Small shifts that add up from one look to the next are therefore noticed.
  auto show = [&](const std::string& what, const Action& look) {
    look();
    game.RunSeconds(2);
    game.ReachHome();
    game.RunSeconds(1.5);
    EXPECT_NEAR(eye.Position().z, depth, 0.01) << "after " << what;
  };
  for (auto offer : Scenes::FindAll<PromotionBehaviour>()) {
    show("an offer", [=] { offer->OnClickBubble(); });
    // The bubble is tapped directly after going back, while the camera is still on its way home
    // from the tower.
    show("an offer on the way back from a tower", [&] {
      Tower::GetAnyTower(TowerId::ShotMachine)->OnClickObject();
      game.RunSeconds(1);
      game.PressBack();
      offer->OnClickBubble();
    });
  }
  show("the truck", [] { Scenes::FindFirst<PaidCheeseTower>()->OnClickObject(); });

  Scenes::FindFirst<WorkerMouse>()->SetState(MouseState::Lazy);
  game.RunSeconds(10);
  // Follows the quests of this group wherever they lead. Types without a way are skipped, and so
  // is OpenCafe.
  for (auto& [order, quest] : DataContainer::Instance()->MainQuestDict.at(1)) {
    auto way = QuestWay::Find(quest.QuestType);
    if (way && quest.QuestType != MainQuestType::OpenCafe) show(EnumName(quest.QuestType), [&] { way->Lead(quest); });
  }
}

TEST_F(CafeFloorTest, MoreWorkersThanPlacesInTheQueueAllGetTheirTurn) {
  Build<MenuTower>(TowerId::ShotMachine);
  auto& tower = Build<IngredientTower>(TowerId::Water);
  // Twelve are added to the one that the tower has from the start, which makes the 13 expected
  // below.
  for (int i = 0; i < 12; i++) {
    tower.SetWorkerCostAsFree();
    tower.AddWorker(false);
  }
  // A set counts a worker once, however many rounds it makes. Being on the move to a menu tower is
  // taken as the sign that it had its turn.
  std::set<WorkerMouse*> served;
  for (int second = 0; second < 120; second++) {
    _game.RunSeconds(1);
    for (auto& worker : tower.WorkingWorkers)
      if (worker->State == MouseState::Move && worker->MoveTarget == MoveTarget::MenuTower) served.insert(worker.Get());
  }
  EXPECT_EQ(served.size(), 13);
}

TEST_F(CafeFloorTest, ADoubleTapThatClosesAWindowOpensNothingBelowIt) {
  Build<MenuTower>(TowerId::ShotMachine);
  // The point lies on the machine, so a tap that gets through the window would open its focus.
  auto point = Camera::Main()->WorldToScreen(Tower::GetAnyTower(TowerId::ShotMachine)->Object().Position());
  auto& window = SceneObject::Create("Window").Add<Canvas>();
  // The window is drawn above the others, and its button fills the screen, so the first tap
  // reaches it wherever the machine stands.
  window.Order = 1000;
  SceneObject::Create("Close", &window.Object()).Add<Panel>().Anchor = {0, 0, 1, 1};
  auto& button = window.Object().Child(0)->Add<Button>();
  Listen(button.OnClick, [&] { window.Object().SetActive(false); });
  auto tap = [&] {
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
      Input::Feed({.Phase = phase, .Position = vec2(point)});
      Program::Step(1.0 / 30);
    }
  };
  tap();
  ASSERT_FALSE(window.Object().IsActiveSelf());
  // The second tap comes at once, when the window is gone and the floor lies open beneath the
  // finger.
  tap();
  _game.RunSeconds(1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  // The same tap after a pause does open the machine, which proves that the point was right and
  // only the quick one was ignored.
  tap();
  _game.RunSeconds(1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "FocusMode");
}

TEST_F(CafeFloorTest, TapsCountAfterASceneWithItsOwnPickerHasGone) {
  Build<MenuTower>(TowerId::ShotMachine);
  // Stands in for a scene with a camera and a raycaster of its own beside those of the cafe.
  auto& other = SceneObject::Create("Other");
  other.Add<Camera>();
  other.Add<CameraRaycaster>();
  _game.RunSeconds(1);
  int taps = 0;
  Listener listener;
  listener.Listen(CameraRaycaster::OnReceiverDetected, [&] { taps++; });
  // The other picker goes before the tap. Exactly one tap must then arrive: none would mean that
  // the cafe's picker stayed off, and two that both had answered.
  other.Destroy();
  _game.RunSeconds(1);
  _game.Press("TowerSeats/0/0");
  _game.RunSeconds(1);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "FocusMode");
}

}  // namespace
