/*
 * Turns the CSV text of a worksheet into JSON in three steps: split it into rows of cells, pair
 * each cell with the title of its column, and lay out each row as an object. Rows above the title
 * row are ignored, and problems with the input are reported as exceptions.
 */
#include "game/data/spreadsheets/csv_to_json.h"

namespace {
using Cells = std::vector<std::string>;

// A cell in quotes may contain commas, line breaks and doubled quotes.
std::vector<Cells> SplitCells(const std::string& csvText) {
  // There is always a current row with a current cell to append to. A line break at the end of the
  // text therefore leaves a last row with one empty cell, which ToJson drops.
  std::vector<Cells> rows{{""}};
  bool isQuoted = false;
  for (size_t i = 0; i < csvText.size(); ++i) {
    char letter = csvText[i];
    if (letter == '"') {
      // Inside quotes, two quotes stand for one, and the second is skipped here: "a ""b""" becomes
      // a "b".
      if (isQuoted && i + 1 < csvText.size() && csvText[i + 1] == '"')
        rows.back().back() += csvText[++i];
      else
        isQuoted = !isQuoted;
    } else if (isQuoted) {
      rows.back().back() += letter;
    } else if (letter == ',') {
      rows.back().emplace_back();
    } else if (letter == '\n') {
      // Lines may end in \r\n: the \r is dropped outside quotes, and the \n alone ends the row.
      rows.push_back({""});
    } else if (letter != '\r') {
      rows.back().back() += letter;
    }
  }
  if (isQuoted) throw std::runtime_error("a quote is not closed");
  return rows;
}

// Only TRUE, FALSE and valid JSON numbers lose their quotes. 12 becomes a number, but 007 is not
// valid JSON and stays text, as does a cell such as [1,2].
Json ValueOf(const std::string& cell) {
  if (cell == "TRUE") return true;
  if (cell == "FALSE") return false;
  Json number = Json::parse(cell, nullptr, false);
  return number.is_number() ? number : Json(cell);
}

// Counts in base 26 with A as 1, then makes the result zero-based: AB is 1 * 26 + 2 = 28, so
// column 27.
size_t ColumnOf(const std::string& letters) {
  size_t column = 0;
  for (char letter : letters) column = column * 26 + std::toupper(letter) - 'A' + 1;
  return column - 1;
}

// The format of the files in content/tables: a row begins on a new line, and wraps before the line gets too wide.
std::string WrappedRow(const std::vector<std::string>& cells) {
  constexpr size_t width = 120;
  std::vector<std::string> lines{"  {" + cells.front()};
  for (auto& cell : std::span(cells).subspan(1)) {
    lines.back() += ",";
    // Leaves room for the end of the row, so that even the last cell fits with its bracket and
    // comma. A single cell that is wider than the limit still gets a line, since cells are never
    // split.
    if (lines.back().size() + cell.size() + std::strlen(" },") > width) lines.push_back("  ");
    lines.back() += " " + cell;
  }
  return fmt::format("{}}}", fmt::join(lines, "\n"));
}
}  // namespace

std::string CsvToJson::ToJson(const std::string& csvText, const std::string& titleColumn, int titleRow) {
  std::vector<Cells> rows = SplitCells(csvText);
  if (titleRow < 1 || titleRow > std::ssize(rows)) throw std::runtime_error("it has no title row");
  const Cells& titles = rows[titleRow - 1];
  // The reply may be a sign-in page instead of a table.
  if (!std::ranges::count(titles, "Status") && !std::ranges::count(titles, "Key"))
    throw std::runtime_error("it has no column Status or Key");
  std::vector<std::string> lines;
  // Title rows count from one and the vector from zero, so this index is already the row below the
  // titles.
  for (size_t i = titleRow; i < rows.size(); ++i) {
    std::vector<std::string> cells;
    // A row may be shorter or longer than the titles; only columns that both have are read.
    for (size_t column = ColumnOf(titleColumn); column < std::min(titles.size(), rows[i].size()); ++column) {
      if (titles[column].empty() || rows[i][column].empty()) continue;
      cells.push_back(fmt::format("{}: {}", Json(titles[column]).dump(), ValueOf(rows[i][column]).dump()));
    }
    // A row without any values gives no object. WrappedRow also relies on this, because it needs a
    // first cell.
    if (!cells.empty()) lines.push_back(WrappedRow(cells));
  }
  return lines.empty() ? "[]\n" : fmt::format("[\n{}\n]\n", fmt::join(lines, ",\n"));
}

void CsvToJson::CreateTextFile(const std::string& directory, const std::string& workSheetName,
                               const std::string& contents) {
  Files::Write(fmt::format("{}/{}.json", directory, workSheetName), contents);
}
