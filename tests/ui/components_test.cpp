#include <gtest/gtest.h>

#include "game/ui/components/button_hold_command.h"
#include "game/ui/components/click_commands.h"
#include "game/ui/components/named_item_list.h"
#include "game/ui/components/scroll_position.h"
#include "game/ui/components/ui_progressbar.h"
#include "tests/scene/own_content.h"

namespace {

struct ComponentsTest : testing::Test {
  SceneObject& Root = SceneObject::Create("Window").Add<Canvas>().Object();
  ~ComponentsTest() override { Program::Reset(); }

  static SceneObject& Place(SceneObject& parent, const char* name, vec2 size) {
    auto& panel = SceneObject::Create(name, &parent).Add<Panel>();
    panel.Anchor = vec4(0.5f);
    panel.Size = size;
    return panel.Object();
  }
  static void Touch(TouchPhase phase) {
    Input::Feed({.Phase = phase, .Position = Screen::Size() / 2.f});
    Program::Step(0.01);
  }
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
  Run(0.5);
  EXPECT_EQ(calls, 4);
  Run(2);
  EXPECT_GT(calls, 26);
  Touch(TouchPhase::Ended);
  int released = calls;
  Run(1);
  EXPECT_EQ(calls, released);

  Touch(TouchPhase::Began);
  Place(Root, "Popup", {900, 900}).Add<Button>();
  Run(1);
  EXPECT_EQ(calls, released + 1);
}

TEST_F(ComponentsTest, WhatCannotBeUndoneWantsALongTouch) {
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
  for (auto [held, fill, expected] : {Case{0.2, 0, 0}, {0.75, 0.5f, 0}, {1.2, 0.95f, 0}, {1.4, 0, 1}, {3, 0, 1}}) {
    calls = 0;
    Touch(TouchPhase::Began);
    Run(held);
    EXPECT_NEAR(gauge.Object().IsActive() ? gauge.Fill : 0, fill, 0.05f) << held;
    Touch(TouchPhase::Ended);
    EXPECT_FALSE(gauge.Object().IsActive()) << held;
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
  for (int i = 0; i < 3; i++) Touch(TouchPhase::Began), Touch(TouchPhase::Ended);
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
  EXPECT_EQ(additional.Fill, 0);
  Run(1);
  EXPECT_FLOAT_EQ(fill.Fill, 0.9525f) << "its round ends, 10 of 200, are always there";
  EXPECT_NEAR(additional.Fill, 0.525f, 0.001f);

  bar.AdditionalFillMax = bar.AdditionalFillMin;
  bar.UpdateProgress(1.7f);
  Run(1);
  EXPECT_EQ(fill.Fill, 1);
  EXPECT_EQ(additional.Fill, 1) << "a stretch without a length is full above its start";
  bar.UpdateProgress(-0.2f);
  EXPECT_EQ(fill.Fill, 0);
}

struct KindContext : Context {
  std::string Kind;
  explicit KindContext(std::string kind) : Kind(kind) {}
};
FIELDS(KindContext, Kind)

TEST_F(ComponentsTest, ItemsNameTheirTemplates) {
  OwnContent content(
      {{"windows/Big.xml", "<template name='Big'/>"}, {"windows/Small.xml", "<template name='Small'/>"}});
  auto& list = SceneObject::Create("List").Add<NamedItemList>();
  list.Templates = {Assets::Get<Template>("Big"), Assets::Get<Template>("Small")};
  list.TemplateBy = "Kind";
  Collection<KindContext> kinds;
  for (auto kind : {"Small", "", "Big"}) kinds.Add(Make<KindContext>(kind));
  list.Items({&kinds});
  list.Fill();
  ASSERT_EQ(list.Object().ChildCount(), 2);
  EXPECT_EQ(list.Object().Child(0)->Name, "Small");
  EXPECT_EQ(list.Object().Child(1)->Name, "Big");
}

TEST_F(ComponentsTest, AListScrollsToACellAsFarAsItCan) {
  auto& view = Place(Root, "View", {400, 400});
  auto& scroll = view.Add<Scroll>();
  auto& list = Place(view, "List", {400, 1000});
  list.Add<Stack>();
  std::vector<ScrollToCell*> cells;
  for (int i = 0; i < 10; i++) cells.push_back(&Place(list, "Cell", {400, 100}).Add<ScrollToCell>());
  for (auto [cell, position] : {std::pair(3, 0.5f), std::pair(9, 0.f), std::pair(0, 1.f)}) {
    cells[cell]->MoveToCell(true);
    Run(1);
    EXPECT_NEAR(scroll.Position.Get().y, position, 0.01f) << cell;
  }
}

}  // namespace
