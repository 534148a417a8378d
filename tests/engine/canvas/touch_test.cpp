/*
 * Feeds touches, pointer moves, wheel steps and key strokes to the engine and checks what
 * canvases, buttons, scrolls and other widgets make of them. Input that is fed takes effect when
 * Program::Step runs a frame. AddButton turns the events of a button into short marks in Heard,
 * and Take hands them over and empties it, so one string shows who was reached and in which order.
 * Places count from the lower left corner, and an offset of zero lies at {270, 480}.
 */
#include <gtest/gtest.h>

#include "engine/canvas/question.h"

namespace {

// A canvas of 540 x 960 units on a screen of 540 x 960 pixels, touched by one finger.
struct TouchTest : testing::Test {
  SceneObject& Root = AddCanvas("Window", 0);
  Listener Hears;
  std::string Heard;
  ~TouchTest() override { Program::Reset(); }

  static SceneObject& AddCanvas(const char* name, int order) {
    auto& canvas = SceneObject::Create(name).Add<Canvas>();
    canvas.Order = order;
    canvas.Size = {540, 960};
    return canvas.Object();
  }
  // Sizes and places in pixels.
  static SceneObject& Place(SceneObject& parent, const char* name, vec2 offset, vec2 size) {
    auto& panel = SceneObject::Create(name, &parent).Add<Panel>();
    panel.Anchor = vec4(0.5f);
    panel.Offset = offset;
    panel.Size = size;
    return panel.Object();
  }
  // Marks what the button tells: + for down, - for up, ! for a click and ? for losing the
  // selection, so a plain tap on A reads "A+A-A! ".
  SceneObject& AddButton(SceneObject& parent, const char* name, vec2 offset, vec2 size = {100, 50}) {
    auto& object = Place(parent, name, offset, size);
    auto& button = object.Add<Button>();
    auto note = [this, &object](const char* what) { return [=, this, &object] { Heard += object.Name + what; }; };
    Hears.Listen(button.OnDown, note("+"));
    Hears.Listen(button.OnUp, note("-"));
    Hears.Listen(button.OnClick, note("! "));
    Hears.Listen(button.OnDeselect, note("? "));
    return object;
  }
  static void Touch(TouchPhase phase, vec2 position) {
    Input::Feed({.Phase = phase, .Position = position});
    Program::Step(1.0 / 60);
  }
  // Takes frames + 2 frames: one for the press, the moves in equal parts, of which the last lands
  // on the goal, and one for the release. More frames over the same way make a slower finger.
  static void Drag(vec2 from, vec2 to, int frames = 10) {
    Touch(TouchPhase::Began, from);
    for (int i = 1; i <= frames; i++)
      Touch(TouchPhase::Moved, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(frames)));
    Touch(TouchPhase::Ended, to);
  }
  std::string Take() { return std::exchange(Heard, ""); }
};

TEST_F(TouchTest, GoesToTheTopmost) {
  // Low spans x from 220 to 320 and High from 280 to 380, so 310 lies in both and 230 in Low
  // alone.
  auto& low = AddButton(Root, "Low", {0, 0});
  auto& high = AddButton(Root, "High", {60, 0});
  EXPECT_EQ(Canvas::At({310, 480}), &high);
  EXPECT_EQ(Canvas::At({230, 480}), &low);
  low.SetIndex(5);
  EXPECT_EQ(Canvas::At({310, 480}), &low);

  auto& popup = AddCanvas("Popup", 1);
  auto& over = AddButton(popup, "Over", {0, 0}, {300, 300});
  EXPECT_EQ(Canvas::At({310, 480}), &over);
  EXPECT_EQ(Canvas::AllAt({310, 480}), (std::vector{&over, &low, &high}));
  EXPECT_FALSE(Canvas::Tap(low));
  popup.Add<Group>().BlocksTouches = false;
  EXPECT_TRUE(Canvas::Tap(low));
  EXPECT_EQ(Canvas::Selected(), &low);
  popup.Get<Group>()->BlocksTouches = true;
  // A group that is not interactable still blocks: its own button does not answer, and what lies
  // below stays covered.
  popup.Get<Group>()->IsInteractable = false;
  EXPECT_FALSE(Canvas::Tap(over));
  EXPECT_FALSE(Canvas::Tap(low));
  popup.SetActive(false);
  EXPECT_TRUE(Canvas::Tap(high)) << "its middle is free";
  EXPECT_EQ(Take(), "Low+Low-Low! Low? High+High-High! ");
}

