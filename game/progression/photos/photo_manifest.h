#pragma once

#include "game/foundation/csv_reader.h"

// A picture that a feed lists.
struct PhotoFileInfo {
  std::string FileName;  // without a path; the same in the storage and on the device
  DateTime UpdateDate, ExpirationDate;

  // Only for promotions.
  TextMap HeaderDict;  // captions by language code
  std::string Url;
};

// The table that lists the pictures of a feed. It comes from outside, so invalid rows are skipped.
namespace PhotoManifest {

inline constexpr auto FileManagerName = "file_manager.csv";
inline constexpr auto TempFileManagerName = "tmp_file_manager.csv";  // just downloaded, and not yet in use

std::vector<CSVReader::Record> ParseCSVFile(const std::filesystem::path& path);  // a missing file has no rows
std::vector<PhotoFileInfo> GetFileInfos(const std::vector<CSVReader::Record>& rows);

}  // namespace PhotoManifest
