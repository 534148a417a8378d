/*
 * Tests the window stack in three ways: with random steps checked against fixed rules, with chosen
 * stacks on which the back key is pressed, and with questions that get covered or closed.
 * RandomWindows repeats one cycle: Step does something, ExpectWhole checks the stack at once and
 * again after a wait, and ExpectWayHome finally lets all settle and closes it. Listeners keep
 * their own account of the focus and the current window, which the checks compare with the stack.
 * After adds the latest steps to failure messages.
 */
#include <gtest/gtest.h>

#include <random>

#include "game/app/scenes/scene_control.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "tests/simulated_player.h"

namespace {

// Does random things that the player and the game can do to windows. The stack must be consistent after each step.
class RandomWindows {
 public:
  // Goes to the home screen before it listens, so nothing from the way there is counted. The seed
  // decides all throws of the dice, so a failed run can be repeated with the same number.
  explicit RandomWindows(unsigned seed) : _dice(seed), _player(_game) {
    _game.Boot();
    _player.PlayToHome(1);
    _hears.Listen(Program::OnQuit, [this] { _isOver = true; });
    // An error in the log becomes a test failure, which IsOver sees, so the run stops close to the
    // step that caused it.
    _hears.Listen(Log::OnWritten, [this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) ADD_FAILURE() << text << After();
    });
    _hears.Listen(UINavigation::OnCurrentWindowChanged, [this](WindowName name) { _told = name; });
    for (auto name : WindowContextContainer::Instance()->ValidWindows()) {
      auto window = UIWindow::Get(name);
      if (window->VisibleOnAwake) continue;  // lies over all others and is never on the stack
      _windows.push_back(window);
      // An earlier handler may have opened the next window already, such as a hint.
      _hears.Listen(window->OnFocus, [this, name] {
        if (UINavigation::IsCurrent(name)) _focused.insert(name);
      });
      _hears.Listen(window->OnDefocus, [this, name] { _focused.erase(name); });
    }
    // Home got its focus before the listeners were there, so it is entered by hand.
    _focused = {WindowName::Home};
  }

  void Play(int steps) {
    for (int i = 0; i < steps && !IsOver(); i++) {
      if (i == steps / 2) SceneControl::ReloadCurrentCafeScene();  // everything else goes on
      _steps.push_back(Step());
      // Two of the six waits are zero, so after about a third of the steps the next one follows
      // with no time between, in the middle of whatever has just begun.
      constexpr double waits[] = {0, 0, 0.03, 0.07, 0.2, 0.5};  // within fades and after them
      // Asked anew after the step and after the wait, since either can quit the game or fail.
      if (!IsOver()) ExpectWhole();
      _game.RunSeconds(waits[Any(6)]);
      if (!IsOver()) ExpectWhole();
    }
  }

  // Waits up to 30 seconds for a scene change and then for the fades, because a closed window can
  // remain active while it fades out. After that, whatever is not on the stack must be inactive,
  // and closing the rest must leave Home on top and shown.
  void ExpectWayHome() {
    for (int i = 0; i < 30 && SceneControl::IsSceneMoving(); i++) _game.RunSeconds(1);
    if (IsOver()) return;
    EXPECT_FALSE(SceneControl::IsSceneMoving()) << After();
    _game.RunSeconds(2.5);  // the longest fade
    for (auto& window : _windows)
      if (window != UINavigation::Current() && !UINavigation::ContainsWindow(window->WindowName))
        EXPECT_FALSE(window->Object().IsActive()) << EnumName(window->WindowName) << " is closed" << After();
    UINavigation::PopAll();
    UINavigation::ClosePhone();
    _game.RunSeconds(1);
    EXPECT_EQ(_player.TopWindow(), "Home") << After();
    EXPECT_TRUE(UINavigation::Current()->IsShown());
  }

 private:
  bool IsOver() const { return _isOver || testing::Test::HasFailure(); }
  // Gives 0 to count - 1, so count must be above zero.
  int Any(int count) { return static_cast<int>(_dice() % static_cast<unsigned>(count)); }
  WindowName AnyWindow() { return _windows[Any(static_cast<int>(_windows.size()))]->WindowName; }

