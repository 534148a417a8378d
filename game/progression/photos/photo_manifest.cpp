/*
 * Turns the rows of a CSV table into picture records. Each cell is first converted to text,
 * whatever type the reader gave it, and a missing column reads as empty text, so a row without a
 * date fails like one with a malformed date. A rejected row is dropped without stopping the
 * others.
 */
#include "game/progression/photos/photo_manifest.h"

#include "game/foundation/text_util.h"

namespace {

std::string TextOf(const CSVReader::Value& value) {
  return std::visit([](auto& content) { return fmt::format("{}", content); }, value);
}

std::string TextIn(const CSVReader::Record& row, const std::string& column) {
  auto value = row.Find(column);
  return value ? TextOf(*value) : "";
}

std::optional<DateTime> DateIn(const CSVReader::Record& row, const std::string& column) {
  return DateTime::Parse(TextIn(row, column), "yyyy-MM-dd-HH:mm", DateTime::Utc);
}

// Files of that name are written and deleted, so it must not lead out of the folder, or to a manifest.
bool CanNamePicture(std::string name) {
  name = TextUtil::ToLower(name);  // some devices ignore case in file names
  if (name == PhotoManifest::FileManagerName || name == PhotoManifest::TempFileManagerName) return false;
  if (name.starts_with('.') || name.ends_with('.')) return false;
  // The inner dots go before the check, so "cat.v2.png" is judged as "catv2png". The caller's name
  // stays as it was.
  std::erase(name, '.');
  return TextUtil::IsPlainName(name);
}

TextMap HeadersIn(const CSVReader::Record& row) {
  constexpr std::string_view prefix = "header_";
  TextMap headers;
  for (auto& [column, value] : row) {
    if (!column.starts_with(prefix)) continue;
    auto language = column.substr(prefix.size());
    // Only the part up to the next underscore counts: "header_en" and "header_en_US" both give
    // "en", and the later column wins.
    headers[language.substr(0, language.find('_'))] = TextOf(value);
  }
  return headers;
}

}  // namespace

std::vector<CSVReader::Record> PhotoManifest::ParseCSVFile(const std::filesystem::path& path) {
  return CSVReader::Read(Files::Read(path).value_or(""));
}

std::vector<PhotoFileInfo> PhotoManifest::GetFileInfos(const std::vector<CSVReader::Record>& rows) {
  std::vector<PhotoFileInfo> infos;
  std::set<std::string> taken;
  for (auto& row : rows) {
    auto name = TextIn(row, "file_name");
    auto updated = DateIn(row, "update_date"), expires = DateIn(row, "expiration_date");
    // The insertion stands last, so only an otherwise valid row claims its name. Of "Cat.png" and
    // "cat.png", the first valid row is kept.
    if (CanNamePicture(name) && updated && expires && taken.insert(TextUtil::ToLower(name)).second)
      infos.push_back({name, *updated, *expires, HeadersIn(row), TextIn(row, "url")});
  }
  return infos;
}
