/*
 * Reads marked-up text into styled pieces and lays it out in an area, without starting the
 * program. Most layout tests turn the result into a single string, in which a bar marks where a
 * new line begins, and compare that.
 */
#include <gtest/gtest.h>

#include "engine/view/text.h"

namespace {
// A bar goes before a run whose y differs from that of the run before; exchange hands out the old
// y while it stores the new one. Small text beside large would get a bar too, as its y differs on
// the same baseline.
std::string Lines(const TextLayout& layout) {
  std::string lines;
  float line = layout.Runs.empty() ? 0 : layout.Runs.front().Place.y;
  for (auto& run : layout.Runs) lines += (std::exchange(line, run.Place.y) == run.Place.y ? "" : "|") + run.Text;
  return lines;
}
TextLayout Fitted(const std::string& text, vec2 area, float size = 40) {
  return TextLayout({text, size, area, vec2(0.5f)});
}
}  // namespace

// Length counts characters and not bytes. A line break or a picture counts as one, and a tag that
// only sets a style as none.
TEST(RichText, ReadsTags) {
  struct {
    const char* Text;
    int Length;
    std::vector<std::string> Pieces;
  } cases[] = {
      {"plain", 5, {"plain"}},
      {"a<B>b</b>c", 3, {"a", "b", "c"}},
      {"<color = 'Honey'>3</color> / <size=80%>5", 5, {"3", " / ", "5"}},  // open tags last to the end
      {"1<br>2\n3", 5, {"1\n2\n3"}},
      {"2 < 3 and <unknown> too", 23, {"2 < 3 and <unknown> too"}},
      {"<sprite=\"Coin\" index=0 color=#000000> 5", 3, {"", " 5"}},
      {"☕ Käse", 6, {"☕ Käse"}},
  };
  for (auto& [text, length, pieces] : cases) {
    EXPECT_EQ(RichText::Length(text), length) << text;
    std::vector<std::string> read;
    for (auto& piece : RichText::Read(text)) read.push_back(piece.Text);
    EXPECT_EQ(read, pieces) << text;
  }
  // The end tag closes the size although the colour was opened after it and stays open.
  auto styled = RichText::Read("<size=50%><color=#00FF00>x</size><b>y");
  EXPECT_EQ(styled[0].Scale, 0.5f);
  EXPECT_EQ(styled[1].Scale, 1);
  EXPECT_TRUE(styled[1].IsBold);
  EXPECT_EQ(styled[1].Color, Rgba::Parse("#00FF00"));
}

TEST(RichText, EscapesTagsInForeignTexts) {
  auto plain = RichText::Plain("<b>me</b>");
  EXPECT_EQ(RichText::Read(plain).front().Text, "<b>me</b>");
  EXPECT_EQ(RichText::Length(plain), 9);
}

TEST(TextLayout, WrapsThenShrinks) {
  EXPECT_EQ(Lines(Fitted("one two three", {0, 0})), "one two three");
  EXPECT_EQ(Lines(Fitted("one two three", {170, 200})), "one two|three");
  EXPECT_EQ(Lines(Fitted("one two 30×", {170, 200})), "one|two 30×");
  EXPECT_EQ(Lines(Fitted("earns 30 %", {170, 200})), "earns|30 %");
  EXPECT_EQ(Lines(Fitted("one 2× three", {190, 200})), "one|2× three");
  // Other breaks swallow the blank, so the one kept before the last word shows that the coin moved
  // to the second line with it.
  EXPECT_EQ(Lines(Fitted("a <sprite=Coin> three", {170, 200})), "a| three");
  auto small = Fitted("one two three", {170, 60});
  EXPECT_LT(small.FontSize, 40);
  EXPECT_LE(small.Extent.x, 171);
  EXPECT_EQ(Lines(Fitted("a <b>b</b>c\n\nd", {300, 300})), "a bc|d");
  auto sizes = Fitted("big<size=50%>small", {0, 0}).Runs;
  EXPECT_LT(sizes[1].Place.y, sizes[0].Place.y);  // on the same baseline
  auto first = Fitted("<align=left>l\n<align=right>r", {200, 200}).Runs;
  EXPECT_EQ(first[0].Place.x, 0);
  EXPECT_GT(first[1].Place.x, 150);
}