TEST_F(TouchTest, BeginsOnTheScreenButMayLeaveIt) {
  AddButton(Root, "Veil", {0, 0}, {2000, 2000});
  auto& list = Place(Root, "List", {0, 0}, {2000, 400}).Add<Scroll>();
  Place(list.Object(), "Content", {0, 0}, {2000, 800});
  const vec2 inside(1, 900), beside(-1, 900), besideList(541, 480);
  Drag(beside, beside, 1);
  Drag(beside, inside);
  EXPECT_EQ(Take(), "");
  Drag(inside, beside, 1);
  EXPECT_EQ(Take(), "Veil+Veil-Veil! ");

  // Only the pointer at 539 is on the screen, though the list lies under both. A Position of 1 is
  // the top, and the wheel must bring it lower.
  for (auto [pointer, steps] : {std::pair(besideList, 0.f), {vec2(539, 480), 1.f}}) {
    Input::FeedPointer(pointer);
    Input::FeedWheel(-1);
    Program::Step(1.0 / 60);
    Program::Step(1.0 / 60);
    EXPECT_EQ(list.Position.Get().y < 1, steps > 0);
  }
}

TEST_F(TouchTest, ReachesCanvasesInTheWorld) {
  auto& eye = SceneObject::Create("Camera");
  eye.Tag = "Main";
  eye.Add<Camera>();
  eye.SetPosition({0, 2, -10});
  auto& sign = AddCanvas("Sign", 100);
  sign.Get<Canvas>()->IsInWorld = true;
  sign.LocalScale = vec3(0.01f);  // a hundred units to the metre
  sign.SetPosition({1, 2, 0});
  sign.SetRotation(FromDegrees({0, 30, 0}));
  auto& button = AddButton(sign, "Enter", {100, 50});
  EXPECT_TRUE(Canvas::Tap(button));
  EXPECT_FALSE(Canvas::At({530, 480}));
  // This canvas has the order 0 and the sign 100, yet the one on the screen goes before the one in
  // the world.
  Place(Root, "Window", {0, 0}, {540, 960}).Add<Image>();
  EXPECT_FALSE(Canvas::Tap(button)) << "windows cover the world";
}

TEST_F(TouchTest, ADoubleTapDoesNotAnswerTheQuestionThatItOpens) {
  auto& buy = AddButton(Root, "Buy", {0, 0});
  auto& popup = AddCanvas("Popup", 1);
  AddButton(popup, "Yes", {0, 0});
  popup.SetActive(false);
  Hears.Listen(buy.Get<Button>()->OnClick, [&] { popup.SetActive(true); });
  auto tap = [] {
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) Touch(phase, {270, 480});
  };
  tap();
  // The second tap falls where Yes has just appeared and is swallowed whole: not even the
  // selection of Buy is lost, or the notes would hold "Buy? ".
  tap();
  EXPECT_EQ(Take(), "Buy+Buy-Buy! ");
  Program::Step(0.5);
  tap();
  EXPECT_EQ(Take(), "Buy? Yes+Yes-Yes! ");
}

TEST_F(TouchTest, AQuestionIsAnsweredOnceItCouldBeRead) {
  AddButton(Root, "Buy", {0, 0});
  auto& popup = AddCanvas("Popup", 1);
  auto& question = popup.Add<Question>();
  AddButton(popup, "Yes", {0, 0});
  AddButton(popup, "No", {0, -300});
  auto tapAfter = [&](double seconds, vec2 place = {270, 480}) {
    Program::Step(seconds);
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) Touch(phase, place);
    return !Take().empty();
  };
  popup.SetActive(false);
  EXPECT_TRUE(tapAfter(1));
  popup.SetActive(true);
  // These pauses add up to 2.2 seconds, so time alone does not open the question; a single quiet
  // pause of 0.7 does.
  for (double pause : {0.1, 0.3, 0.4, 0.5, 0.5, 0.4}) EXPECT_FALSE(tapAfter(pause)) << "the taps go on";
  EXPECT_TRUE(tapAfter(0.7));
  EXPECT_TRUE(tapAfter(0.1)) << "it was read";

  question.Text = "Really?";
  question.TellChanged();
  EXPECT_FALSE(tapAfter(0.4)) << "another question in the same place";
  EXPECT_FALSE(tapAfter(0.05, {270, 180})) << "nobody reads as fast as that";
  // It comes 0.2 seconds after the tap before, a pause that was too short while the taps stayed on
  // Yes, and about 0.72 after the change.
  EXPECT_TRUE(tapAfter(0.2, {270, 180})) << "the finger has moved to this answer";
}

