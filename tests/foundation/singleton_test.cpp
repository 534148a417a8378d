/*
 * Checks the life of a singleton from its first use to the end of the game. Both kinds of manager
 * write their callbacks into one shared list, which the fixture clears, and the tests compare that
 * list after stepping the scene.
 */
#include "game/foundation/singleton.h"

#include "tests/foundation/foundation_test.h"

namespace {

std::vector<std::string> s_calls;

// ComesBack decides whether Instance makes a new manager after the old one was destroyed.
template <bool ComesBack>
class Manager : public Singleton<Manager<ComesBack>, ComesBack> {
 protected:
  void OnAwake() override { s_calls.push_back("awake"); }
  void OnStart() override { s_calls.push_back("start"); }
  void OnDestroySingleton() override { s_calls.push_back("destroy"); }
};
using Returning = Manager<true>;
using Unique = Manager<false>;

struct SingletonTest : FoundationTest {
  SingletonTest() { s_calls.clear(); }
};

TEST_F(SingletonTest, IsMadeOnFirstUse) {
  EXPECT_FALSE(Returning::HasInstance());
  auto manager = Returning::Instance();
  // Awake runs within the first call of Instance, while start waits for the next step.
  EXPECT_EQ(s_calls, std::vector<std::string>{"awake"});
  EXPECT_EQ(Returning::Instance(), manager);
  Step();
  EXPECT_EQ(s_calls, (std::vector<std::string>{"awake", "start"}));
}

TEST_F(SingletonTest, ASecondInstanceIsDestroyed) {
  auto manager = Returning::Instance();
  Ref<SceneObject> object = SceneObject::Create("Second");
  object->Add<Returning>();
  // The second one is destroyed within Add, before a step, and its callbacks do not run: the list
  // below holds a single awake.
  EXPECT_FALSE(object);
  Step();
  EXPECT_EQ(Returning::Instance(), manager);
  EXPECT_EQ(s_calls, (std::vector<std::string>{"awake", "start"}));
}

TEST_F(SingletonTest, IsCreatedAgainIfAllowed) {
  Returning::Instance()->Object().Destroy();
  Unique::Instance()->Object().Destroy();
  EXPECT_FALSE(Returning::HasInstance());
  EXPECT_TRUE(Returning::Instance());
  EXPECT_FALSE(Unique::Instance());
  Step();
  EXPECT_EQ(std::ranges::count(s_calls, "destroy"), 2);
  EXPECT_TRUE(Returning::HasInstance());

  // Instance no longer makes a Unique after its destruction, but one that is added by hand is
  // accepted.
  AddObject<Unique>();
  EXPECT_TRUE(Unique::Instance());
}

TEST_F(SingletonTest, IsNotMadeWhileTheGameEnds) {
  Returning::Instance();
  Program::OnQuit.Raise();
  EXPECT_FALSE(Returning::HasInstance());
  EXPECT_FALSE(Returning::Instance());
}

}  // namespace
