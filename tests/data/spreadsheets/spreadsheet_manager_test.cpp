/*
 * Checks the way from an online spreadsheet to a table file: the address of a sheet, the sign-in,
 * the conversion from CSV to JSON and the stored settings. The sign-in test plays the browser and
 * sends its answers to the helper's own redirect address.
 */
#include "game/data/spreadsheets/spreadsheet_manager.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <future>

#include "game/data/spreadsheets/csv_to_json.h"
#include "game/data/spreadsheets/google_authorization_helper.h"

TEST(CsvToJson, WritesARowOnALine) {
  std::string csv =
      "notes,,\r\n"
      "note,Status,Name,Amount\r\n"
      ",TRUE,\"a, \"\"b\"\"\nc\",1.07\r\n"
      "only a note,,,\r\n"
      ",FALSE,,007\r\n";
  // Reading starts at column B and row 2, which skips the notes. A row with nothing but a note
  // disappears, and an empty cell leaves out its key. 1.07 becomes a number, but 007 stays text,
  // since a number would lose its zeros.
  EXPECT_EQ(CsvToJson::ToJson(csv, "B", 2),
            "[\n"
            R"(  {"Status": true, "Name": "a, \"b\"\nc", "Amount": 1.07},)"
            "\n"
            R"(  {"Status": false, "Amount": "007"})"
            "\n]\n");
  EXPECT_EQ(CsvToJson::ToJson("Key,Value"), "[]\n");
  // A page of HTML or a quote left open must throw instead of passing for an empty table.
  for (auto text : {"", "<html>", "Status,\"open"}) EXPECT_THROW(CsvToJson::ToJson(text), std::runtime_error) << text;
}

TEST(Spreadsheets, AddressCannotBeChangedByAnId) {
  std::string address = SheetSearch{"../x?a", "0&b=1", "Shop"}.Address();
  EXPECT_TRUE(address.starts_with("https://"));
  EXPECT_TRUE(address.ends_with("/spreadsheets/d/..%2Fx%3Fa/export?format=csv&gid=0%26b%3D1")) << address;
}

TEST(Spreadsheets, ExpiredTokensAreRefreshed) {
  Clock::Set(DateTime::Of(2026, 5, 1, 8, 0, 0, DateTime::Utc), {});
  // One second after the clock is still fresh. One second before it, an empty time or an
  // unreadable one calls for a refresh.
  EXPECT_TRUE((GoogleDataResponse{.next_refresh_time = "20260501080001"}.IsFresh()));
  for (auto time : {"20260501075959", "", "tomorrow"}) {
    EXPECT_FALSE((GoogleDataResponse{.next_refresh_time = time}.IsFresh())) << time;
  }
}

TEST(Spreadsheets, OnlyTheAnswerToItsOwnRequestSignsIn) {
  GoogleAuthorizationHelper helper(0);
  auto consent = helper.ConsentAddress("a client");
  EXPECT_NE(consent.find("client_id=a%20client&redirect_uri=" + Web::Escape(helper.RedirectAddress())), consent.npos);
  // The state is the last parameter and is cut out together with "&state=", so it can be appended
  // to an answer as it is.
  auto state = consent.substr(consent.find("&state="));
  auto comeBack = [&](const std::string& answer) {
    return Web::Send("GET", helper.RedirectAddress() + "/?" + answer).Wait();
  };

  // WaitForCode blocks until an answer arrives, so it waits in a task while the test sends the
  // requests.
  auto code = std::async([&] { return helper.WaitForCode(); });
  // A wrong state gets a 404 and does not end the waiting, so the right answer still comes
  // through. The code is returned as it was sent, still escaped.
  EXPECT_EQ(comeBack("code=stolen&state=guessed").Status, 404);
  EXPECT_NE(comeBack("code=4%2F7" + state).Body.find("<h1>"), std::string::npos);
  EXPECT_EQ(code.get(), "4%2F7");

  auto refusal = std::async([&] { return helper.WaitForCode(); });
  comeBack("error=access_denied" + state);
  EXPECT_THROW(refusal.get(), std::runtime_error);
}

TEST(Spreadsheets, SecretsAreReadableOnlyByTheirOwner) {
  // The process id keeps test runs at the same time out of each other's folder. Save creates the
  // folder itself and opens it to its owner alone.
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("spreadsheets-{}", getpid());
  GoogleSpreadsheetContainer settings;
  settings.ClientSecret = "secret";
  settings.Sheets = {{"sheet", "7", "Shop"}};
  settings.Save(folder / "settings.json");
  EXPECT_EQ(std::filesystem::status(folder).permissions(), std::filesystem::perms::owner_all);
  auto loaded = GoogleSpreadsheetContainer::Load(folder / "settings.json");
  EXPECT_EQ(loaded.ClientSecret, "secret");
  EXPECT_EQ(loaded.Sheets.at(0).TableName, "Shop");
  std::filesystem::remove_all(folder);
}
