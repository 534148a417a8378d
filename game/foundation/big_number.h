#pragma once

// An amount of any size: Mantissa x 1000^Exponent, never negative. The mantissa is at least 1 and below 1000, or 0 for
// nothing; amounts below 1000 are whole.
struct BigNumber {
  int Exponent = 0;  // must be first, because comparisons start with it
  double Mantissa = 0;

  static const BigNumber Identity, MaxValue;

  constexpr BigNumber() = default;
  constexpr BigNumber(double mantissa, int exponent) : Exponent(exponent), Mantissa(mantissa) {
    if (exponent <= 0 || !(mantissa >= 1 && mantissa < 1000)) Normalize();
  }

  bool HasValue() const { return Mantissa > 0; }

  // What the player sees, two to four digits and the letters of the unit: 999, 1500, 12a, 2345a, 50aa.
  std::string ToString() const;
  // What is stored: 123.45_3. TextUtil::ParseBigNum reads it.
  std::string ToInvariantString() const;
  // At most 999,999.
  int ToInteger() const;

  // The letters of a unit: a for 1000, b for 1000^2, aa after z.
  static std::string GetConvertedExponent(int exponent);
  // The exponent of one or two such letters, else -1.
  static int GetConvertedExponent(std::string_view letters);
  // The part as a share of the whole, from 0 to 1.
  static double GetProportion(const BigNumber& part, const BigNumber& whole);
  static double Sqrt(const BigNumber& number);
  static BigNumber Add(const std::vector<BigNumber>& numbers);

  struct Comparison {
    bool IsAtLeast;             // left >= right
    bool IsSameExponent;        // they have the same unit
    bool IsExpDiffTwoOrBigger;  // their units are two or more apart
  };
  static Comparison Compare(const BigNumber& left, const BigNumber& right);
  auto operator<=>(const BigNumber&) const = default;

 private:
  void Normalize();
};

inline constexpr BigNumber BigNumber::Identity;
inline constexpr BigNumber BigNumber::MaxValue{1, 10000};

// An operand that is more than a million times smaller is ignored.
BigNumber operator+(const BigNumber& left, const BigNumber& right);
BigNumber operator-(const BigNumber& left, const BigNumber& right);  // never below zero
BigNumber operator*(const BigNumber& number, double multiplier);
BigNumber operator/(const BigNumber& number, double divider);
float operator/(const BigNumber& left, const BigNumber& right);  // 0 if the left exponent is the smaller one

inline BigNumber& operator+=(BigNumber& left, const BigNumber& right) { return left = left + right; }
inline BigNumber& operator-=(BigNumber& left, const BigNumber& right) { return left = left - right; }

// fmt writes what the player sees.
template <>
struct fmt::formatter<BigNumber> : fmt::formatter<std::string> {
  auto format(const BigNumber& number, fmt::format_context& context) const {
    return fmt::formatter<std::string>::format(number.ToString(), context);
  }
};
