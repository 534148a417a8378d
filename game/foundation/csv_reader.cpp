/*
 * Splits a table into lines and fields, then turns each field into a number or text. The first
 * line supplies the keys of the records.
 */
#include "game/foundation/csv_reader.h"

#include "game/foundation/text_util.h"

namespace {

std::vector<std::string> SplitLines(const std::string& text) {
  // Starts with one line, so Read finds a first line even in an empty text.
  std::vector<std::string> lines(1);
  for (size_t i = 0; i < text.size(); i++) {
    if (text[i] != '\r' && text[i] != '\n') {
      lines.back() += text[i];
      continue;
    }
    // Two different break characters in a row are one break, as in Windows files, but two equal
    // ones are two.
    bool isPair = i + 1 < text.size() && text[i + 1] != text[i] && (text[i + 1] == '\r' || text[i + 1] == '\n');
    if (isPair) i++;
    lines.emplace_back();
  }
  return lines;
}

// A comma separates fields if an even number of quotes follows it.
std::vector<std::string> SplitFields(const std::string& line) {
  std::vector<std::string> fields(1);
  // In a,"b,c" there are two quotes, so this starts as false: the first comma splits, the second
  // doesn't.
  bool isQuoted = std::ranges::count(line, '"') % 2;
  for (char letter : line) {
    if (letter == '"') isQuoted = !isQuoted;
    if (letter == ',' && !isQuoted)
      fields.emplace_back();
    else
      fields.back() += letter;
  }
  return fields;
}

CSVReader::Value ReadField(std::string field) {
  field.erase(0, std::min(field.find_first_not_of('"'), field.size()));
  field.erase(field.find_last_not_of('"') + 1);
  std::erase(field, '\\');
  // Integers are tried first, so that 12 doesn't become a float.
  if (auto number = TextUtil::TryParseInt(field)) return *number;
  if (auto number = TextUtil::TryParseFloat(field)) return *number;
  return field;
}

}  // namespace

std::vector<CSVReader::Record> CSVReader::Read(const std::string& text) {
  std::vector<Record> records;
  auto lines = SplitLines(text);
  auto columns = SplitFields(lines[0]);
  for (size_t i = 1; i < lines.size(); i++) {
    auto fields = SplitFields(lines[i]);
    // Skips blank lines, including the one after a final line break.
    if (fields[0].empty()) continue;
    Record& record = records.emplace_back();
    // Missing fields get no entry, and surplus ones are dropped.
    for (size_t j = 0; j < std::min(columns.size(), fields.size()); j++) record[columns[j]] = ReadField(fields[j]);
  }
  return records;
}
