/*
 * Does the arithmetic, comparison and formatting of amounts stored in powers of 1000. The
 * operators work on the mantissas and hand the result to the constructor, which calls Normalize
 * when it is out of range. Comparisons look at the exponent first, so they are right only while
 * both sides are normalised. Sums and differences also pass through Rounded, which removes binary
 * noise.
 */
namespace {
// Also the last index of Powers, which operator+ and operator- read by the exponent difference:
// raise one and the other must grow.
constexpr int ExpDiffMax = 2;
constexpr double Powers[] = {1, 1e3, 1e6};  // of 1000
constexpr int IntDisplayMaxAmount = 999999;

// Thousandths have no exact binary form: 1.4 - 1.3 thousand is 99.99999999999987 coins, which should be 100.
double Whole(double amount) { return std::floor(amount + 1e-6); }

// Likewise, 4.3 - 3 thousand is 1.2999999999999998, which would be too little for a price of 1300.
BigNumber Rounded(double mantissa, int exponent) {
  auto round = [](double number) {
    constexpr double places = 1e12;
    return std::round(number * places) / places;
  };
  BigNumber number(round(mantissa), exponent);  // a small remainder of millions is now in thousands: round again
  return {round(number.Mantissa), number.Exponent};
}
}  // namespace

void BigNumber::Normalize() {
  if (Exponent < 0) Log::Warning("Exponent cannot be smaller than zero!");
  // Written as !(Mantissa > 0) so that NaN is caught too. Negative, infinite and NaN amounts all
  // become zero.
  if (Exponent < 0 || !(Mantissa > 0) || std::isinf(Mantissa)) {
    *this = {};
    return;
  }
  if (Mantissa < 1 || Mantissa >= 1000) {
    // 1500000 at exponent 0 gives a shift of 2, so 1.5 at exponent 2. 0.5 at exponent 1 gives -1,
    // so 500 at exponent 0.
    int shift = static_cast<int>(std::floor(std::log(Mantissa) / std::log(1000)));
    Mantissa /= std::pow(1000, shift);
    // The logarithm is one off near some powers of 1000.
    if (Mantissa < 1) {
      Mantissa *= 1000;
      shift--;
    }
    if (Mantissa >= 1000) {
      Mantissa /= 1000;
      shift++;
    }
    // The exponent stops at INT_MAX instead of overflowing.
    Exponent = shift > 0 && Exponent > INT_MAX - shift ? INT_MAX : Exponent + shift;
  }
  if (Exponent > 0) return;
  // The shift can leave a negative exponent: 0.0005 at exponent 1 becomes 500 at -1. This brings
  // it back to 0.5 coins, which Whole cuts to zero.
  Mantissa = Whole(Mantissa * std::pow(1000, Exponent));
  Exponent = 0;
  // Whole can lift a value just under 1000 to 1000, which belongs to the next unit.
  if (Mantissa >= 1000) {
    Mantissa = 1;
    Exponent = 1;
  }
}

std::string BigNumber::ToString() const {
  // 2.345 at exponent 2 is 2345 thousandths, shown in the next lower unit as 2345a. 12.3 at
  // exponent 1 is 12300, too many digits, and becomes 12a.
  double thousandths = Whole(Mantissa * 1000);
  if (Exponent > 0 && thousandths < 10000) return fmt::format("{}{}", thousandths, GetConvertedExponent(Exponent - 1));
  return fmt::format("{}{}", std::floor(thousandths / 1000), GetConvertedExponent(Exponent));
}

std::string BigNumber::ToInvariantString() const { return fmt::format("{}_{}", Mantissa, Exponent); }

int BigNumber::ToInteger() const {
  if (Exponent < 2) return std::min(static_cast<int>(Whole(Mantissa * Powers[Exponent])), IntDisplayMaxAmount);
  Log::Info("This bigNumer({}_{}) is converted to 999,999 because it's too big!", Mantissa, Exponent);
  return IntDisplayMaxAmount;
}

std::string BigNumber::GetConvertedExponent(int exponent) {
  std::string letters;
  // Letters count from 1 and have no zero, hence the -1 in both places: 27 gives a, then 26 / 26 =
  // 1 gives another a, so aa.
  for (; exponent > 0; exponent = (exponent - 1) / 26) letters.insert(letters.begin(), 'a' + (exponent - 1) % 26);
  return letters;
}

