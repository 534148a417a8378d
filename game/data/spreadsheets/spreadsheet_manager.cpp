/*
 * Signs in to the spreadsheet service and downloads worksheets as tables. Authorize trades the
 * browser's code for the first tokens; after that, Read renews the access token when it is out of
 * date, downloads the CSV and converts it. Both ways to a token end in AskForTokens, which updates
 * the shared settings and saves them. Read needs a refresh token, so Authorize must have succeeded
 * once, in this run or an earlier one.
 */
#include "game/data/spreadsheets/spreadsheet_manager.h"

#include "game/data/spreadsheets/csv_to_json.h"
#include "game/data/spreadsheets/google_authorization_helper.h"
#include "game/foundation/date_time_util.h"

FIELDS(GoogleDataResponse, access_token, refresh_token, next_refresh_time)
FIELDS(GoogleSpreadsheetData, AssociatedSheetId, AssociatedWorksheetGid, TableName)
FIELDS(GoogleSpreadsheetContainer, ClientId, ClientSecret, Port, Response, Sheets)

namespace {
const std::string TokenAddress = "https://www.googleapis.com/oauth2/v4/token";
const std::string SheetsAddress = "https://docs.google.com/spreadsheets/d/";
}  // namespace

// A time that cannot be parsed counts as expired, which leads to a refresh.
bool GoogleDataResponse::IsFresh() const {
  auto next = DateTimeUtil::TryParseExactLocalString(next_refresh_time, DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss);
  return next && Clock::LocalNow() <= *next;
}

std::string SheetSearch::Address() const {
  return fmt::format("{}{}/export?format=csv&gid={}", SheetsAddress, Web::Escape(SheetId), Web::Escape(WorksheetId));
}

GoogleSpreadsheetContainer GoogleSpreadsheetContainer::Load(const std::string& path) {
  auto text = Files::Read(path);
  if (!text) throw std::runtime_error("There are no spreadsheet settings in " + path);
  GoogleSpreadsheetContainer settings;
  ReadRecord(Json::parse(*text), &settings, typeid(settings));
  return settings;
}

void GoogleSpreadsheetContainer::Save(const std::string& path) const {
  auto folder = std::filesystem::path(path).parent_path();
  std::filesystem::create_directories(folder);
  // Closes the folder to other users before the file with the secrets is written into it.
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  Files::Write(path, ValueForm<GoogleSpreadsheetContainer>::Write(*this).dump(2));
}

SpreadsheetManager::SpreadsheetManager(std::string settingsPath)
    : _settingsPath(std::move(settingsPath)), _config(GoogleSpreadsheetContainer::Load(_settingsPath)) {}

Task<> SpreadsheetManager::Authorize() {
  // The helper must live until the tokens are requested: it receives the browser's answer and also
  // knows the redirect address.
  GoogleAuthorizationHelper helper(_config.Port);
  fmt::print("Open this address in a browser, and let it read the spreadsheets:\n{}\n",
             helper.ConsentAddress(_config.ClientId));
  // The wait that follows blocks, so an address left in the buffer would not be seen by the
  // designer.
  std::fflush(stdout);
  auto code = helper.WaitForCode();
  // The code is still escaped from the address, and escaping it again would change it. The
  // redirect address has to equal the one in the consent link, or the service refuses the
  // exchange.
  auto form =
      fmt::format("grant_type=authorization_code&code={}&redirect_uri={}", code, Web::Escape(helper.RedirectAddress()));
  // An answer may hold an access token but no refresh token, so success alone is not enough here.
  if (!co_await AskForTokens(form) || !IsAuthorized())
    throw std::runtime_error("the spreadsheet service has given no refresh_token");
}

Task<> SpreadsheetManager::CheckForRefreshToken() {
  if (_config.Response.IsFresh()) co_return;
  // The first check that finds an old token starts the refresh; others that come before it is done
  // wait for the same one.
  if (!_refresh || _refresh->IsDone()) _refresh = Begin(RefreshToken());
  co_await *_refresh;
}

// After a failure the next check tries again.
Task<> SpreadsheetManager::RefreshToken() {
  Log::Info("Refreshing Token");
  // The refresh token stays valid for many requests, while each access token lasts only for a
  // limited time.
  auto form =
      fmt::format("refresh_token={}&grant_type=refresh_token&scope=", Web::Escape(_config.Response.refresh_token));
  if (co_await AskForTokens(form)) Log::Info("The token was refreshed");
}

Task<bool> SpreadsheetManager::AskForTokens(std::string form) {
  form +=
      fmt::format("&client_id={}&client_secret={}", Web::Escape(_config.ClientId), Web::Escape(_config.ClientSecret));
  WebReply reply = co_await Web::Send("POST", TokenAddress, form);
  // With exceptions turned off, a body that is not JSON gives a value that is no object, and the
  // next check catches it.
  Json tokens = Json::parse(reply.Body, nullptr, false);
  if (!reply.Error.empty() || !tokens.is_object() || !tokens.contains("access_token")) {
    Log::Error("The spreadsheet service has given no token: {}", reply.Error);
    co_return false;
  }
  _config.Response.access_token = tokens["access_token"].get<std::string>();
  // The answer to a refresh often has no new refresh token. The old one must then be kept, or the
  // designer would have to sign in again.
  if (tokens.contains("refresh_token")) _config.Response.refresh_token = tokens["refresh_token"].get<std::string>();
  // An answer at 10:00 with 3600 seconds gives 11:00. Without a duration the token expires at
  // once, so a later check asks for a new one.
  auto end = Clock::LocalNow() + std::chrono::seconds(tokens.value("expires_in", 0));
  _config.Response.next_refresh_time = end.Text(DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss);
  // Saved right away, so the next run can go on with these tokens without a browser.
  _config.Save(_settingsPath);
  co_return true;
}

Task<bool> SpreadsheetManager::Read(SheetSearch search) {
  co_await CheckForRefreshToken();
  // Built after the check, because a refresh replaces the access token.
  TextMap headers = {{"Authorization", "Bearer " + _config.Response.access_token}};
  WebReply reply = co_await Web::Send("GET", search.Address(), "", headers, 60);
  if (!reply.Error.empty()) {
    Log::Error("Fetch Failed : {} / {}", search.FileName, reply.Error);
    co_return false;
  }
  try {
    // The whole text is converted before the file is touched, so a reply that is no table leaves
    // the existing file as it was.
    std::string table = CsvToJson::ToJson(reply.Body, search.TitleColumn, search.TitleRow);
    CsvToJson::CreateTextFile(Files::ContentFolder() + "/tables", search.FileName, table);
  } catch (const std::exception& error) {
    // Turns the exception into a result, so that the caller can go on with the other tables.
    Log::Error("Failed to parse CSV to JSON : {} / {}", search.FileName, error.what());
    co_return false;
  }
  Log::Info("Fetch Success : {}", search.FileName);
  co_return true;
}
