/*
 * Follows guests, special cats and mice through the cafe and checks how they move, where they wait
 * and what they pay. The tests act through the scene manager or the object factory, then advance
 * the game in small steps, either for a fixed time or until a condition holds. Motion is judged by
 * sampling after each step of a thirtieth of a second, so a jump within one frame shows up.
 * Several checks depend on figures having arrived first, which is why the waits come before the
 * measured part.
 */
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/cats/visitor_cat.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/object_factory.h"
#include "tests/floor/cafe_test.h"
#include "tests/floor/climber.h"

namespace {
constexpr int FirstCat = 20000, SecondCat = 20001;

// A place in the list can be empty, so each entry is tested before it is sent to its seat.
void SitDown() {
  for (auto& cat : CafeSceneManager::Instance()->SpecialCats)
    if (cat) cat->MoveToSeat();
}

class GuestsTest : public CafeTest {};

TEST_F(GuestsTest, TheFirstGuestSitsDownSoonAfterTheBarStands) {
  auto manager = CafeSceneManager::Instance();
  RunUntil([&] { return manager->VisitorCat && manager->VisitorCat->IsSeated(); }, 5);
}

TEST_F(GuestsTest, NobodyTurnsRoundInOneFrame) {
  constexpr int Moth = 11008;
  // The most degrees that a figure turns in a frame after this.
  auto sharpestTurn = [&](Component& who, double seconds, const Action& begin) {
    auto& model = *who.Object().Find("Model");
    // The zero as fourth component leaves the position out of the product, and normalizing removes
    // the scale. What remains is the direction in which the model looks.
    auto facing = [&] { return glm::normalize(vec3(model.Matrix() * vec4(0, 0, 1, 0))); };
    float sharpest = 0;
    auto before = facing();
    begin();
    for (double passed = 0; passed < seconds; passed += 1. / 30) {
      _game.RunSeconds(1. / 30);
      // The exchange stores the new direction for the next round and hands back the previous one.
      // The angle between them is the same in either order. Capping the dot product at 1 keeps a
      // rounding error from turning the arc cosine into NaN, which would spoil the comparison.
      auto now = std::exchange(before, facing());
      sharpest = std::max(sharpest, glm::degrees(std::acos(std::min(1.f, glm::dot(now, before)))));
    }
    return sharpest;
  };
  constexpr float softly = 40;

  auto manager = CafeSceneManager::Instance();
  RunUntil([&] { return manager->VisitorCat && manager->VisitorCat->IsSeated(); }, 5);
  _game.RunSeconds(1);
  // The action runs inside the measurement, after the first direction is read, so a turn made at
  // once by the call itself counts too. The limit is 40 degrees for one step.
  EXPECT_LT(sharpestTurn(*manager->VisitorCat, 1, [&] { manager->LeaveVisitorCat(); }), softly) << "a guest that goes";

  manager->CreateSpecialCat(FirstCat, 0);
  SitDown();
  auto& first = *manager->SpecialCats[0];
  RunUntil([&] { return first.IsReachTarget(); }, 20);
  _game.RunSeconds(1);
  manager->CreateSpecialCat(SecondCat, 1);
  EXPECT_LT(sharpestTurn(first, 3, SitDown), softly) << "a cat that makes room for another one";

  auto mouse = ObjectFactory::CreateManagerMouse(Moth);
  RunUntil([&] { return mouse->State == MouseState::Idle; });
  EXPECT_LT(sharpestTurn(*mouse, 5, [&] { mouse->ShowSpecialAction("S"); }), softly) << "a manager after its show";
}

TEST_F(GuestsTest, CatsWalkPastEachOther) {
  constexpr float room = 2.5f;  // with less, the things they carry would change which of them is in front
  auto manager = CafeSceneManager::Instance();
  auto& first = manager->CreateSpecialCat(FirstCat, 0);
  SitDown();
  RunUntil([&] { return first.IsReachTarget(); }, 20);
  auto& second = manager->CreateSpecialCat(SecondCat, 1);
  // Starts at infinity, so the first sample always replaces it. The distance is taken after each
  // step, not only at the end, because the cats are closest somewhere along the way.
  auto nearestIn = [&](double seconds) {
    float nearest = INFINITY;
    for (double passed = 0; passed < seconds; passed += 1. / 30) {
      _game.RunSeconds(1. / 30);
      nearest = std::min(nearest, glm::distance(first.Object().Position(), second.Object().Position()));
    }
    return nearest;
  };
  // The second call sends both cats on their way, the first from the seat it has already reached,
  // so their paths are measured while both can move.
  SitDown();
  EXPECT_GT(nearestIn(10), room);
  EXPECT_TRUE(second.IsReachTarget());
  manager->LeaveSpecialCat(0);
  EXPECT_GT(nearestIn(2), room);
}

TEST_F(GuestsTest, ACoffeeOutlivesItsGuest) {
  auto manager = CafeSceneManager::Instance();
  int paid = 0;
  Listen(Item::OnItemAdded(ItemType::Coin), [&] { paid++; });
  struct Case {
    double LeavesAfter;  // seconds; the coffee is ready after 4.5, the next guest sits down after 2.3
    bool IsNextServed;
  };
  // A guest that leaves after 0.5 s is replaced by one seated at about 2.8 s, before the coffee is
  // ready at 4.5 s. After 3.5 s the next one sits down only at about 5.8 s, so at 4.7 s the coffee
  // has no taker and a second one is made.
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
    // The next guest is recognized by identity, so the wait ends when another takes its place. By
    // then the payments are one coffee and a tip, 2, or two coffees and a tip, 3.
    RunUntil([&] { return manager->VisitorCat.Get() != next.Get(); }, 10);
    EXPECT_EQ(paid, isNextServed ? 2 : 3) << "each coffee once, and one tip for quick service";
  }
}

