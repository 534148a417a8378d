#pragma once

// Designers write the tables in spreadsheets; this brings them into content/tables. The running game never calls it.

// The tokens, as the spreadsheet service returns them.
struct GoogleDataResponse {
  std::string access_token, refresh_token;
  std::string next_refresh_time;  // local time, yyyyMMddHHmmss

  bool IsFresh() const;
};

// A worksheet and the table that it becomes.
struct GoogleSpreadsheetData {
  std::string AssociatedSheetId, AssociatedWorksheetGid;
  std::string TableName;
};

// Settings with secrets: they stay in the designer's own folder, closed to others, and never go into the project.
struct GoogleSpreadsheetContainer {
  std::string ClientId, ClientSecret;
  int Port = 8765;  // of this machine, to which the browser sends the answer of the first sign-in
  GoogleDataResponse Response;
  std::vector<GoogleSpreadsheetData> Sheets;

  static GoogleSpreadsheetContainer Load(const std::string& path);
  void Save(const std::string& path) const;
};

struct SheetSearch {
  std::string SheetId, WorksheetId, FileName;
  std::string TitleColumn = "A";  // where the names of the columns begin
  int TitleRow = 1;

  std::string Address() const;
};

class SpreadsheetManager {
 public:
  explicit SpreadsheetManager(std::string settingsPath);
  const std::vector<GoogleSpreadsheetData>& Sheets() const { return _config.Sheets; }

  // The first sign-in, which needs a browser and waits for it. After that, the settings hold the refresh token.
  bool IsAuthorized() const { return !_config.Response.refresh_token.empty(); }
  Task<> Authorize();
  Task<> CheckForRefreshToken();  // several checks at the same time refresh it only once
  Task<bool> Read(SheetSearch search);

 private:
  Task<> RefreshToken();
  Task<bool> AskForTokens(std::string form);

  std::string _settingsPath;
  GoogleSpreadsheetContainer _config;
  std::optional<Answer<>> _refresh;
};