TEST_F(TouchTest, TellsClicksFromDrags) {
  auto& area = Place(Root, "Area", {0, 0}, {300, 300});
  auto& dragged = area.Add<Touchable>();
  Hears.Listen(dragged.OnDragBegin, [&] { Heard += "begin "; });
  Hears.Listen(dragged.OnDragEnd, [&] { Heard += "end "; });
  AddButton(area, "A", {0, 0});
  AddButton(Root, "B", {0, -300});

  // The way is under 6 pixels long and still counts as a click, while the 20 pixels of the next
  // drag do not.
  Drag({270, 480}, {275, 483});
  EXPECT_EQ(Take(), "A+A-A! ");
  Drag({270, 480}, {270, 500});
  EXPECT_EQ(Take(), "A+A-begin end ") << "what is around it follows the finger";
  Drag({270, 180}, {290, 180});
  EXPECT_EQ(Take(), "A? B+B-B! ") << "nobody takes the drag";
  Drag({270, 180}, {270, 480});
  EXPECT_EQ(Take(), "B+B-") << "released elsewhere";

  Input::Feed({.Phase = TouchPhase::Began, .Position = {270, 480}});  // all within one frame
  Input::Feed({.Phase = TouchPhase::Ended, .Position = {270, 480}});
  for (int i = 0; i < 3; i++) Program::Step(1.0 / 60);
  EXPECT_EQ(Take(), "B? A+A-A! ");
}

TEST_F(TouchTest, OnlyTheFirstFingerPresses) {
  AddButton(Root, "A", {0, 0});
  AddButton(Root, "B", {0, -300});
  auto touch = [](int finger, TouchPhase phase, vec2 position) {
    Input::Feed({finger, phase, position});
    Program::Step(1.0 / 60);
  };
  const vec2 a(270, 480), b(270, 180);
  touch(0, TouchPhase::Began, a);
  touch(1, TouchPhase::Began, b);
  touch(1, TouchPhase::Ended, b);
  touch(0, TouchPhase::Ended, a);
  EXPECT_EQ(Take(), "A+A-A! ");

  touch(1, TouchPhase::Began, b);
  // Without a step of its own this release shares its frame with the next press, and both must
  // count in their order.
  Input::Feed({1, TouchPhase::Ended, b});  // two thumbs, one after the other
  touch(0, TouchPhase::Began, a);
  touch(0, TouchPhase::Ended, a);
  EXPECT_EQ(Take(), "A? B+B-B! B? A+A-A! ");
}

// A column of ten cells, each 100 high, of which 400 pixels are visible.
struct ScrollTest : TouchTest {
  // Made before List, which needs it as its parent; members are built in the order in which they
  // stand. It shows y from 280 to 680.
  SceneObject& View = Place(Root, "View", {0, 0}, {300, 400});
  SceneObject& List = SceneObject::Create("List", &View);
  // Puts ten buttons, named 0 to 9, into the list and a T around it. The frame at the end lays
  // them out, so places can be read right after.
  template <class T>
  T& Fill(StackWay way, vec2 cell) {
    auto& stack = List.Add<Stack>();
    stack.Way = way;
    stack.IsFitting = true;
    for (int i = 0; i < 10; i++) AddButton(List, std::to_string(i).c_str(), {0, 0}, cell);
    auto& scroll = View.Add<T>();
    Program::Step(1.0 / 60);
    return scroll;
  }
  static void Wait(double seconds) {
    for (; seconds > 0; seconds -= 1.0 / 60) Program::Step(1.0 / 60);
  }
};

TEST_F(ScrollTest, FollowsTheFingerAndGlidesOn) {
  auto& scroll = Fill<Scroll>(StackWay::Column, {300, 100});
  auto first = [&] { return List.Child(0)->Position().y; };
  // Ten cells make 1000, less the 400 in view. The first cell has its middle 50 below the upper
  // edge at 680.
  EXPECT_FLOAT_EQ(scroll.Range().y, 600);
  EXPECT_FLOAT_EQ(first(), 630);
  EXPECT_FALSE(Canvas::Tap(*List.Child(6))) << "clipped";

  Touch(TouchPhase::Began, {270, 400});
  for (float y = 410; y <= 500; y += 10) Touch(TouchPhase::Moved, {270, y});
  EXPECT_FLOAT_EQ(first(), 730);
  Touch(TouchPhase::Ended, {270, 500});
  Wait(3);
  EXPECT_GT(first(), 800);
  // Position.y runs from 1 at the top to 0 at the end, so 0.7 means that 180 of 600 are scrolled.
  EXPECT_LT(scroll.Position.Get().y, 0.7);
  EXPECT_EQ(Take(), "2+2-") << "no click";

  float resting = first();
  Wait(0.1);
  EXPECT_FLOAT_EQ(first(), resting);

  scroll.Position.Set({1, 1});
  Wait(0.02);
  EXPECT_FLOAT_EQ(first(), 630);
  Drag({270, 500}, {270, 300});
  Wait(0.02);
  EXPECT_LT(first(), 620) << "it stretches beyond its end";
  Wait(2);
  EXPECT_FLOAT_EQ(first(), 630);

  // 900 is beyond the range of 600 and ends at it, where the last cell has its middle at 330.
  scroll.ScrollTo({0, 900}, 0.5);
  Wait(0.6);
  EXPECT_EQ(scroll.Position.Get().y, 0);
  EXPECT_TRUE(Canvas::Tap(*List.Child(9)));
}