int BigNumber::GetConvertedExponent(std::string_view letters) {
  auto isLetter = [](char letter) { return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z'); };
  if (letters.empty() || !std::ranges::all_of(letters, isLetter)) return -1;
  if (letters.size() > 2) {
    Log::Warning("Exponents is too big({})!", letters);
    return -1;
  }
  int exponent = 0;
  // The reverse: ab is 1 * 26 + 2 = 28. Capitals count the same.
  for (char letter : letters) exponent = exponent * 26 + std::tolower(letter) - 'a' + 1;
  return exponent;
}

double BigNumber::GetProportion(const BigNumber& part, const BigNumber& whole) {
  // Also catches a whole of zero before the division. From here on the exponent of the whole is at
  // least that of the part.
  if (part >= whole) return 1;
  switch (whole.Exponent - part.Exponent) {
    case 0:
      return part.Mantissa / whole.Mantissa;
    case 1:
      return part.Mantissa / (whole.Mantissa * 1000);
    // Two or more units apart, the share is below a thousandth.
    default:
      return 0;
  }
}

BigNumber::Comparison BigNumber::Compare(const BigNumber& left, const BigNumber& right) {
  int apart = std::abs(left.Exponent - right.Exponent);
  return {.IsAtLeast = left >= right, .IsSameExponent = apart == 0, .IsExpDiffTwoOrBigger = apart >= 2};
}

double BigNumber::Sqrt(const BigNumber& number) {
  // An odd exponent lends one factor of 1000 to the mantissa so that the rest halves evenly: 4 at
  // exponent 3 is sqrt(4000) * 1000.
  return std::sqrt(number.Mantissa * Powers[number.Exponent % 2]) * std::pow(1000, number.Exponent / 2);
}

BigNumber BigNumber::Add(const std::vector<BigNumber>& numbers) {
  int largest = 0;
  for (const BigNumber& number : numbers) largest = std::max(largest, number.Exponent);
  BigNumber sum;
  for (const BigNumber& number : numbers) {
    // Measured against the largest number, not the running sum. An empty list adds up to zero.
    if (number.Exponent >= largest - ExpDiffMax) sum += number;
  }
  return sum;
}

BigNumber operator+(const BigNumber& left, const BigNumber& right) {
  if (left.Exponent < right.Exponent) return right + left;
  int difference = left.Exponent - right.Exponent;
  if (difference > ExpDiffMax) return left;
  double scale = Powers[difference];
  // Both are added in the smaller unit: 1.5 at exponent 1 plus 700 is (1500 + 700) / 1000 = 2.2 at
  // exponent 1.
  return Rounded((left.Mantissa * scale + right.Mantissa) / scale, left.Exponent);
}

BigNumber operator-(const BigNumber& left, const BigNumber& right) {
  if (left <= right) return BigNumber::Identity;
  int difference = left.Exponent - right.Exponent;
  if (difference > ExpDiffMax) return left;
  double scale = Powers[difference];
  return Rounded((left.Mantissa * scale - right.Mantissa) / scale, left.Exponent);
}

BigNumber operator*(const BigNumber& number, double multiplier) {
  return {number.Mantissa * multiplier, number.Exponent};
}

BigNumber operator/(const BigNumber& number, double divider) {
  double quotient = number.Mantissa / divider;
  // 1 at exponent 1 divided by 4 is 0.25, passed on as 250 at exponent 0.
  return quotient < 1 ? BigNumber(quotient * 1000, number.Exponent - 1) : BigNumber(quotient, number.Exponent);
}

float operator/(const BigNumber& left, const BigNumber& right) {
  // A left side of zero ends here, so 0 / 0 can't arise.
  if (left.Exponent < right.Exponent || !left.HasValue()) return 0;
  double ratio = left.Mantissa / right.Mantissa * std::pow(1000, left.Exponent - right.Exponent);
  if (ratio <= std::numeric_limits<float>::max()) return static_cast<float>(ratio);
  Log::Warning("BigNumber.Divide() : value is too big!");
  return std::numeric_limits<float>::max();
}
