/*
 * Plays presses, touches and expectations against a window built by hand. A press looks for what a
 * finger would reach and throws with the reason when something is in the way. A script read from a
 * file is carried on by its Step with the time passed, and it puts the number of the script line
 * in front of such a message.
 */
#include <gtest/gtest.h>

namespace {

struct PlayScriptTest : testing::Test {
  SceneObject& Home = AddWindow("Home", 0);
  SceneObject& Counter = AddElement(AddElement(Home, "Top"), "Coin");
  Label& Amount = AddElement(Counter, "Amount").Add<Label>();
  Button& Phone = AddElement(Home, "PhoneButton").Add<Button>();
  Listener Hears;
  ~PlayScriptTest() override { Program::Reset(); }

  static SceneObject& AddWindow(const char* name, int order) {
    auto& canvas = SceneObject::Create(name).Add<Canvas>();
    canvas.Order = order;
    return canvas.Object();
  }
  static SceneObject& AddElement(SceneObject& parent, const char* name) {
    return SceneObject::Create(name, &parent).Add<Panel>().Object();
  }
  static std::string ProblemOf(const std::function<void()>& action) {
    try {
      action();
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  }
};

TEST_F(PlayScriptTest, PressesWhatAFingerReaches) {
  Hears.Listen(Phone.OnClick, [&] { Amount.Text = "<b>120</b>"; });
  PlayScript::Press("Home/PhoneButton");
  PlayScript::Expect("Home/Coin", "120");
  // The text is compared whole and without markup: 12 is a part of 120 but does not match.
  EXPECT_EQ(ProblemOf([] { PlayScript::Expect("Home/Coin", "12"); }), "Home/Coin shows '120', not '12'");

  auto press = [] { PlayScript::Press("Home/PhoneButton"); };
  auto& popup = AddWindow("Popup", 5);
  AddElement(popup, "Dim").Add<Image>();
  EXPECT_EQ(ProblemOf(press), "Home/PhoneButton cannot be pressed: it is covered by Popup/Dim");
  popup.Destroy();
  Phone.IsInteractable = false;
  EXPECT_EQ(ProblemOf(press), "Home/PhoneButton cannot be pressed: Home/PhoneButton cannot be used now");
  // The button stays unusable from here on, and later off the screen too, so these checks also fix
  // which reason is told first: an inactive parent, then the place, then the state.
  Phone.Object().Get<Panel>()->Offset = {2000, 0};
  EXPECT_EQ(ProblemOf(press), "Home/PhoneButton cannot be pressed: it lies off the screen");
  Home.SetActive(false);
  EXPECT_EQ(ProblemOf(press), "Home/PhoneButton cannot be pressed: Home is not active");
  EXPECT_EQ(ProblemOf([] { PlayScript::Press("Home/Radio"); }), "there is no object Home/Radio");
}

TEST_F(PlayScriptTest, TouchesWhatStandsOnTheFloor) {
  auto& eye = SceneObject::Create("Camera");
  eye.Tag = "Main";
  eye.Add<Camera>();
  auto& tower = SceneObject::Create("Tower");
  tower.SetPosition({0, 0, 20});
  tower.Add<TouchBox>();
  auto press = [] { PlayScript::Press("Tower"); };
  // The tower is straight ahead of the camera, where the button lies on the screen, and the canvas
  // takes a touch before the floor does.
  EXPECT_EQ(ProblemOf(press), "Tower cannot be pressed: it is covered by Home/PhoneButton");
  Home.SetActive(false);
  press();
  Program::Step(0.1);
  ASSERT_EQ(Input::Touches().size(), 1);
  EXPECT_EQ(TouchBox::Pick(Camera::Main()->ScreenRay(Input::Touches()[0].Position)), &tower);
}

TEST_F(PlayScriptTest, PlaysItsLinesInTime) {
  auto file = testing::TempDir() + "lines.txt";
  Files::Write(file, "# a comment\npress Home/PhoneButton\nwait 1\ntouch 270 480\nexpect Home/Coin 3\n");
  int clicks = 0;
  Hears.Listen(Phone.OnClick, [&] { Amount.Text = std::to_string(++clicks); });
  PlayScript script(file);
  auto play = [&](int frames) {
    for (int i = 0; i < frames; i++) {
      Program::Step(1.0 / 30);
      if (!script.Step(1.0 / 30)) return false;
    }
    return true;
  };
  EXPECT_TRUE(play(30));
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(ProblemOf([&] { play(30); }), "script line 5: expect: Home/Coin shows '2', not '3'");
}

TEST_F(PlayScriptTest, AwaitsWhatIsCoveredOrNotThereYet) {
  auto file = testing::TempDir() + "await.txt";
  Files::Write(file, "await Home/PhoneButton\npress Home/PhoneButton\nawait Home/Radio\n");
  int clicks = 0;
  Hears.Listen(Phone.OnClick, [&] { clicks++; });
  auto& popup = AddWindow("Popup", 5);
  AddElement(popup, "Dim").Add<Image>();
  PlayScript script(file);
  auto play = [&](int seconds) {
    for (int i = 0; i < seconds * 10; i++) script.Step(0.1);
  };
  // The await outlasts 20 seconds under the popup, so its limit is longer, and the 61 seconds
  // below go past it.
  play(20);
  EXPECT_EQ(clicks, 0);
  popup.Destroy();
  play(2);
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(ProblemOf([&] { play(61); }), "script line 3: await: there is no object Home/Radio");
}

}  // namespace
