/*
 * Checks the small value types by themselves: dates, angles, the ordered map and colours.
 */
#include <gtest/gtest.h>

TEST(DateTime, PatternsAndCalendar) {
  auto time = DateTime::Parse("2024-02-29 23:59:58", "yyyy-MM-dd HH:mm:ss", DateTime::Utc);
  ASSERT_TRUE(time);
  EXPECT_EQ((*time + std::chrono::seconds(2)).Text("yyyyMMdd HHmm ss.fff"), "20240301 0000 00.000");
  EXPECT_EQ(time->Weekday(), 4);
  EXPECT_EQ(DateTime::Of(2024, 2, 29).Ticks, 638447616000000000);
  // No such day, no such hour, no seconds, a blank too many, and nothing: the text must fit the
  // pattern whole.
  for (auto wrong : {"2023-02-29 00:00:00", "2024-02-29 24:00:00", "2024-02-29 00:00", "2024-02-29 00:00:00 ", ""})
    EXPECT_FALSE(DateTime::Parse(wrong, "yyyy-MM-dd HH:mm:ss", DateTime::Utc)) << wrong;
}

TEST(DateTime, NeverStaysWithinTheCalendar) {
  Clock::Set(DateTime::Of(2024, 1, 1), std::chrono::hours(-9));
  DateTime never;
  // Nine hours west of UTC, local time would fall before the first moment there is, so never stays
  // never.
  EXPECT_TRUE(never.ToLocal().IsNever());
  EXPECT_EQ(never.ToUtc().Hour(), 9);
}

TEST(Transform, DegreesComeBack) {
  // A turn of 90 about x leaves no single answer for the other two, yet the same three must come
  // back, and 300 must not become -60.
  for (vec3 degrees : {vec3(0), vec3(10, 200, 300), vec3(90, 30, 0), vec3(300, 0, 45)}) {
    auto back = ToDegrees(FromDegrees(degrees));
    EXPECT_LT(glm::length(back - degrees), 0.1f) << degrees.x << " " << degrees.y << " " << degrees.z;
  }
  EXPECT_LT(glm::length(FromDegrees({0, 90, 0}) * vec3(0, 0, 1) - vec3(1, 0, 0)), 1e-5f);
}

TEST(OrderedMap, KeepsOrderAndAddresses) {
  OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}};
  auto a = map.Find("a");
  for (int i = 0; i < 100; i++) map[std::to_string(i)] = i;
  map.erase("b");
  // Neither 100 new entries nor the loss of the one before it may move this entry.
  EXPECT_EQ(map.Find("a"), a);
  EXPECT_EQ(map.front().first, "a");
  EXPECT_EQ(OrderedMap(map), map);
}

TEST(Rgba, ReadsEveryForm) {
  Rgba::Define("Espresso", {0.5f, 0, 0, 1});
  EXPECT_EQ(Rgba::Parse("#F00"), (Rgba{1, 0, 0, 1}));
  // The last pair is the alpha.
  EXPECT_EQ(Rgba::Parse("#00FF0000"), (Rgba{0, 1, 0, 0}));
  EXPECT_EQ(Rgba::Parse("Espresso")->R, 0.5f);
  for (auto wrong : {"", "#12", "#GGGGGG", "Tea"}) EXPECT_FALSE(Rgba::Parse(wrong)) << wrong;
}