TEST_F(GuestsTest, EachManagerWaitsForItsSkillAtAPlaceOfItsOwn) {
  auto terrain = TerrainManager::Instance();
  // A negative index means that no free waypoint is left. Asking does not reserve one, since the
  // check runs before each manager is created and five still fit.
  auto isPlaceFree = [&] { return terrain->GetRandomNotReservedActiveSkillWayPoint().Index >= 0; };
  std::vector<Ref<ManagerMouse>> managers;
  for (int index : {10000, 10001, 11000, 11001, 12001}) {
    EXPECT_TRUE(isPlaceFree());
    managers.push_back(ObjectFactory::CreateManagerMouse(index));
    _game.RunSeconds(2);
  }
  EXPECT_FALSE(isPlaceFree());
  // Its place becomes free only once the game has run on a little, hence the short run before the
  // check.
  managers[0]->Object().Destroy();
  _game.RunSeconds(0.1);
  EXPECT_TRUE(isPlaceFree());
}

TEST_F(GuestsTest, AMouseSlidesFromOneFloorToAnother) {
  auto place = [](const char* name, vec3 at, SceneObject* parent = nullptr) -> SceneObject& {
    auto& object = SceneObject::Create(name, parent);
    object.SetPosition(at);
    return object;
  };
  // The slab is centred at height 12 and is 1 thick, so its top lies at 12.5. The top of the slide
  // and the mouse's starting point use that height.
  auto& loft = place("Loft", {0, 12, -25}).Add<Solid>();
  loft.Size = {10, 1, 10};
  loft.Object().Add<Ground>();
  auto& slide = place("Slide", vec3(0)).Add<GroundLink>();
  slide.Area = Names("Sliding");
  slide.Start = place("Top", {4, 12.5f, -25});
  slide.End = place("Foot", {20, 0, -25});
  place("Bend", {12, 8, -25}, &place("Way", vec3(0), &slide.Object()));
  // The ground is built after the loft and the slide exist, so that a path can lead over them.
  Ground::Build();

  auto& mouse = Assets::Get<Template>("Worker").Spawn().Add<Climber>();
  mouse.Initialize(false);
  auto& walker = *mouse.Object().Get<Walker>();
  walker.Warp({-3, 12.5f, -25});
  mouse.SetState(MouseState::Move);
  mouse.WalkTo({30, 0, -25});
  auto animator = mouse.Object().GetBelow<Animator>();
  RunUntil([&] { return animator->State() == "Sliding_Idle"; }, 10);
  // During the slide the walker is off and the link moves the mouse. Near the target, the running
  // animation shows that it left the slide properly.
  EXPECT_FALSE(walker.IsEnabled());
  RunUntil([&] { return glm::distance(mouse.Object().Position(), vec3(30, 0, -25)) < 1; }, 20);
  EXPECT_EQ(animator->State(), "Run");
}

}  // namespace