  // Does one thing and returns its description for After. The window is drawn first, even for
  // steps that do not use it. Of the 16 numbers, 12 to 15 fall to the default, so a quarter of the
  // steps push a window; 3 in 16 touch the screen and 2 in 16 press the back key.
  std::string Step() {
    auto name = AnyWindow();
    switch (Any(16)) {
      case 0:
        UINavigation::Pop();
        return "pop";
      case 1:
        UINavigation::PopUntil(name);
        return "pop until " + EnumName(name);
      case 2:
        UINavigation::PopWhile(name);
        return "pop while " + EnumName(name);
      case 3:
        UINavigation::PushToTop(name);
        return "push to the top " + EnumName(name);
      case 4:
        UINavigation::OpenPhone(Any(2));
        return "open phone";
      case 5:
        UINavigation::ClosePhone();
        return "close phone";
      case 6:
        ContextControl::OpenConfirmPopup({.Title = "Question", .Text = "Go on?", .HasCancel = Any(2) > 0});
        return "ask";
      case 7:
      case 8:
        Input::FeedKey("Escape");
        return "back";
      case 9:
      case 10:
      case 11: {
        vec2 point(Any(540), Any(960));
        PlayScript::Touch(point);
        return fmt::format("touch {} {}", point.x, point.y);
      }
      default: {
        // Asked before the push, which changes the answer: a window that is already open must be
        // refused with null, and any other must be opened.
        bool isOpen = UINavigation::ContainsWindow(name);
        auto pushed = UINavigation::Push(name, {.HidesBefore = Any(3) == 0,
                                                .KeepsBeforeInteractable = Any(3) == 0,
                                                .Duration = Any(2) * 0.3f,
                                                .IsImmediate = Any(4) == 0});
        EXPECT_EQ(pushed != nullptr, !isOpen) << After();
        return "push " + EnumName(name);
      }
    }
  }

  void ExpectWhole() {
    auto top = UINavigation::Current();
    int below = 0;
    std::set<UIWindow*> open;
    for (auto& window : UINavigation::WindowStack()) {
      EXPECT_TRUE(open.insert(window.Get()).second) << EnumName(window->WindowName) << " is open twice" << After();
      int order = window->Object().Get<Canvas>()->Order;
      // Orders must rise from the bottom to the top, such as 10, 20, 30. A window with a fixed
      // order is excused and leaves the mark alone: in 10, 500 (fixed), 20 the last is compared
      // with 10 and passes.
      EXPECT_TRUE(order > below || window->FixedOrder) << EnumName(window->WindowName) << " lies too low" << After();
      if (!window->FixedOrder) below = order;
    }
    for (auto& window : _windows) {
      bool isTop = window == top, isOpen = open.contains(window.Get());
      auto what = EnumName(window->WindowName) + (isTop    ? ", the top one,"
                                                  : isOpen ? ", an open one,"
                                                           : ", a closed one,");
      // The set comes from focus events alone, so an event that is missing, doubled for two
      // windows or sent to the wrong one shows up here.
      EXPECT_EQ(_focused.contains(window->WindowName), isTop) << what << " has the focus or not" << After();
      if (!isOpen && window->WindowName == WindowName::Connection) continue;  // requests show it beside the stack
      // Windows that are open below the top are left out, here and for touches: whether they stay
      // visible or usable depends on the options with which the next one was pushed.
      if (isTop || !isOpen) EXPECT_EQ(window->IsHidden(), !isTop) << what << " hides or not" << After();
      if ((isTop || !isOpen) && !window->IgnoresInteractable)
        EXPECT_EQ(window->Object().Get<Group>()->IsInteractable, isTop) << what << " takes touches or not" << After();
    }
    if (top) EXPECT_EQ(_told, top->WindowName) << After();
  }

  std::string After() const {
    std::string text = " after:";
    // Begins at the eighth step from the end: at index 12 of 20 steps, at 0 of 5. The minimum
    // keeps the unsigned subtraction from wrapping around.
    for (size_t i = _steps.size() - std::min<size_t>(_steps.size(), 8); i < _steps.size(); i++)
      text += " " + _steps[i] + ";";
    return text;
  }

