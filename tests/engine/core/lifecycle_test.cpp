/*
 * Writes down the hooks that a component gets, as the object's name and a letter, and checks their
 * order over whole frames. Noting adds to s_notes and then calls OnHook, through which a test can
 * spawn, destroy or reset in the middle of a hook. Notes hands over the text and empties it, and
 * the fixture starts and resets the program around each test.
 */
#include <gtest/gtest.h>

namespace {

std::string s_notes;
std::string Notes() { return std::exchange(s_notes, ""); }

struct Noting : Component {
  std::function<void(std::string)> OnHook = [](std::string) {};
  // The note comes first, as OnHook may destroy this object.
  void Note(const std::string& hook) {
    s_notes += Object().Name + hook + " ";
    OnHook(hook);
  }
  void Created() override { Note("C"); }
  void Enabled() override { Note("E"); }
  void Started() override { Note("S"); }
  void Frame() override { Note("F"); }
  void LateFrame() override { Note("L"); }
  void Disabled() override { Note("D"); }
  void Destroyed() override { Note("X"); }
};

struct Lifecycles : testing::Test {
  Lifecycles() {
    Program::Start("", testing::TempDir() + "lifecycles");
    Notes();
  }
  ~Lifecycles() override {
    Program::Reset();
    Notes();
  }
  Noting& Make(std::string name, SceneObject* parent = {}) { return SceneObject::Create(name, parent).Add<Noting>(); }
};

TEST_F(Lifecycles, HooksRunInTheirOrder) {
  auto& a = Make("a");
  auto& b = Make("b", &a.Object());
  EXPECT_EQ(Notes(), "aC aE bC bE ");
  Program::Step(0.1);
  EXPECT_EQ(Notes(), "aS bS aF bF aL bL ");
  a.Object().SetActive(false);
  EXPECT_EQ(Notes(), "aD bD ");
  // Made below an inactive parent, it gets no hook at all, not even Created, until the parent
  // becomes active.
  auto& c = Make("c", &a.Object());
  Program::Step(0.1);
  EXPECT_EQ(Notes(), "");
  a.Object().SetActive(true);
  EXPECT_EQ(Notes(), "cC aE bE cE ");
  b.SetEnabled(false);
  EXPECT_EQ(Notes(), "bD ");
  c.Destroy();
  Program::Step(0.1);
  EXPECT_EQ(Notes(), "aF aL cD cX ");
}

TEST_F(Lifecycles, ObjectsSpawnedInAStartHookStartLast) {
  auto& a = Make("a");
  Make("b");
  a.OnHook = [&](std::string hook) {
    if (hook == "S") Make("c");
  };
  Notes();
  Program::Step(0.1);
  // c is created at once, inside the hook of a, but starts after b, which was waiting before it.
  EXPECT_EQ(Notes(), "aS cC cE bS cS aF bF cF aL bL cL ");
}

TEST_F(Lifecycles, AnObjectDestroyedInItsHookGetsNoMoreCalls) {
  auto& a = Make("a");
  auto& b = Make("b", &a.Object());
  Ref<SceneObject> object(a.Object());
  Ref<Noting> component(b);
  Event<> event;
  b.Listen(event, [] { s_notes += "heard "; });
  a.OnHook = [&](std::string hook) {
    if (hook != "F") return;
    a.Object().Destroy();
    EXPECT_FALSE(object || component);
    event.Raise();
  };
  Program::Step(0.1);
  Notes();
  Program::Step(0.1);
  EXPECT_EQ(Notes(), "");
  EXPECT_THROW(object->SetActive(false), std::runtime_error);
}

TEST_F(Lifecycles, ResetInsideAFrameWaitsForItsEnd) {
  static Static<int> s_state;
  *s_state = 3;
  auto& a = Make("a");
  a.Object().Keep();
  // The object comes as a parameter, which the coroutine keeps; a capture would die with this
  // temporary lambda before the wait ends.
  a.StartRoutine([](Noting* self) -> Task<> {
    co_await EndOfFrame();
    self->Note("W");
  }(&a));
  a.OnHook = [&](std::string hook) {
    if (hook == "F") Program::Reset();
  };
  Notes();
  Program::Step(0.1);
  EXPECT_EQ(Notes(), "aS aF aL aW aD aX ");
  EXPECT_EQ(*s_state, 0);
}

TEST_F(Lifecycles, TweensEndWithTheirObject) {
  auto& a = Make("a").Object();
  bool hasEnded = false;
  auto move = a.MoveTo({2, 0, 0}, 1).Delay(0.5).OnEnd([&] { hasEnded = true; });
  a.SetPosition({1, 0, 0});
  for (int i = 0; i < 11; i++) Program::Step(0.1);
  // Three quarters of the way from 1 to 2. From the place before SetPosition it would be 1.5, so
  // the start is not yet fixed when MoveTo is called.
  EXPECT_NEAR(a.Position().x, 1.75f, 0.01f);
  a.Destroy();
  Program::Step(0.1);
  EXPECT_FALSE(move);
  EXPECT_FALSE(hasEnded);
}

}  // namespace
