/*
 * Drives UI components with simulated touches and time, and compares what they show or report with
 * fixed numbers. The fixture gives a test a fresh canvas, places panels around the centre of their
 * parent, puts a finger on the centre of the screen and steps the program in hundredths of a
 * second. Several tests run a table of cases against one object, so a case starts from the state
 * that the one before has left, and the order of the rows matters. The last two tests boot a whole
 * game instead.
 */
#include <gtest/gtest.h>

#include "game/devtools/gallery/gestures.h"
#include "game/ui/components/auto_faded_canvas_group.h"
#include "game/ui/components/auto_slidable_cell.h"
#include "game/ui/components/button_hold_command.h"
#include "game/ui/components/by_flag.h"
#include "game/ui/components/countdown.h"
#include "game/ui/components/gray_scaler.h"
#include "game/ui/components/named_item_list.h"
#include "game/ui/components/scroll_rect_position_setter.h"
#include "game/ui/components/ui_progressbar.h"
#include "game/ui/ui_navigation.h"
#include "tests/engine/scene/own_content.h"
#include "tests/foundation/foundation_test.h"
#include "tests/simulated_player.h"

namespace {

struct ComponentsTest : FoundationTest {
  SceneObject& Root = SceneObject::Create("Window").Add<Canvas>().Object();

  // All four anchor values are one half, so the panel lies around the centre of its parent, where
  // Touch puts the finger. A panel placed later in the same parent lies over the earlier ones.
  static SceneObject& Place(SceneObject& parent, const char* name, vec2 size) {
    auto& panel = SceneObject::Create(name, &parent).Add<Panel>();
    panel.Anchor = vec4(0.5f);
    panel.Size = size;
    return panel.Object();
  }
  // The step after the feed lets the program handle this phase before the next one arrives. It
  // also counts as 0.01 seconds of holding.
  static void Touch(TouchPhase phase) {
    Input::Feed({.Phase = phase, .Position = Screen::Size() / 2.f});
    Program::Step(0.01);
  }
  // Rounds to the nearest frame, because products such as 0.29 * 100 come out slightly below 29
  // and would lose a frame if they were cut. Zero seconds run no frame.
  static void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 100); i++) Program::Step(0.01);
  }
};

TEST_F(ComponentsTest, AHeldButtonRepeatsFasterUntilItIsReleasedOrCovered) {
  auto& object = Place(Root, "Button", {400, 200});
  object.Add<Button>();
  auto& command = object.Add<ButtonHoldCommand>();
  Listener hears;
  int calls = 0;
  hears.Listen(command.OnRepeat, [&] { calls++; });
  Touch(TouchPhase::Began);
  EXPECT_EQ(calls, 1);
  // One call comes with the touch and three more in the first half second, about 6 a second. More
  // than 26 after another 2 seconds means at least 23 new ones, over 11 a second, so the pace has
  // risen.
  Run(0.5);
  EXPECT_EQ(calls, 4);
  Run(2);
  EXPECT_GT(calls, 26);
  Touch(TouchPhase::Ended);
  int released = calls;
  Run(1);
  EXPECT_EQ(calls, released);

  Touch(TouchPhase::Began);
  // The popup covers the button under a finger that is still down. The one call beyond the old
  // count is the one that came with the touch.
  Place(Root, "Popup", {900, 900}).Add<Button>();
  Run(1);
  EXPECT_EQ(calls, released + 1);
}

TEST_F(ComponentsTest, AHoldButtonWithAGaugeNeedsALongTouch) {
  auto& object = Place(Root, "Button", {400, 200});
  object.Add<Button>();
  auto& gauge = Place(object, "Gauge", {400, 20}).Add<Image>();
  auto& command = object.Add<ButtonHoldWithGaugeCommand>();
  Listener hears;
  int calls = 0;
  hears.Listen(command.OnHeld, [&] { calls++; });
  struct Case {
    double Held;
    float Fill;
    int Calls;
  };
  // The fills fit a gauge that starts a quarter of a second after the touch and takes one second:
  // 0.75 - 0.25 = 0.5 and 1.2 - 0.25 = 0.95. It is full at 1.25, so 1.4 seconds give a call, and 3
  // seconds still give just one.
  for (auto [held, fill, expected] : {Case{0.2, 0, 0}, {0.75, 0.5f, 0}, {1.2, 0.95f, 0}, {1.4, 0, 1}, {3, 0, 1}}) {
    calls = 0;
    Touch(TouchPhase::Began);
    Run(held);
    // A hidden gauge counts as empty, whatever its Fill says.
    EXPECT_NEAR(gauge.Object().IsActive() ? gauge.Fill : 0, fill, 0.05f) << held;
    Touch(TouchPhase::Ended);
    EXPECT_FALSE(gauge.Object().IsActive()) << held;
    // A call that came late, after the finger was lifted, would show up in this second.
    Run(1);
    EXPECT_EQ(calls, expected) << held;
  }
}