  std::mt19937 _dice;
  TestGame _game;
  SimulatedPlayer _player;
  std::vector<Ref<UIWindow>> _windows;
  // A set and not a single name, so that two windows with the focus at once can be noticed.
  std::set<WindowName> _focused;
  WindowName _told = WindowName::Home;
  std::vector<std::string> _steps;
  bool _isOver = false;
  // Members are destroyed in reverse order, so this goes first, while the fields that its handlers
  // write to still exist.
  Listener _hears;
};

TEST(WindowStackTest, StaysConsistentAfterRandomSteps) {
  for (unsigned seed = 1; seed <= 6 && !HasFailure(); seed++) {
    SCOPED_TRACE(fmt::format("seed {}", seed));
    RandomWindows windows(seed);
    windows.Play(300);
    windows.ExpectWayHome();
  }
}

TEST(WindowStackTest, EachWindowDecidesWhatTheBackKeyDoes) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome(1);
  struct Case {
    std::vector<WindowName> OverHome;
    const char* TopAfterwards;
  };
  using enum WindowName;
  // The windows are pushed in the order written, and back is pressed once. From Worker it leads to
  // Main, but from Main it passes the phone and ends at Home. World goes home over Setting, yet
  // stays when Connection is open.
  for (auto& [overHome, topAfterwards] : std::vector<Case>{{{Phone, Main, Worker}, "Main"},
                                                           {{Phone, Main}, "Home"},
                                                           {{FocusMode, WorkerInvite}, "Home"},
                                                           {{Setting, World}, "Home"},
                                                           {{Setting, UnderConstruction}, "Home"},
                                                           {{Connection, World}, "World"}}) {
    for (auto window : overHome) UINavigation::Push(window);
    game.PressBack();
    EXPECT_EQ(SimulatedPlayer::TopWindow(), topAfterwards) << EnumName(overHome.back());
    UINavigation::PopUntil(Home);
  }
}

TEST(WindowStackTest, AQuestionIsVisibleAndAlwaysAnswered) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome(1);
  Listener hears;
  std::string answers;
  // Asks with the name as the text and adds the answer under that name. The handler outlives this
  // call, so it copies the name, while answers belongs to the test.
  auto ask = [&](const char* name, ConfirmPopup popup) {
    popup.Text = name;
    hears.Listen(ContextControl::OpenConfirmPopup(popup),
                 [&answers, name](bool isYes) { answers += fmt::format("{}:{} ", name, isYes); });
    game.RunSeconds(0.3);
    game.Expect("Confirm", name);
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Confirm)) << name;
  };
  ask("one", {});
  ASSERT_TRUE(UINavigation::Push(WindowName::Setting));
  ask("two", {.HasCancel = true, .Otherwise = true});
  EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::Setting)) << "what covered it stays";
  Input::FeedKey("Escape");
  game.RunSeconds(0.3);
  // The first question was answered with false without a press, once the second had been asked.
  // The back key gave the second its Otherwise, which is true.
  EXPECT_EQ(answers, "one:false two:true ") << "the back key has closed it";
  ask("three", {});
  Input::FeedKey("Escape");
  game.RunSeconds(0.3);
  // Without a cancel button the back key gives no answer, so the third question is still there to
  // be confirmed; the fourth gets false when all windows are popped.
  game.Press("Confirm/Buttons/Confirm");
  ask("four", {});
  UINavigation::PopAll();
  game.RunSeconds(0.3);
  EXPECT_EQ(answers, "one:false two:true three:true four:false ");

  ask("the end", {.IsDeadEnd = true});
  // This later question must not replace the dead end, and neither closing everything nor pushing
  // another window may remove it from the top.
  ContextControl::OpenConfirmPopup({.Text = "later"});
  for (auto& cover :
       {Action([] { UINavigation::PopAll(); }), Action([] { UINavigation::Push(WindowName::Setting); })}) {
    cover();
    game.RunSeconds(0.3);
    game.Expect("Confirm", "the end");
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Confirm)) << "a dead end waits for its button";
  }
}

}  // namespace
