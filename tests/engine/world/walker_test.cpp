/*
 * Puts walkers on small grounds made of plates, blocks and links, and checks where they go, how
 * they stand and when they arrive. Plates, blocks and links have to exist before Ground::Build,
 * and walkers are added after it. GoTo sets a goal, and stepping the program moves the walker,
 * either through Walk until it has arrived or for a fixed number of frames. The later tests cover
 * areas, links that a script crosses in the walker's place, and a crowd that has to keep its
 * distance.
 */
#include <gtest/gtest.h>

namespace {

struct WalkerTest : testing::Test {
  // GoogleTest makes a new fixture for each test, and its destructor runs even after a failed
  // ASSERT, so the reset stands between one test's objects and the next.
  ~WalkerTest() override { Program::Reset(); }

  static SceneObject& AddPlate(vec3 at, vec3 size, const char* area = "") {
    auto& object = SceneObject::Create("Plate");
    object.LocalPosition = at;
    object.Add<Ground>().Area = area;
    object.Add<Solid>().Size = size;
    return object;
  }
  static void AddBlock(SceneObject& plate, vec3 at, vec3 size) {
    auto& block = SceneObject::Create("Block", &plate);
    block.LocalPosition = at;
    block.Add<Solid>().Size = size;
  }
  // Start and end are children of the link. As the link itself stays where it was created, their
  // local positions serve as places in the world.
  static GroundLink& AddLink(vec3 start, vec3 end, const char* area) {
    auto& link = SceneObject::Create("Link").Add<GroundLink>();
    auto &from = SceneObject::Create("LinkStart", &link.Object()), &to = SceneObject::Create("LinkEnd", &link.Object());
    from.LocalPosition = start;
    to.LocalPosition = end;
    link.Start = from;
    link.End = to;
    link.Area = area;
    return link;
  }
  static Walker& AddWalker(vec3 at) {
    auto& walker = SceneObject::Create("Walker").Add<Walker>();
    walker.Object().LocalPosition = at;
    walker.Speed = 9;
    walker.Acceleration = 40;
    walker.TurnSpeed = 540;
    walker.StopDistance = 0.3f;
    return walker;
  }
  // Adds a component that has no header, as object files do.
  static void AddByName(SceneObject& object, const char* name, const char* field, const Json& value) {
    // The field is written while the component is still on its own, so the object adopts it with
    // its value already set.
    auto component = Classes::Find(name)->MakeComponent();
    Classes::FindField(*Classes::Find(name)->Type, field)->Write(Classes::Whole(*component), value);
    object.Adopt(std::move(component));
  }
  // Returns the seconds until it has arrived.
  static double Walk(Walker& walker, double frame = 0.05) {
    double seconds = 0;
    // The limit of 60 seconds ends the loop for a walker that cannot arrive, and the checks after
    // it then fail instead of the test hanging. A walker that is already there gives 0.
    for (; walker.Remaining() > walker.StopDistance && seconds < 60; seconds += frame) Program::Step(frame);
    return seconds;
  }
};

}  // namespace

TEST_F(WalkerTest, WalksAroundWhatStandsInTheWay) {
  auto& plate = AddPlate({0, -0.1, 0}, {40, 0.2, 20});
  // The plate reaches from z = -10 to 10 and the block from -10 to 6, so the one way past it is
  // the strip beyond z = 6. Staying below 8 shows that the walker cuts close round the corner.
  AddBlock(plate, {0, 2, -2}, {2, 4, 16});
  Ground::Build();
  auto& walker = AddWalker({-10, 0, 0});
  ASSERT_TRUE(walker.IsOnGround());
  walker.GoTo({10, 0, 0});
  float highest = 0, farthest = 0;
  for (int i = 0; i < 200; i++) {
    Program::Step(0.05);
    auto place = walker.Object().Position();
    highest = std::max(highest, std::abs(place.y));
    farthest = std::max(farthest, place.z);
    if (std::abs(place.x) < 1) EXPECT_GT(place.z, 6);
  }
  EXPECT_LT(glm::distance(walker.Object().Position(), {10, 0, 0}), 0.31);
  EXPECT_EQ(walker.Velocity, vec3(0));
  EXPECT_LT(highest, 0.001) << "feet stay on the ground";
  EXPECT_LT(farthest, 8);
  // The last leg leads from the corner near (1, 6.5) to (10, 0), which is 9 in x and -6.5 in z, a
  // heading of about 126 degrees.
  EXPECT_NEAR(ToDegrees(walker.Object().Rotation()).y, glm::degrees(std::atan2(9.f, -6.5f)), 15);

  walker.GoTo({0, 0, -30});
  EXPECT_GT(Walk(walker, 1), 1) << "a goal beside the ground is the nearest place on it, also in long frames";
  EXPECT_LT(walker.Object().Position().z, -8.5);
  walker.Warp({500, 0, 0});
  EXPECT_FALSE(walker.IsOnGround());
  walker.GoTo({0, 0, 0});
  EXPECT_EQ(walker.Remaining(), 0) << "without ground there is no walk";
}

