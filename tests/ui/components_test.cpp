#include <gtest/gtest.h>

#include "game/ui/components/button_hold_command.h"
#include "game/ui/components/scroll_to_cell.h"
#include "game/ui/components/ui_progressbar.h"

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
  auto touch = [](TouchPhase phase) {
    Input::Feed({.Phase = phase, .Position = Screen::Size() / 2.f});
    Program::Step(0.01);
  };
  touch(TouchPhase::Began);
  EXPECT_EQ(calls, 1);
  Run(0.5);
  EXPECT_EQ(calls, 4);
  Run(2);
  EXPECT_GT(calls, 26);
  touch(TouchPhase::Ended);
  int released = calls;
  Run(1);
  EXPECT_EQ(calls, released);

  touch(TouchPhase::Began);
  Place(Root, "Popup", {900, 900}).Add<Button>();
  Run(1);
  EXPECT_EQ(calls, released + 1);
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
  EXPECT_FLOAT_EQ(fill.Fill, 0.95f);
  EXPECT_NEAR(additional.Fill, 0.5f, 0.001f);

  bar.AdditionalFillMax = bar.AdditionalFillMin;
  bar.UpdateProgress(1.7f);
  Run(1);
  EXPECT_EQ(fill.Fill, 1);
  EXPECT_EQ(additional.Fill, 1) << "a stretch without a length is full above its start";
  bar.UpdateProgress(-0.2f);
  EXPECT_EQ(fill.Fill, 0);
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
