#pragma once

// Converts a worksheet into the document of a table: one row per line, without empty cells.
namespace CsvToJson {
// The title row has the names of the columns, beginning at the title column ("A", "B", ...).
std::string ToJson(const std::string& csvText, const std::string& titleColumn = "A", int titleRow = 1);
void CreateTextFile(const std::string& directory, const std::string& workSheetName, const std::string& contents);
}  // namespace CsvToJson