TEST_F(ComponentsTest, ThreeQuickTouchesAreOneDoubleClick) {
  auto& object = Place(Root, "Button", {400, 200});
  object.Add<Button>();
  Listener hears;
  int calls = 0;
  hears.Listen(object.Add<DoubleClickCommand>().OnDoubleClick, [&] { calls++; });
  // Three touches take six frames, 0.06 seconds. The second click completes the pair and must be
  // used up by it, or the third would make another pair with it.
  for (int i = 0; i < 3; i++) {
    Touch(TouchPhase::Began);
    Touch(TouchPhase::Ended);
  }
  EXPECT_EQ(calls, 1);
}

TEST_F(ComponentsTest, ABarGlidesAndThenFillsItsLastStretch) {
  auto& object = Place(Root, "Bar", {200, 20});
  auto& fill = Place(object, "Fill", {200, 20}).Add<Image>();
  auto& additional = Place(object, "AdditionalFill", {200, 20}).Add<Image>();
  auto& bar = object.Add<UIProgressbar>();
  bar.UpdateProgress(0.95f);
  Run(0.1);
  EXPECT_GT(fill.Fill, 0);
  EXPECT_LT(fill.Fill, 0.9f);
  // Until the progress reaches its stretch, the additional fill stays at a plain 0, without the
  // share for the round ends.
  EXPECT_EQ(additional.Fill, 0);
  Run(1);
  // The ends take 10 / 200 = 0.05 of the bar and the progress fills the rest: 0.05 + 0.95 * 0.95 =
  // 0.9525. By the same sum the additional fill of 0.525 is 0.05 + 0.95 * 0.5, half of its
  // stretch.
  EXPECT_FLOAT_EQ(fill.Fill, 0.9525f) << "the round ends, 10 of 200, always show";
  EXPECT_NEAR(additional.Fill, 0.525f, 0.001f);

  // With equal limits the share of the stretch would be a division by zero. Progress above 1 has
  // to stop at a full bar.
  bar.AdditionalFillMax = bar.AdditionalFillMin;
  bar.UpdateProgress(1.7f);
  Run(1);
  EXPECT_EQ(fill.Fill, 1);
  EXPECT_EQ(additional.Fill, 1) << "a stretch without a length is full above its start";
  // No frame runs before the check, so a bar set below zero is empty at once instead of gliding
  // down.
  bar.UpdateProgress(-0.2f);
  EXPECT_EQ(fill.Fill, 0);
}

TEST_F(ComponentsTest, AGrayCardTurnsItsChildrenGray) {
  auto& card = Place(Root, "Card", {400, 200}).Add<Image>();
  auto& title = Place(card.Object(), "Title", {400, 60}).Add<Label>();
  auto& scaler = card.Object().Add<GrayScaler>();
  for (bool isGray : {true, false}) {
    scaler.IsGray = isGray;
    // The flag must be set before this call, which passes it on to the materials of the card and
    // its child; no frame runs before the check. Going back to false shows that the gray can be
    // undone.
    scaler.Changed();
    for (Visual* shown : std::initializer_list<Visual*>{&card, &title})
      EXPECT_EQ(shown->Materials.at(0).Values["_Grayscale"].x, isGray);
  }
}

TEST_F(ComponentsTest, AFlagGlidesBetweenItsTwoSizes) {
  auto& object = Place(Root, "Drawer", {0, 0});
  auto& drawer = object.Add<ByFlag>();
  drawer.ActivatedSize = vec2(600, 400);
  drawer.DeactivatedSize = vec2(600, 80);
  auto& size = object.Get<Panel>()->Size;
  struct Case {
    bool IsOpen;
    double Wait;
    float From, To;
  };
  // The rows follow one drawer through time. The first flag takes hold without a frame, at 80.
  // Opening is still under way after 0.05 seconds; closing then turns around from there, so the
  // height is strictly between the ends again. A full second reaches 400 exactly.
  for (auto [isOpen, wait, from, to] :
       {Case{false, 0, 80, 80}, {true, 0.05, 100, 300}, {false, 0.05, 81, 299}, {true, 1, 400, 400}}) {
    drawer.Flag(isOpen);
    Run(wait);
    float height = size.y;
    EXPECT_TRUE(height >= from && height <= to) << height << " is not within " << from << " and " << to;
    Run(0.02);
  }
}

