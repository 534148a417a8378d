/*
 * Builds panels by hand and checks where the layout puts them. Offsets and sizes are in canvas
 * units and so is Extent, while Position is in pixels, half as many on the usual screen. Elements
 * brings the layout up to date, so it is called before a place is read.
 */
#include <gtest/gtest.h>

namespace {

// With the defaults a panel fills its parent: the anchor spans it from corner to corner, and Size
// is added to that span.
Panel& AddPanel(SceneObject& parent, const char* name, vec2 size = vec2(0), vec4 anchor = {0, 0, 1, 1}) {
  auto& panel = SceneObject::Create(name, &parent).Add<Panel>();
  panel.Size = size;
  panel.Anchor = anchor;
  return panel;
}

// A canvas on a screen of 540 x 960 pixels: two units to the pixel.
struct LayoutTest : testing::Test {
  SceneObject& Root = SceneObject::Create("Window");
  Canvas& Window = Root.Add<Canvas>();
  ~LayoutTest() override { Program::Reset(); }
  void ExpectPlace(const Panel& panel, vec2 pixels, vec2 extent) {
    Window.Elements();
    EXPECT_LT(glm::distance(vec2(panel.Object().Position()), pixels), 0.01) << fmt::format(
        "{} stands at {}, {}", panel.Object().Name, panel.Object().Position().x, panel.Object().Position().y);
    EXPECT_EQ(panel.Extent(), extent);
  }
};

TEST_F(LayoutTest, PlacesByAnchorsAndFollowsChanges) {
  auto& bar = AddPanel(Root, "Bar", {-80, 100}, {0, 1, 1, 1});
  bar.Offset = {0, -60};
  auto& icon = AddPanel(bar.Object(), "Icon", {40, 40}, {0, .5, 0, .5});
  // The canvas is 1080 x 1920 units. The width is 1080 - 80 = 1000, and the middle stands 60 below
  // the top, at 1860 units or 930 pixels.
  ExpectPlace(bar, {270, 930}, {1000, 100});
  ExpectPlace(icon, {20, 930}, {40, 40});

  icon.Pivot = {0, 0};
  ExpectPlace(icon, {20, 930}, {40, 40});
  icon.Object().SetPosition({100, 200, 0});
  ExpectPlace(icon, {100, 200}, {40, 40});

  Screen::SetSize(540, 1200);
  ExpectPlace(bar, {270, 1170}, {1000, 100});
  Screen::SetSize(1080, 2400);
  ExpectPlace(bar, {540, 2340}, {1000, 100});
  // The size belongs to the whole program, and the other tests count on this one.
  Screen::SetSize(540, 960);
}

TEST_F(LayoutTest, StacksWhatIsActive) {
  auto& list = AddPanel(Root, "List", {400, 0}, {0, 1, 0, 1});
  list.Pivot = {0, 1};
  auto& stack = list.Object().Add<Stack>();
  stack.Padding = {10, 20, 30, 40};
  stack.Spacing = {5, 5};
  stack.IsFitting = true;
  auto &first = AddPanel(list.Object(), "First", {0, 100}), &second = AddPanel(list.Object(), "Second", {50, 60}),
       &badge = AddPanel(list.Object(), "Badge", {20, 20}, {1, 1, 1, 1});
  badge.IsFree = true;
  // The padding runs left, bottom, right, top. The height is 40 + 100 + 5 + 60 + 20 = 225, and
  // First fills 400 - 10 - 30 = 360; the free Badge counts for nothing.
  ExpectPlace(list, {0, 960}, {400, 225});
  ExpectPlace(first, {95, 915}, {360, 100});
  ExpectPlace(second, {95, 872.5}, {50, 60});
  ExpectPlace(badge, {200, 960}, {20, 20});

  first.Object().SetActive(false);
  ExpectPlace(second, {95, 925}, {50, 60});
  ExpectPlace(list, {0, 960}, {400, 120});

  stack.Way = StackWay::Grid;
  stack.Padding = vec4(0);
  stack.Cell = {150, 100};
  first.Object().SetActive(true);
  auto& third = AddPanel(list.Object(), "Third");
  // Two cells of 150 with a gap of 5 fit into 400, a third does not, so there are two rows: 100 +
  // 5 + 100 = 205. Rows are centred, which puts Third alone at 200 units or 100 pixels.
  ExpectPlace(list, {0, 960}, {400, 205});
  ExpectPlace(first, {61.25, 935}, {150, 100});
  ExpectPlace(third, {100, 882.5}, {150, 100});
}

TEST_F(LayoutTest, BubblesGrowWithTheirTexts) {
  auto& bubble = AddPanel(Root, "Bubble", {0, 0}, vec4(0.5f));
  auto& stack = bubble.Object().Add<Stack>();
  stack.IsFitting = true;
  stack.Padding = {40, 20, 40, 20};
  auto& label = AddPanel(bubble.Object(), "Text").Object().Add<Label>();
  auto extentOf = [&](const char* text) {
    label.Text = text;
    Window.Elements();
    return bubble.Extent();
  };
  auto low = extentOf("One latte");
  EXPECT_GT(low.x, 200);
  EXPECT_GT(extentOf("One latte, please!").x, low.x);
  bubble.Size.x = 300;
  auto high = extentOf("One latte, please, and a donut for my friend!");
  EXPECT_EQ(high.x, 300);
  // One line is low.y less the padding of 40, so two lines give 2 * low.y - 40; the text must have
  // wrapped into more.
  EXPECT_GT(high.y, 2 * low.y - 40);
}

TEST_F(LayoutTest, PopupsGrowWithTheirListsUntilThoseScroll) {
  auto& popup = AddPanel(Root, "Popup", {400, 0}, vec4(0.5f));
  popup.Object().Add<Stack>().IsFitting = true;
  auto& view = AddPanel(popup.Object(), "View", {0, 250});
  view.Object().Add<Scroll>();
  auto& list = AddPanel(view.Object(), "List", {0, 0}, {0, 1, 1, 1});
  list.Object().Add<Stack>().IsFitting = true;
  // View's 250 is the limit: three cells need 300, so the popup stops growing there.
  for (float height : {100, 200, 250, 250}) {
    AddPanel(list.Object(), "Cell", {0, 100});
    Window.Elements();
    EXPECT_EQ(popup.Extent(), vec2(400, height));
  }
}

TEST_F(LayoutTest, InnerCanvasesKeepTheirPlaceAndOrder) {
  auto& inner = AddPanel(Root, "Inner", {200, 100}, vec4(0.5f));
  auto& canvas = inner.Object().Add<Canvas>();
  canvas.Order = 1;
  auto& button = AddPanel(inner.Object(), "Button");
  button.Object().Add<Button>();
  AddPanel(Root, "Cover").Object().Add<Image>();
  ExpectPlace(inner, {270, 480}, {200, 100});
  canvas.Elements();
  EXPECT_EQ(button.Extent(), vec2(200, 100));
  // Cover was added later and fills the window, so Order 1 is what keeps the button on top.
  EXPECT_EQ(Canvas::At({270, 480}), &button.Object());
}

}  // namespace