TEST_F(ScrollTest, RestsOnPages) {
  auto& pages = Fill<Pages>(StackWay::Row, {300, 400});
  auto middle = [&](int page) { return List.Child(page)->Position().x; };
  EXPECT_FLOAT_EQ(middle(0), 270);
  // A slow second over 200 pixels passes half a page of 300. The flick below covers only 40, but
  // in two frames.
  Drag({350, 480}, {150, 480}, 60);
  EXPECT_EQ(pages.Page.Get(), 1);
  Wait(1.5);
  EXPECT_FLOAT_EQ(middle(1), 270);
  Drag({350, 480}, {310, 480}, 2);
  EXPECT_EQ(pages.Page.Get(), 2) << "a flick";
  pages.Page.Set(9);
  Wait(2);
  EXPECT_FLOAT_EQ(middle(9), 270);
}

TEST_F(TouchTest, WidgetsTakeWhatThePlayerDoes) {
  auto& slider = Place(Root, "Volume", {0, 0}, {200, 40}).Add<Slider>();
  slider.Max = 10;
  slider.IsWhole = true;
  // The slider begins at 170, so 332 is 162 of 200, or 8.1 of 10, which becomes 8.
  Drag({200, 480}, {332, 480});
  EXPECT_EQ(slider.Value.Get(), 8);

  auto& toggle = Place(Root, "Music", {0, 100}, {100, 40}).Add<Toggle>();
  Canvas::Tap(toggle.Object());
  EXPECT_TRUE(toggle.IsOn.Get());

  auto& field = Place(Root, "Nickname", {0, 200}, {200, 40}).Add<TextField>();
  field.Limit = 4;
  Input::FeedText("unheard");
  Program::Step(1.0 / 60);
  Canvas::Tap(field.Object());
  // The limit counts characters, not bytes: "Zoë " is four of them in five bytes.
  Input::FeedText("Zo\u00eb \u00e9t\u00e9");
  Program::Step(1.0 / 60);
  EXPECT_EQ(field.Text.Get(), "Zo\u00eb ");
}

TEST_F(TouchTest, ATextIsEditedAsOnAnyDesktop) {
  auto& field = Place(Root, "Nickname", {0, 200}, {200, 40}).Add<TextField>();
  auto& label = Place(field.Object(), "Text", {0, 0}, {200, 40}).Add<Label>();
  field.Limit = 10;
  Device::SetClipboard("");
  Canvas::Tap(field.Object());
  auto text = [](const char* typed) { return Stroke{.Text = typed}; };
  auto key = [](const char* name) { return Stroke{.Key = name}; };
  auto control = [](const char* name) { return Stroke{.Key = name, .IsControl = true}; };
  auto shift = [](const char* name) { return Stroke{.Key = name, .IsShift = true}; };
  struct Case {
    std::vector<Stroke> Strokes;  // all within one frame
    std::string Shown;
  };
  // The cases share one field, and each goes on from the text, caret and selection that the last
  // one left: cutting "he" in the fifth needs the fourth. A typed < is shown with an invisible
  // character behind it, so that the label does not take it for a tag, while the field keeps the
  // plain text.
  for (auto& [strokes, shown] :
       std::vector<Case>{{{text("Ktzchen"), key("Home"), key("Right"), text("ä")}, "Kä|tzchen"},
                         {{key("Delete"), key("End"), key("Backspace")}, "Käzche|"},
                         {{control("C"), control("V")}, "Käzche|"},  // nothing is selected yet
                         {{shift("Left"), shift("Left")}, "Käzc|<color=blue>he</color>"},
                         {{control("X"), key("Left"), control("V")}, "Käzhe|c"},
                         {{control("A")}, "<color=blue>Käzhec</color>|"},
                         {{control("C"), key("Right"), control("V")}, "KäzhecKäzh|"},  // no longer than allowed
                         {{control("A"), text("🐭")}, "🐭|"},
                         {{key("Left"), key("Left"), text("<b>")}, "<\u200Bb>|🐭"}}) {
    for (auto& stroke : strokes) Input::Feed(stroke);
    Program::Step(1.0 / 60);
    EXPECT_EQ(label.Text, shown);
  }
  EXPECT_EQ(field.Text.Get(), "<b>🐭");

  Device::SetClipboard("12\n34");
  for (auto& stroke : {control("A"), control("V")}) Input::Feed(stroke);
  Program::Step(1.0 / 60);
  EXPECT_EQ(field.Text.Get(), "1234");
  // No step follows: the label changes at once, and the caret, which stood behind four characters,
  // moves to the end of the shorter text.
  field.Text.Set("5");
  EXPECT_EQ(label.Text, "5|") << "set by the game";
}

}  // namespace
