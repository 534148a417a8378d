/*
 * Checks that fields can be found by class and name, written from JSON and read back, for plain
 * records, contexts and a class with several bases. The FIELDS lines register the members, and the
 * tests then reach them through Classes with only a type and a text.
 */
#include <gtest/gtest.h>

// Large is second but has the number 4, so reading 4 as Large shows that values count, not places.
ENUM(CupSize, Small, Large = 4, Huge)

namespace {

struct Cup {
  CupSize Size = CupSize::Small;
  int Sugar = 0;
  double Price = 0;
  std::vector<int> Days;
  vec3 Place{0};
  bool IsHot = false;
};
struct CupContext : Context {
  Property<std::string> Title;
  Event<int> OnDrunk;
  int Pressed = 0;
  void Press(int count) { Pressed += count; }
};
struct TravelCupContext : Component, CupContext {  // its bases are at different addresses
  Property<int> Lid;
};

}  // namespace
FIELDS(Cup, Size, Sugar, Price, Days, Place, IsHot)
FIELDS(CupContext, Title, OnDrunk, Press)
FIELDS(TravelCupContext, Lid)

namespace Rows {
struct CupContext {
  int Sugar = 0;
};
FIELDS(CupContext, Sugar)
}  // namespace Rows

// Writing is lenient: names in any case, numbers in text, 2.9 cut to 2, and a single number for
// all three parts of a vector. Reading gives one form back.
TEST(Fields, ReadAndWriteByName) {
  struct Case {
    const char *Name, *Value, *Expected;
  } cases[] = {
      {"Size", R"("huge")", R"("Huge")"},
      {"Size", "4", R"("Large")"},
      {"Size", R"("4")", R"("Large")"},
      {"Sugar", R"("12")", "12"},
      {"Sugar", "2.9", "2"},
      {"Price", R"("1.5")", "1.5"},
      {"Days", R"("1 2")", "[1,2]"},
      {"Place", R"("1")", R"("1 1 1")"},
      {"IsHot", R"("TRUE")", "true"},
  };
  for (auto& [name, value, expected] : cases) {
    Cup cup;
    auto field = Classes::FindField(typeid(Cup), name);
    field->Write(&cup, Json::parse(value));
    EXPECT_EQ(field->Read(&cup).dump(), expected) << name << " " << value;
  }
}

// 3000000000 is beyond the largest int, 2147483647, and must fail rather than wrap round.
TEST(Fields, ErrorsNameClassFieldAndValue) {
  std::pair<const char*, const char*> cases[] = {
      {"Size", R"("Tiny")"}, {"Sugar", R"("much")"}, {"Sugar", "3000000000"}, {"Place", R"("1 2")"}, {"Price", "null"}};
  for (auto& [name, value] : cases) {
    Cup cup;
    try {
      Classes::FindField(typeid(Cup), name)->Write(&cup, Json::parse(value));
      ADD_FAILURE() << name << " took " << value;
    } catch (const std::runtime_error& error) {
      EXPECT_EQ(std::string(error.what()).find(fmt::format("Cup.{}: {}", name, value)), 0u) << error.what();
    }
  }
}

TEST(Fields, InheritedOnesAreFoundAtTheirPlace) {
  TravelCupContext cup;
  auto title = Classes::FindField(typeid(cup), "Title");
  title->Write(Classes::Whole(static_cast<Context&>(cup)), "Mocha");
  EXPECT_EQ(cup.Title.Get(), "Mocha");
  // Press belongs to the CupContext part, which does not start where the cup does; In gives the
  // address of that part.
  Classes::FindField(typeid(cup), "Press")->Access->Call(title->In(&cup), 2);
  EXPECT_EQ(cup.Pressed, 2);
}

TEST(Fields, ARecordMayShareTheNameOfAContext) {
  EXPECT_EQ(*Classes::Find("CupContext")->Type, typeid(CupContext));
  EXPECT_TRUE(Classes::FindField(typeid(Rows::CupContext), "Sugar"));
  EXPECT_FALSE(Classes::FindField(typeid(Rows::CupContext), "Title"));
}
