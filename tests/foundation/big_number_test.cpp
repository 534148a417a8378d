/*
 * Pins down BigNumber, an amount held as a mantissa times 1000 to the power of an exponent, and
 * the TextUtil parsers for stored texts. Tables of inputs and results cover normalising,
 * arithmetic, comparison, display and reading. Many cases sit on the edges where floating point
 * would lose a coin or leave the mantissa out of range.
 */
#include "game/foundation/text_util.h"

#include <gtest/gtest.h>

namespace {

BigNumber Coins(double amount) { return {amount, 0}; }

TEST(BigNumber, KeepsOneFormForEachAmount) {
  struct {
    double mantissa;
    int exponent;
    BigNumber expected;
  } cases[] = {
      {1500, 0, {1.5, 1}}, {0.5, 1, {500, 0}},   {999.9999, 0, {999, 0}},
      {0, 4, {}},          {2.5e6, 0, {2.5, 2}}, {1000, 0, {1, 1}},
      {0.5, 0, {}},        {-3, 0, {}},          {-3, 2, {}},
      {5, -1, {}},         {NAN, 3, {}},         {INFINITY, 3, {}},
      {1e21, 0, {1, 7}},   {1e-9, 1, {}},        {1e-6, 2, {1, 0}},
  };
  for (auto& [mantissa, exponent, expected] : cases) {
    EXPECT_EQ(BigNumber(mantissa, exponent), expected) << mantissa << ", " << exponent;
  }
}

TEST(BigNumber, StaysInRangeNearPowersOf1000) {
  for (int power = 1; power < 60; power++) {
    // Just beside a power of 1000, rounding could leave a mantissa of 1000 or slightly under 1.
    for (double nearby : {1 - 1e-15, 1.0, 1 + 1e-15}) {
      BigNumber number(nearby * std::pow(1000, power), 1);
      EXPECT_TRUE(number.Mantissa >= 1 && number.Mantissa < 1000) << power << ", " << nearby;
      EXPECT_NEAR(number / BigNumber(1, power), 1000, 0.001);
    }
  }
}

// Below ten of a unit the next smaller unit is shown, so {2.345, 2} reads 2345a and not 2a. Units
// count like spreadsheet columns: a is 1, z is 26, aa is 27 and aaa is 703.
TEST(BigNumber, ShowsTwoToFourDigitsAndAUnit) {
  struct {
    BigNumber number;
    std::string text;
  } cases[] = {
      {{}, "0"},
      {{999, 0}, "999"},
      {{1, 1}, "1000"},
      {{1.5, 1}, "1500"},
      {{9.9999999999999, 1}, "10a"},
      {{12.3, 1}, "12a"},
      {{999.9, 1}, "999a"},
      {{1, 2}, "1000a"},
      {{2.345, 2}, "2345a"},
      {{50, 27}, "50aa"},
      {{10, 52}, "10az"},
      {{10, 53}, "10ba"},
      {{10, 702}, "10zz"},
      {{10, 703}, "10aaa"},
  };
  for (auto& [number, text] : cases) EXPECT_EQ(number.ToString(), text);
  // Every four-digit amount is tried because a mantissa such as 4.567 times 1000 may land just
  // under the whole number.
  for (int coins = 1000; coins < 10000; coins++) ASSERT_EQ(Coins(coins).ToString(), std::to_string(coins));
}

TEST(BigNumber, ReadsUnits) {
  for (int exponent : {1, 26, 27, 52, 53, 702}) {
    EXPECT_EQ(BigNumber::GetConvertedExponent(BigNumber::GetConvertedExponent(exponent)), exponent);
  }
  EXPECT_EQ(BigNumber::GetConvertedExponent("AZ"), 52);
  // Unreadable units give -1 instead of an exception, and so do three letters.
  for (const char* text : {"", "a1", "abc"}) EXPECT_EQ(BigNumber::GetConvertedExponent(text), -1) << text;
}

TEST(BigNumber, CountsSingleCoinsBelowAMillion) {
  for (int coins = 1; coins < 1000000; coins += 997) {
    ASSERT_EQ(Coins(coins).ToInteger(), coins);
    ASSERT_EQ(Coins(coins + 1300) - Coins(coins), Coins(1300)) << coins;
    ASSERT_EQ(Coins(coins) + Coins(1300), Coins(coins + 1300));
  }
  // 1.001 - 1 is slightly less than 0.001 in floating point; cutting it off without rounding would
  // lose the coin.
  EXPECT_EQ(Coins(1001) - Coins(1000), Coins(1));
  EXPECT_EQ(Coins(646'271'134) - Coins(646'269'834), Coins(1300));
  EXPECT_EQ(BigNumber(1, 2).ToInteger(), 999999);
}

TEST(BigNumber, AddsAndSubtracts) {
  // Seven coins vanish beside 1000 to the power of 5, but still count beside a million.
  EXPECT_EQ(BigNumber(1, 5) + Coins(7), BigNumber(1, 5));
  EXPECT_EQ(Coins(7) + BigNumber(1, 2), BigNumber(1.000007, 2));
  EXPECT_EQ(BigNumber::Add({Coins(5), {1, 3}, {2, 1}}), BigNumber(1.000002, 3));
  EXPECT_EQ(BigNumber::Add({}), BigNumber::Identity);

  EXPECT_EQ(BigNumber(1, 3) - Coins(5), BigNumber(1, 3));
  EXPECT_EQ(BigNumber(1, 2) - BigNumber(1, 1), BigNumber(999, 1));
  EXPECT_EQ(BigNumber(2, 1) - BigNumber(2, 1), BigNumber::Identity);
  // Subtraction stops at zero instead of going negative.
  EXPECT_EQ(Coins(5) - BigNumber(1, 3), BigNumber::Identity);
}

TEST(BigNumber, Scales) {
  EXPECT_EQ(BigNumber(500, 1) * 4, BigNumber(2, 2));
  EXPECT_EQ(BigNumber(1, 2) * 0.25, BigNumber(250, 1));
  EXPECT_EQ(BigNumber(1, 1) / 4, Coins(250));
  EXPECT_EQ(Coins(1) / 4, BigNumber::Identity);
  EXPECT_EQ(BigNumber(4, 2) / BigNumber(2, 1), 2000);
  EXPECT_EQ(BigNumber(1, 1) / BigNumber(2, 2), 0);
  // The quotient of two amounts is a plain number, capped at the largest float.
  EXPECT_EQ(BigNumber::MaxValue / Coins(1), std::numeric_limits<float>::max());
  EXPECT_EQ(BigNumber::Sqrt({4, 3}), 2 * std::sqrt(1000) * 1000);
}

TEST(BigNumber, Compares) {
  EXPECT_LT(BigNumber(999, 1), BigNumber(1, 2));
  EXPECT_LT(BigNumber(1, 2), BigNumber(1.5, 2));
  // Only the exponents decide the last flag: 999 thousand and a million are one apart, a billion
  // and 999 thousand are two apart.
  auto near = BigNumber::Compare({999, 1}, {1, 2}), far = BigNumber::Compare({1, 3}, {999, 1});
  EXPECT_FALSE(near.IsAtLeast || near.IsSameExponent || near.IsExpDiffTwoOrBigger);
  EXPECT_TRUE(far.IsAtLeast && far.IsExpDiffTwoOrBigger);
  EXPECT_EQ(BigNumber::GetProportion({2, 2}, {2, 2}), 1);
  EXPECT_EQ(BigNumber::GetProportion({1, 2}, {4, 2}), 0.25);
  EXPECT_EQ(BigNumber::GetProportion({5, 1}, {1, 2}), 0.005);
  // Two exponents apart, the proportion is 0 rather than 0.000001; two empty amounts give 1
  // instead of dividing zero by zero.
  EXPECT_EQ(BigNumber::GetProportion({1, 1}, {1, 3}), 0);
  EXPECT_EQ(BigNumber::GetProportion({}, {}), 1);
}

TEST(BigNumber, IsReadAsStored) {
  EXPECT_EQ(BigNumber(123.45, 3).ToInvariantString(), "123.45_3");
  EXPECT_EQ(BigNumber().ToInvariantString(), "0_0");
  BigNumber third = BigNumber(1, 5) / 3;
  EXPECT_EQ(TextUtil::ParseBigNum(third.ToInvariantString()), third);
  EXPECT_EQ(TextUtil::ParseBigNum("1,5_2"), BigNumber(1.5, 2));
  EXPECT_EQ(TextUtil::ParseBigNum("2500_0"), BigNumber(2.5, 1));
  // Normalising 5000 would raise the exponent by one, which must not overflow past INT_MAX.
  EXPECT_EQ(TextUtil::ParseBigNum("5000_2147483647").Exponent, INT_MAX);
  for (const char* text : {"", "1.5", "1_2_3", "_1", "1_", "a_1"}) {
    EXPECT_THROW(TextUtil::ParseBigNum(text), BigNumberStringParseException) << text;
  }
}

TEST(TextUtil, ReadsStoredTexts) {
  EXPECT_EQ(TextUtil::ParseInt(" -12 "), -12);
  EXPECT_EQ(TextUtil::ParseInt("+12"), 12);
  EXPECT_EQ(TextUtil::ParseUlong("18446744073709551615"), UINT64_MAX);
  EXPECT_EQ(TextUtil::ParseFloat("1,5"), 1.5f);
  EXPECT_EQ(TextUtil::ParseDouble("1.5e3"), 1500);
  EXPECT_TRUE(TextUtil::ParseBool(" TRUE "));
  EXPECT_FALSE(TextUtil::ParseBool("False"));
  // The last text is one more than the largest int, so overflow is refused rather than wrapped.
  for (const char* text : {"", "1.5", "+-1", "12a", "2147483648"}) {
    EXPECT_THROW(TextUtil::ParseInt(text), std::invalid_argument) << text;
  }
  EXPECT_THROW(TextUtil::ParseBool("1"), std::invalid_argument);
  EXPECT_EQ(TextUtil::TryParseDouble("1.2.3"), std::nullopt);
}

}  // namespace