TEST_F(ComponentsTest, APanelShowsForAWhile) {
  auto& object = Place(Root, "Hint", {400, 100});
  auto& group = object.Add<Group>();
  object.Add<AutoFadedCanvasGroup>();
  // The waits add up to 0.5, 1.5, 4.9 and 5.5 seconds. That fits one second of fading in, full
  // sight until 5, and one second of fading out. The group takes input only at full alpha.
  for (auto [wait, alpha] : {std::pair(0.5, 0.5f), {1, 1}, {3.4, 1}, {0.6, 0.5f}}) {
    Run(wait);
    EXPECT_NEAR(group.Alpha, alpha, 0.03f);
    EXPECT_EQ(group.IsInteractable, alpha == 1);
  }
  object.Get<AutoFadedCanvasGroup>()->Refresh();
  Run(1);
  EXPECT_EQ(group.Alpha, 1) << "asked for again while it faded";
  // Seven seconds after Refresh the whole course of about six is over, and the object has switched
  // itself off.
  Run(6);
  EXPECT_FALSE(object.IsActive());
}

TEST_F(ComponentsTest, AWindowPlaysItsEffectsAndReportsOnceThatItHasClosed) {
  auto& window = Root.Add<UIContainer>();
  auto& effect = Place(Root, "Panel", {400, 100}).Add<Feedback>();
  window.Feedbacks = {{VisibleState::Hiding, effect, false}};
  Listener hears;
  int closes = 0;
  hears.Listen(window.NextDequeue(), [&] { closes++; });
  window.Show();
  Run(0.05);
  // Half the alpha after 0.05 seconds means a fade of about a tenth of a second, in which one
  // frame is worth about 0.1. The tolerance allows for one frame more or less.
  EXPECT_NEAR(Root.Get<Group>()->Alpha, 0.5f, 0.11f);
  EXPECT_FALSE(effect.IsReversed);
  // No frame runs between Hide and the next Show, so the closing is broken off half way and must
  // not be reported.
  window.Hide(true);
  EXPECT_TRUE(effect.IsReversed && window.InTransition());
  window.Show();
  Run(0.3);
  EXPECT_EQ(closes, 0) << "it was shown again before it had closed";
  // The second call finds the window already closing or closed and must not add a report.
  for (int i = 0; i < 2; i++) window.HideImmediate(true);
  Run(0.1);
  EXPECT_EQ(closes, 1);
}

TEST_F(ComponentsTest, ASwipeSlidesACellAsideAndBack) {
  auto& cell = Place(Root, "Cell", {800, 400}).Add<AutoSlidableCell>();
  cell.SlideVector = vec3(-200, 0, 0);
  Listener hears;
  std::string heard;
  hears.Listen(cell.OnSlideIn, [&] { heard += "in "; });
  hears.Listen(cell.OnSlideOut, [&] { heard += "out "; });
  // The finger travels in two moves and lifts where the second one ended. The 1.2 seconds
  // afterwards let the cell come to rest, so its position can be compared exactly.
  auto swipe = [](vec2 way) {
    auto from = Screen::Size() / 2.f;
    for (auto [phase, part] : {std::pair(TouchPhase::Began, 0.f),
                               {TouchPhase::Moved, 0.5f},
                               {TouchPhase::Moved, 1},
                               {TouchPhase::Ended, 1}}) {
      Input::Feed({.Phase = phase, .Position = from + way * part});
      Program::Step(0.01);
    }
    Run(1.2);
  };
  // 20 pixels are too short and an upright swipe goes the wrong way, so both leave the cell at 0.
  // A swipe of 150 moves it by the whole SlideVector, to -200, not by the way of the finger.
  // Repeating it changes nothing.
  for (auto [way, x] : {std::pair(vec2(-20, 0), 0),
                        {vec2(0, -150), 0},
                        {vec2(-150, 0), -200},
                        {vec2(-150, 0), -200},
                        {vec2(150, 0), 0}}) {
    swipe(way);
    EXPECT_EQ(cell.Object().LocalPosition.x, x) << way.x << " " << way.y;
  }
  // Five swipes give two reports: "in" for the move to SlideVector and "out" for the way back.
  EXPECT_EQ(heard, "in out ");
}

