/*
 * Turns text into colours and into sets of names. Parse tries the defined colours before hex
 * digits. Names gives each new word the next bit of a table shared by all sets, and Text reads the
 * bits back in table order, not in the order given.
 */
namespace engine {
namespace {
// The names of colours are kept for as long as the program runs.
std::unordered_map<std::string, Rgba>& Colours() {
  static std::unordered_map<std::string, Rgba> colours;
  return colours;
}
std::vector<std::string>& KnownNames() {
  static std::vector<std::string> names;
  return names;
}
}  // namespace

std::optional<Rgba> Rgba::Parse(const std::string& text) {
  // A named colour may refer to another name.
  if (auto known = Colours().find(text); known != Colours().end()) return known->second;
  if (!text.starts_with('#')) return {};
  std::string digits = text.substr(1);
  if (digits.size() == 3 || digits.size() == 4) {
    std::string doubled;
    // "#f80" becomes "ff8800", and then "ff8800FF" with full opacity.
    for (char digit : digits) doubled += {digit, digit};
    digits = doubled;
  }
  if (digits.size() == 6) digits += "FF";
  // Checked first, because stoul would throw on some bad input and stop early on other.
  if (digits.size() != 8 || digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos) return {};
  auto bits = std::stoul(digits, nullptr, 16);
  // For "ff8800FF", shift 16 leaves 0x88, so green is 136 / 255, about 0.53.
  auto part = [&](int shift) { return static_cast<float>(bits >> shift & 255) / 255; };
  return Rgba{part(24), part(16), part(8), part(0)};
}

void Rgba::Define(const std::string& name, const Rgba& colour) { Colours()[name] = colour; }

Names::Names(const std::string& names) {
  std::istringstream words(names);
  for (std::string word; words >> word;) {
    auto& known = KnownNames();
    auto place = std::ranges::find(known, word) - known.begin();
    // Place 64 means that the word is new and all 64 bits are taken.
    if (place == 64) throw std::runtime_error(fmt::format("'{}' is one layer or area too many", word));
    if (place == std::ssize(known)) known.push_back(word);
    _bits |= uint64_t{1} << place;
  }
}

std::string Names::Text() const {
  std::string text;
  for (size_t i = 0; i < KnownNames().size(); i++)
    if (_bits >> i & 1) text += (text.empty() ? "" : " ") + KnownNames()[i];
  return text;
}

}  // namespace engine
