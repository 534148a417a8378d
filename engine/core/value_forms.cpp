/*
 * Turns JSON values into C++ values and back, accepting looser spellings such as numbers inside
 * texts. The readers build on one another: vectors and rectangles go through ReadNumbers, which
 * reads list items with ReadNumber or splits a text into words, and input that does not fit ends
 * in ThrowUnfit. Objects with listed fields are walked by ReadRecord and WriteRecord, which leave
 * each member to the accessors of its field. ENGINE_FORM ties these functions to the ValueForm
 * specialisations that the header declares.
 */
#include <charconv>

namespace engine {

void ThrowUnfit(const Json& value, const char* wanted) {
  throw std::runtime_error(fmt::format("{} is not {}", value.dump(), wanted));
}

namespace {
// The whole text must be one number, so "12px" gives nothing. from_chars takes no leading plus, so
// "+5" is read from the 5 on.
template <class T>
std::optional<T> Parsed(std::string_view text) {
  T number{};
  auto from = text.data() + text.starts_with('+');
  auto [end, error] = std::from_chars(from, text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) return {};
  return number;
}

// Each word is a view into the given text, so take must copy what it wants to keep.
template <class Take>
void ForEachWord(std::string_view text, Take take) {
  auto isBlank = [](char letter) { return letter == ' ' || (letter >= '\t' && letter <= '\r'); };
  for (auto end = text.begin(); end != text.end();) {
    auto start = std::find_if_not(end, text.end(), isBlank);
    end = std::find_if(start, text.end(), isBlank);
    // Blanks at the end of the text leave an empty last word, which is dropped here.
    if (start != end) take(std::string_view(start, end));
  }
}

double NumberIn(std::string_view text) {
  auto number = Parsed<double>(text);
  // from_chars also accepts "inf" and "nan", which are turned away here.
  if (!number || !std::isfinite(*number)) ThrowUnfit(text, "a number");
  return *number;
}
}  // namespace

// A number is true unless it is 0, so the number 2 is true while the text "2" throws. An empty
// text is false.
bool ReadBool(const Json& value) {
  if (value.is_boolean()) return value.get<bool>();
  if (value.is_number()) return value.get<double>() != 0;
  auto text = ReadText(value);
  std::ranges::transform(text, text.begin(), [](char c) { return std::tolower(c); });
  if (text == "true" || text == "1") return true;
  if (text == "false" || text == "0" || text.empty()) return false;
  ThrowUnfit(value, "true or false");
}

double ReadNumber(const Json& value) {
  if (value.is_number()) return value.get<double>();
  if (value.is_boolean()) return value.get<bool>();
  if (value.is_string()) return NumberIn(value.get_ref<const std::string&>());
  ThrowUnfit(value, "a number");
}

// Both limits are themselves allowed.
int64_t ReadWhole(const Json& value, int64_t least, int64_t most) {
  auto checked = [&](int64_t number) {
    if (number < least || number > most) ThrowUnfit(value, "a number in range");
    return number;
  };
  // Read as int64_t, such a number would wrap to a negative one and could then pass the range
  // check.
  if (value.is_number_unsigned() && value.get<uint64_t>() > INT64_MAX) ThrowUnfit(value, "a number in range");
  if (value.is_number_integer()) return checked(value.get<int64_t>());
  // Texts are tried as integers first, because a double cannot hold every whole number above 2^53.
  // "7.9" fails here and becomes 7 below.
  if (value.is_string())
    if (auto number = Parsed<int64_t>(value.get_ref<const std::string&>())) return checked(*number);
  auto number = ReadNumber(value);  // fractions are cut off
  // Casting a double that int64_t cannot hold is undefined, so the size is checked before the
  // cast.
  if (std::abs(number) > 9e18) ThrowUnfit(value, "a number in range");
  return checked(static_cast<int64_t>(number));
}

// The number 5 becomes "5" and true becomes "true"; null, lists and objects throw.
std::string ReadText(const Json& value) {
  if (value.is_string()) return value.get<std::string>();
  if (value.is_primitive() && !value.is_null()) return value.dump();
  ThrowUnfit(value, "a text");
}

std::vector<std::string> ReadWords(const Json& value) {
  std::vector<std::string> words;
  ForEachWord(ReadText(value), [&](std::string_view word) { words.emplace_back(word); });
  return words;
}

std::vector<float> ReadNumbers(const Json& value, size_t count) {
  std::vector<float> numbers;
  numbers.reserve(count);
  if (value.is_array())
    for (auto& item : value) numbers.push_back(static_cast<float>(ReadNumber(item)));
  else
    ForEachWord(ReadText(value), [&](std::string_view word) { numbers.push_back(static_cast<float>(NumberIn(word))); });
  // With a count of 3, "2" becomes 2 2 2, while "1 2" throws below.
  if (numbers.size() == 1) numbers.resize(count, numbers[0]);
  if (numbers.size() != count) ThrowUnfit(value, fmt::format("{} numbers", count).c_str());
  return numbers;
}

// Fields that the object does not mention keep their values. An unknown name throws when it is
// reached, so the members before it have already been written.
void ReadRecord(const Json& value, void* record, const std::type_info& type) {
  if (!value.is_object()) ThrowUnfit(value, "a record");
  for (auto& [name, member] : value.items()) {
    auto field = Classes::FindField(type, name);
    if (!field) ThrowUnfit(name, "a known column");
    field->Write(record, member);
  }
}

Json WriteRecord(const void* record, const std::type_info& type) {
  Json members;
  // Methods, events and references have no Read and are left out. The accessors take a plain
  // pointer, hence the const_cast; reading changes nothing.
  for (auto& field : Classes::FieldsOf(type))
    if (field.Access->Read) members[field.Name] = field.Read(const_cast<void*>(record));
  return members;
}

namespace {
template <class... N>
Json Joined(N... numbers) {
  std::string text;
  ((text += fmt::format("{}{}", text.empty() ? "" : " ", numbers)), ...);
  return text;
}
}  // namespace

#define ENGINE_FORM(Type, read, write)                                           \
  void ValueForm<Type>::Read(const Json& value, Type& result) { result = read; } \
  Json ValueForm<Type>::Write(const Type& value) { return write; }

// For ivec2 the cast cuts fractions off: "1.9 2" becomes 1 and 2.
template <class V>
static V ReadVector(const Json& value) {
  auto numbers = ReadNumbers(value, V::length());
  V result{};
  for (int i = 0; i < V::length(); i++) result[i] = static_cast<typename V::value_type>(numbers[i]);
  return result;
}
static Rgba ReadColour(const Json& value) {
  if (auto colour = Rgba::Parse(ReadText(value))) return *colour;
  ThrowUnfit(value, "a colour");
}
static Rect ReadRect(const Json& value) {
  auto numbers = ReadNumbers(value, 4);
  return {numbers[0], numbers[1], numbers[2], numbers[3]};
}
// A share of 0.5 gives 127.5, which rounds to 128 and is written as 80. The clamp keeps shares
// outside 0 to 1 within two digits.
static std::string ColourText(const Rgba& colour) {
  auto part = [](float share) { return std::clamp(static_cast<int>(std::lround(share * 255)), 0, 255); };
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", part(colour.R), part(colour.G), part(colour.B), part(colour.A));
}

ENGINE_FORM(std::string, ReadText(value), value)
ENGINE_FORM(vec2, ReadVector<vec2>(value), Joined(value.x, value.y))
ENGINE_FORM(vec3, ReadVector<vec3>(value), Joined(value.x, value.y, value.z))
ENGINE_FORM(vec4, ReadVector<vec4>(value), Joined(value.x, value.y, value.z, value.w))
ENGINE_FORM(ivec2, ReadVector<ivec2>(value), Joined(value.x, value.y))
ENGINE_FORM(quat, FromDegrees(ReadVector<vec3>(value)), ValueForm<vec3>::Write(ToDegrees(value)))
ENGINE_FORM(Rgba, ReadColour(value), ColourText(value))
ENGINE_FORM(Rect, ReadRect(value), Joined(value.X, value.Y, value.Width, value.Height))
ENGINE_FORM(Names, Names(ReadText(value)), value.Text())
ENGINE_FORM(Json, value, value)

}  // namespace engine