struct KindContext : Context {
  std::string Kind;
  explicit KindContext(std::string kind) : Kind(kind) {}
};
// The list gets the field just by its name, through TemplateBy, so Kind has to be listed here.
FIELDS(KindContext, Kind)

TEST_F(ComponentsTest, ItemsChooseTheirTemplates) {
  OwnContent content(
      {{"windows/Big.xml", "<template name='Big'/>"}, {"windows/Small.xml", "<template name='Small'/>"}});
  auto& list = SceneObject::Create("List").Add<NamedItemList>();
  list.Templates = {Assets::Get<Template>("Big"), Assets::Get<Template>("Small")};
  list.TemplateBy = "Kind";
  Collection<KindContext> kinds;
  // The empty kind matches no template and gets no child, so three items make two children. They
  // stand in the order of the items, not of Templates.
  for (auto kind : {"Small", "", "Big"}) kinds.Add(Make<KindContext>(kind));
  list.Items({&kinds});
  list.Fill();
  ASSERT_EQ(list.Object().ChildCount(), 2);
  EXPECT_EQ(list.Object().Child(0)->Name, "Small");
  EXPECT_EQ(list.Object().Child(1)->Name, "Big");
}

TEST_F(ComponentsTest, AListScrollsToACellAsFarAsItCanAndOpensAtItsStart) {
  auto& view = Place(Root, "View", {400, 400});
  auto& scroll = view.Add<Scroll>();
  auto& list = Place(view, "List", {400, 1000});
  list.Add<Stack>();
  for (int i = 0; i < 10; i++) Place(list, "Cell", {400, 100});
  auto& setter = view.Add<ScrollRectPositionSetter>();
  // The list is 1000 high in a view of 400, so 600 can be scrolled, and 1 is the top. Cell 3
  // starts at 300: 1 - 300 / 600 = 0.5. Cell 9 would need 900 and stops at the end, 0. There is no
  // cell 10, and the list stays at the top, where cell 0 put it.
  for (auto [cell, position] : {std::pair(3, 0.5f), {9, 0}, {0, 1}, {10, 1}, {4, 1 / 3.f}}) {
    setter.MoveToCell(cell);
    Run(1);
    EXPECT_NEAR(scroll.Position.Get().y, position, 0.01f) << cell;
  }
  view.SetActive(false);
  view.SetActive(true);
  Run(0.1);
  EXPECT_EQ(scroll.Position.Get().y, 1);
}

TEST(CountdownTest, WritesTimesInEachForm) {
  TestGame game;
  game.Boot();
  using enum DurationUnit;
  // Smaller units are cut off, not rounded. 90061 seconds are 1 day, 1 hour, 1 minute and 1
  // second; HMS has no days, so it counts 25 hours. One changes to minutes and seconds below an
  // hour, Two gives an empty text for 0, and negative times count as 0.
  for (auto& [seconds, unit, text] :
       std::initializer_list<std::tuple<int, DurationUnit, const char*>>{{93600, Two, "1d 2h"},
                                                                         {3660, Two, "1h 1m"},
                                                                         {59, Two, "0m 59s"},
                                                                         {0, Two, ""},
                                                                         {90061, One, "1d"},
                                                                         {7261, One, "2h"},
                                                                         {125, One, "02:05"},
                                                                         {90061, DHMS, "01:01:01:01"},
                                                                         {90061, HMS, "25:01:01"},
                                                                         {3725, MS, "62:05"},
                                                                         {-5, HMS, "0:00:00"}})
    EXPECT_EQ(Countdown::TextOf(seconds, unit), text);
}

TEST(ClickCommandTest, ButtonsVibrateAndNudgeThePhone) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome(1);
  UINavigation::OpenPhone();
  game.RunSeconds(0.5);
  // Listening starts after the phone has opened, so pulses on the way there are not counted.
  Listener hears;
  int pulses = 0;
  hears.Listen(Haptics::OnPlayed, [&] { pulses++; });
  game.Press("Main/Level");
  EXPECT_EQ(pulses, 1);
  auto frame = UIWindow::Get(WindowName::Phone)->Object().Find("Frame");
  EXPECT_LT(frame->LocalPosition.x, 0) << "towards the upper left";
  EXPECT_GT(frame->LocalPosition.y, 0);
  // The nudge is brief: half a second later the frame must be back at exactly zero, or repeated
  // presses would shift it further and further.
  game.RunSeconds(0.5);
  EXPECT_EQ(frame->LocalPosition, vec3(0));
}

}  // namespace
