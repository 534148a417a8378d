#pragma once

// Reads comma-separated tables. A field in double quotes may contain commas.
namespace CSVReader {

using Value = std::variant<int, float, std::string>;
using Record = OrderedMap<std::string, Value>;  // by the column names of the first line

std::vector<Record> Read(const std::string& text);

}  // namespace CSVReader
