#pragma once

// Turns a worksheet into the document of a table: one row a line, without its empty cells.
namespace CsvToJson {
// The names of the columns stand in the title row, from the title column on ("A", "B", ...).
std::string ToJson(const std::string& csvText, const std::string& titleColumn = "A", int titleRow = 1);
void CreateTextFile(const std::string& directory, const std::string& workSheetName, const std::string& contents);
}  // namespace CsvToJson
