// Fetches the tables from the designers' spreadsheets into content/tables: all, or those that are named.
//   mugwell-import [TABLE...]

#include "game/data/folders.h"
#include "game/data/spreadsheets/spreadsheet_manager.h"

// Returns 0 only if every table that was asked for has been written. A failed table does not stop
// the others, but an exception ends the run.
int main(int count, char** arguments) {
  const std::vector<std::string> wanted(arguments + 1, arguments + count);
  try {
    Files::SetFolders(FindContentFolder(), UserFolder() + "/.config/mugwell");
    SpreadsheetManager spreadsheets(Files::Folder() + "/spreadsheets.json");
    // Checks all names before any sign-in or download, so a mistyped one leaves every table
    // untouched.
    for (const std::string& table : wanted)
      if (!std::ranges::count(spreadsheets.Sheets(), table, &GoogleSpreadsheetData::TableName))
        throw std::runtime_error("the spreadsheet settings name no table " + table);
    // Wait blocks until the task is done, so the sign-in is complete before the first table is
    // read.
    if (!spreadsheets.IsAuthorized()) Begin(spreadsheets.Authorize()).Wait();
    bool isComplete = true;
    for (const GoogleSpreadsheetData& sheet : spreadsheets.Sheets()) {
      if (!wanted.empty() && !std::ranges::count(wanted, sheet.TableName)) continue;
      SheetSearch search{sheet.AssociatedSheetId, sheet.AssociatedWorksheetGid, sheet.TableName};
      // Unlike &&, this operator evaluates its right side even after a failure, so the remaining
      // tables are still fetched.
      isComplete &= Begin(spreadsheets.Read(search)).Wait();
    }
    return isComplete ? 0 : 1;
  } catch (const std::exception& error) {
    fmt::print(stderr, "mugwell-import: {}\n", error.what());
    return 1;
  }
}
