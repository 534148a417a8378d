/*
 * Keeps the tab-separated texts of all languages in s_texts and finds them by key and column. Open
 * fills it and must run before the lookups can find anything; it then picks the stored language,
 * else the device's, else the first column. Where the current language has no text, lookups fall
 * back to the first column, and an unknown key gives an empty text. SetLanguage stores a new
 * choice and tells listeners through OnChanged.
 */
namespace engine::Localization {
namespace {

struct Column {
  std::string Name, Code;
};

// The texts of content/ are kept for as long as the program runs. Unchanged files are not read again.
struct Catalogue {
  Files::Times Files;
  std::vector<Column> Columns;  // the languages; a comment may be the last
  std::unordered_map<std::string, std::vector<std::string>> Terms, Categories;
  size_t Current = 0;
};
Catalogue s_texts;

constexpr char ChosenLanguage[] = "Language";  // a preference

std::vector<std::string> Cells(const std::string& line) {
  std::vector<std::string> cells;
  // Each step skips the cell and its tab. "a", two tabs and "b" give "a", "" and "b"; a tab at the
  // very end adds no empty cell.
  for (size_t start = 0; start < line.size(); start += cells.back().size() + 1)
    cells.push_back(line.substr(start, line.find('\t', start) - start));
  return cells;
}

// Ignores case, so "EN" finds "en"; the member pointer selects whether names or codes are
// compared.
std::optional<size_t> IndexOf(const std::string& text, std::string Column::* member) {
  auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
  for (size_t i = 0; i < s_texts.Columns.size(); i++)
    if (std::ranges::equal(s_texts.Columns[i].*member, text, isSame)) return i;
  return {};
}

void ReadHeader(const std::string& line) {
  std::vector<Column> columns;
  for (auto& cell : Cells(line)) {
    auto colon = cell.find(':');
    // "English:en" gives the name "English" and the code "en"; without a colon the code stays
    // empty.
    columns.push_back({cell.substr(0, colon), colon == std::string::npos ? "" : cell.substr(colon + 1)});
  }
  columns.erase(columns.begin());  // the column of keys
  // Texts are found by column index, so all files must have the same languages in the same order.
  // Only names are compared.
  if (!s_texts.Columns.empty() && !std::ranges::equal(columns, s_texts.Columns, {}, &Column::Name, &Column::Name))
    throw std::runtime_error("its languages differ from those of the other files");
  s_texts.Columns = std::move(columns);
}

// Translators may send files with the line ends of Windows.
bool ReadLine(std::istream& file, std::string& line) {
  if (!std::getline(file, line)) return false;
  if (line.ends_with('\r')) line.pop_back();
  return true;
}

void ReadTexts(std::istream& file) {
  std::string line;
  if (!ReadLine(file, line) || line.empty()) return;
  ReadHeader(line);
  while (ReadLine(file, line)) {
    auto cells = Cells(line);
    if (cells.empty()) continue;
    auto key = std::move(cells.front());
    cells.erase(cells.begin());
    // Gives each row one text per language: missing ones become empty, surplus cells are dropped.
    cells.resize(s_texts.Columns.size());
    auto slash = key.rfind('/');
    // A key must be unique across all files, not just within this one. It is copied here because
    // the next line still needs it.
    if (!s_texts.Terms.emplace(key, std::move(cells)).second) throw std::runtime_error(key + " stands there twice");
    // "shop/items/hat" is listed under "shop/items" but not under "shop".
    if (slash != std::string::npos) s_texts.Categories[key.substr(0, slash)].push_back(std::move(key));
  }
}

std::string TextAt(const std::string& term, size_t column) {
  auto texts = Find(term);
  if (!texts) return "";
  return column < texts->size() && !(*texts)[column].empty() ? (*texts)[column] : texts->front();
}

}  // namespace

Event<> OnChanged;

void Open(const std::string& contentFolder) {
  auto files = Files::List(contentFolder + "/texts", ".tsv");
  if (files != s_texts.Files) {
    // Starts empty, or the keys read before would count as duplicates.
    s_texts = {.Files = files};
    for (auto& [path, time] : files) {
      std::ifstream file(path);
      Log::Guard("Localization: " + path, [&] { ReadTexts(file); });
    }
  }
  auto chosen = IndexOf(Preferences::GetText(ChosenLanguage), &Column::Name);
  if (!chosen) chosen = IndexOf(Device::Language(), &Column::Code);
  s_texts.Current = chosen.value_or(0);
}

void Close() { s_texts.Current = 0; }

// The pointer is valid until Open reads the files anew.
const std::vector<std::string>* Find(const std::string& term) {
  auto found = s_texts.Terms.find(term);
  return found == s_texts.Terms.end() ? nullptr : &found->second;
}

std::string Text(const std::string& term) { return TextAt(term, s_texts.Current); }

std::string TextIn(const std::string& term, const std::string& language) {
  return TextAt(term, IndexOf(language, &Column::Name).value_or(0));
}

std::string Language() { return s_texts.Columns.empty() ? "" : s_texts.Columns[s_texts.Current].Name; }
std::string LanguageCode() { return s_texts.Columns.empty() ? "" : s_texts.Columns[s_texts.Current].Code; }

std::vector<std::string> Languages() {
  std::vector<std::string> names;
  for (auto& column : s_texts.Columns) names.push_back(column.Name);
  return names;
}

std::vector<std::string> TermsUnder(const std::string& category) {
  auto found = s_texts.Categories.find(category);
  return found == s_texts.Categories.end() ? std::vector<std::string>() : found->second;
}

void SetLanguage(const std::string& language) {
  auto index = IndexOf(language, &Column::Name);
  if (!index) {
    Log::Warning("[Localization] There is no language {}", language);
    return;
  }
  // Stores the name as the header spells it, whatever the case of the argument.
  Preferences::SetText(ChosenLanguage, s_texts.Columns[*index].Name);
  // The exchange returns the old index, so choosing the current language again raises nothing.
  if (std::exchange(s_texts.Current, *index) != *index) OnChanged.Raise();
}

std::string Fill(const std::string& text, const TextMap& parameters) {
  std::string filled;
  size_t place = 0;
  // With NAME as "Ann", "Hi {[NAME]}!" becomes "Hi Ann!". An unknown name stays as written, and
  // filled-in values are not searched again.
  for (size_t start; (start = text.find("{[", place)) != std::string::npos;) {
    auto end = text.find("]}", start);
    if (end == std::string::npos) break;
    auto value = parameters.Find(text.substr(start + 2, end - start - 2));
    filled += text.substr(place, start - place) + (value ? *value : text.substr(start, end + 2 - start));
    place = end + 2;
  }
  return filled + text.substr(place);
}

}  // namespace engine::Localization