TEST_F(WalkerTest, KeepsToItsAreas) {
  AddPlate({-10, -0.1, 0}, {20, 0.2, 20});
  AddPlate({10, -0.1, 0}, {20, 0.2, 20}, "WithBaggage");
  // The slope is 8 long and tilted by 30 degrees, so its ends lie 2 below and above its middle:
  // the low one at y = 0 near z = 9.5, still over the flat plates, the high one at y = 4.
  auto& slope = AddPlate({0, 2, 13}, {4, 0.2, 8}, "Slope");
  slope.LocalRotation = FromDegrees({-30, 0, 0});
  Ground::Build();
  auto& walker = AddWalker({-5, 0, 0});
  walker.Areas = "Slope";
  walker.GoTo({5, 0, 0});
  Walk(walker);
  // The second plate begins at x = 0 and its area is not among the walker's, so the walk ends at
  // that border.
  EXPECT_NEAR(walker.Object().Position().x, 0, 0.6);
  walker.Areas.Add("WithBaggage");
  walker.GoTo({5, 0, 0});
  // Halt keeps the goal. After a second, more than 4 of the 5 units remain, and Resume goes on
  // without another GoTo.
  walker.Halt();
  Program::Step(1);
  EXPECT_GT(walker.Remaining(), 4);
  walker.Resume();
  Walk(walker);
  EXPECT_NEAR(walker.Object().Position().x, 5, 0.31);
  EXPECT_EQ(Ground::AreaAt({5, 0, 0}, 0.5f), Names("WithBaggage"));
  EXPECT_EQ(Ground::AreaAt({-5, 0, 0}, 0.5f), Names());
  EXPECT_EQ(Ground::AreaAt({5, 3, 0}, 0.5f), std::nullopt);

  walker.GoTo({0, 3.5, 15.5});
  Walk(walker);
  auto top = walker.Object().Position();
  // The surface lies half the thickness above the middle of the plate, which is 0.1 / cos 30 when
  // measured straight up. At z = 15.5 that gives 2 + 0.115 + 1.443, about 3.56.
  EXPECT_NEAR(top.y, 2 + 0.1 / std::cos(glm::radians(30.f)) + (top.z - 13) * std::tan(glm::radians(30.f)), 0.01);
}

TEST_F(WalkerTest, AScriptLeadsItOverLinks) {
  AddPlate({0, -0.1, 0}, {10, 0.2, 10});
  AddPlate({30, 4.9, 0}, {10, 0.2, 10});
  auto& link = AddLink({4, 0, 0}, {26, 5, 0}, "Umbrella");
  Ground::Build();
  auto& walker = AddWalker({0, 0, 0});
  walker.GoTo({32, 5, 0});
  Walk(walker);
  EXPECT_NEAR(walker.Object().Position().x, 32, 0.31) << "by itself it goes straight over";

  walker.GoTo({0, 0, 0});
  Walk(walker);
  EXPECT_GT(walker.Object().Position().x, 25) << "a link leads one way";

  walker.Warp({0, 0, 0});
  // With this off, the walker stops at the start of the link and reports it through Link, leaving
  // the crossing to the script.
  walker.CrossesLinks = false;
  walker.GoTo({32, 5, 0});
  for (int i = 0; i < 40; i++) Program::Step(0.05);
  ASSERT_EQ(walker.Link(), &link);
  EXPECT_NEAR(walker.Object().Position().x, 4, 0.01);
  // The path is copied while the walker waits at the link, so that SetPath can bring it back
  // further down after the walk has ended.
  auto path = walker.Path();
  walker.EndLink();
  walker.SetEnabled(false);
  EXPECT_FALSE(walker.IsOnGround());
  walker.Object().MoveTo(link.End->Position(), 0.5);
  for (int i = 0; i < 12; i++) Program::Step(0.05);
  EXPECT_EQ(walker.Object().Position(), link.End->Position());
  // The script has brought it to the link's end at x = 26. It gets from there to 32 without a new
  // GoTo, so the goal outlasts being disabled.
  walker.SetEnabled(true);
  Walk(walker);
  EXPECT_NEAR(walker.Object().Position().x, 32, 0.31);
  EXPECT_EQ(walker.Link(), nullptr);

  walker.Warp({0, 0, 0});
  walker.SetPath(path);
  for (int i = 0; i < 40; i++) Program::Step(0.05);
  EXPECT_EQ(walker.Link(), &link) << "a kept path knows its links";
}

// Two lines of walkers meet and go round a pillar, all to the same two goals.
TEST_F(WalkerTest, WalkersWithPersonalSpaceKeepApartAndStillArriveInTime) {
  AddPlate({0, -0.1, 0}, {100, 0.2, 40});
  AddByName(SceneObject::Create("Pillar"), "Obstacle", "Size", "6 6 6");
  Ground::Build();
  std::vector<Walker*> walkers;
  for (float x : {-20, -24, -28, -32, 20, 24, 28, 32, 0}) {  // the last one begins in the pillar
    walkers.push_back(&AddWalker({x, 0, 0}));
    AddByName(walkers.back()->Object(), "PersonalSpace", "Radius", 1.5f);
    walkers.back()->GoTo({x < 0 ? 40 : -40, 0, 0});
  }
  // The longest way leads from -32 to 40, which is 72 units or 8 seconds at full speed. Going
  // round the pillar and each other may add 15 percent, up to 9.2 seconds.
  constexpr double frame = 1.0 / 30, longestWay = 72 / 9.0;
  for (double time = 0; time < longestWay * 1.15; time += frame) {
    Program::Step(frame);
    // The last walker starts at the very middle of the pillar and needs this second to get out.
    if (time < 1) continue;
    for (auto walker : walkers) ASSERT_GT(glm::length(walker->Object().Position()), 2.9) << "through the pillar";
  }
  for (auto walker : walkers) EXPECT_LE(walker->Remaining(), walker->StopDistance);
  for (int settling = 0; settling < 30; settling++) Program::Step(frame);
  for (auto one : walkers) {
    // Five walkers share one goal and four the other, so they cannot all stand on it. Being beyond
    // 30 on either side is enough.
    EXPECT_GT(std::abs(one->Object().Position().x), 30);
    for (auto other : walkers)
      if (one != other) EXPECT_GT(glm::distance(one->Object().Position(), other->Object().Position()), 2.8);
  }
}
