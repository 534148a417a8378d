#include "services/cloud.h"
#include "services/server_content.h"
#include "services/store.h"

#include "game/server/backend_manager.h"
#include "tests/services/stand_in_test.h"

namespace {

using std::chrono::days;

void SignIn() {
  GameServer::SignInAsGuest().Wait();
  GameServer::UserInfo().Wait();
}

// An owner without a row makes at throw, so the test fails here and not in a later comparison.
Json RowOf(const std::string& table, const std::string& owner) {
  return GameServer::Rows(table, {{"owner_inDate", owner}}, 1).Wait().Data.at("rows").at(0);
}

TEST_F(StandInTest, ExactlyOneSeasonRunsOnAnyDayAndItsChartIsAlwaysNew) {
  SignIn();
  Json dateOfSeasons;
  for (auto suffix : {"", "_Debug"})
    for (int day = 0; day < 30; day++) {
      // The clock is not set back for the second suffix: 60 passes of 13 days cover 780 days.
      Pass(days(13));  // from before the dates in the chart until after them
      // Fixed-width digits from year to second sort like dates, so plain text comparison works
      // below. At 09:00 UTC on 15 March 2026 this gives 20260315010000.
      auto now = (Clock::UtcNow() - std::chrono::hours(8)).Text("yyyyMMddHHmmss");
      auto seasons = GameServer::Chart(std::string("SeasonalEvent") + suffix).Wait().Data.at("rows");
      auto sales = GameServer::Chart(std::string("ShopSellByDate") + suffix).Wait().Data.at("rows");
      // The start counts and the end does not, so a moment when one season ends and the next
      // begins still has exactly one.
      EXPECT_EQ(
          std::ranges::count_if(seasons, [&](auto& row) { return row["StartDate"] <= now && row["EndDate"] > now; }), 1)
          << now;
      for (auto& row : seasons) EXPECT_GT(row["EndDate"], now) << "the other one comes next";
      EXPECT_EQ(sales[0]["SaleEndDate"], seasons[0]["EndDate"]);
      auto charts = GameServer::Chart(std::string("ChartManager") + suffix).Wait().Data.at("rows");
      // exchange hands back the date of the previous pass and keeps the new one. The first pass
      // compares with null and so passes.
      EXPECT_NE(std::exchange(dateOfSeasons, charts[1]["updateDate"]), charts[1]["updateDate"]);
    }
}

TEST_F(StandInTest, AChangedChartArrivesWithTheNextSignIn) {
  auto backend = BackendManager::Instance();
  auto rewards =
      BackendManager::GetChartNameWithVersion(BackendManager::GetChartName(ChartName::AttendancePassReward), 1);
  // Signs in again before looking, so the second call can see what was published in between.
  auto firstRow = [&] {
    Await(backend->LoginAsGuest());
    return backend->ChartPayloadDict.at(rewards).at("rows").at(0);
  };
  auto chart = ServerContent::Read("charts/AttendancePassReward_v1.json");
  EXPECT_EQ(firstRow(), chart["rows"][0]);
  chart["rows"][0]["RewardAmount"] = "77";
  Publish("charts/AttendancePassReward_v1.json", chart);
  EXPECT_EQ(firstRow()["RewardAmount"], "77");
}

TEST_F(StandInTest, NeighboursMakeProgressAndShowOnlyWhatMentoringReads) {
  SignIn();
  std::string bramble = GameServer::FindUser({{"nickname", "Bramble"}}).Wait().Data.at("row").at("inDate");
  // From 2 March this leads to 5 March, the login date expected below.
  Pass(days(3));
  EXPECT_EQ(RowOf("MentoringData", bramble)["my_ad_cnt"], 30);
  EXPECT_EQ(RowOf("UserData", bramble)["l_sym"], 10002);
  auto user = GameServer::FindUser({{"inDate", bramble}}).Wait().Data.at("row");
  EXPECT_TRUE(user.at("lastLogin").get<std::string>().starts_with("2026-03-05"));
  EXPECT_EQ(GameServer::Rows("ResourceData", {{"owner_inDate", bramble}}).Wait().Status, "403");
  EXPECT_EQ(GameServer::FindUser({{"guest", GameServer::GuestId()}}).Wait().Status, "404");
  EXPECT_EQ(GameServer::ChangeNickname("Juniper").Wait().Status, "409");
}

TEST_F(StandInTest, ANameIsFreeOnceItsPlayerHasLeftTheAccount) {
  constexpr auto name = "Brewster";
  SignIn();
  GameServer::ChangeNickname(name).Wait();
  GameServer::Withdraw().Wait();
  GameServer::ForgetGuest();
  SignIn();
  // Kept for the last check, because the next sign-in is for another account.
  auto guest = GameServer::UserRow();
  EXPECT_TRUE(GameServer::ChangeNickname(name).Wait().IsSuccess);

  GameServer::SignIn(AccountType::Google, "Google:Mocha").Wait();
  // The guest still holds the name here. Once the guest is given up, the same request succeeds.
  EXPECT_EQ(GameServer::ChangeNickname(name).Wait().Status, "409");
  GameServer::GiveUpGuest().Wait();
  EXPECT_EQ(GameServer::FindUser({{"nickname", name}}).Wait().Status, "404");
  EXPECT_TRUE(GameServer::ChangeNickname(name).Wait().IsSuccess);
  EXPECT_EQ(GameServer::FindUser({{"inDate", guest}}).Wait().Data.at("row").at("nickname"), name)
      << "apprentices still find their mentor";
}

TEST_F(StandInTest, APlayerWhoHadAMentorGetsAnApprenticeADay) {
  SignIn();
  GameServer::Write({{.Table = "MentoringData", .Data = {{"rg_mt_cnt", 0}, {"rg_as_mt_cnt", 0}}}}).Wait();
  auto apprenticesAfter = [](TimeSpan away) {
    Pass(away);
    SignIn();
    return RowOf("MentoringData", GameServer::UserRow())["rg_as_mt_cnt"];
  };
  EXPECT_EQ(apprenticesAfter(days(1)), 0);
  std::string row = RowOf("MentoringData", GameServer::UserRow())["inDate"];
  GameServer::Write({{.Table = "MentoringData", .RowId = row, .Data = {{"rg_mt_cnt", 1}}}}).Wait();
  // Two days away bring one apprentice, not two, and the hour after that brings none.
  EXPECT_EQ(apprenticesAfter(days(2)), 1);
  EXPECT_EQ(apprenticesAfter(std::chrono::hours(1)), 1);
}

TEST_F(StandInTest, LikesAreSharedAndDoNotChangeOtherMetadata) {
  const std::string picture = "hall_of_fame/rain.png", file = Folder + "/picture.png";
  Cloud::SetMetadata(picture, {{"lk_cnt", "121"}}).Wait();
  // Another player's folder with the same server folder: the count of 121 has to come from the
  // server's side.
  Start("other player");
  auto metadata = Cloud::Metadata(picture).Wait();
  EXPECT_EQ(metadata["lk_cnt"], "121");
  EXPECT_EQ(metadata["nk_name"], "Bramble");
  for (std::string folder : {"hall_of_fame/", "promotion/"}) {
    Cloud::Download(folder + "file_manager.csv", file).Wait();
    std::istringstream lines(Files::Read(file).value());
    std::string line;
    // The first getline skips the heading. In the other lines the text before the first comma is
    // the picture's name; a line without a comma is taken whole.
    for (std::getline(lines, line); std::getline(lines, line);) {
      Cloud::Download(folder + line.substr(0, line.find(',')), file).Wait();
      EXPECT_TRUE(Picture::Decode(Files::Read(file).value())) << line;
    }
  }
  // A path that climbs out of the storage and a picture that does not exist must both throw.
  EXPECT_ANY_THROW(Cloud::Download("../cloud_storage.sqlite", file).Wait());
  EXPECT_ANY_THROW(Cloud::SetMetadata("hall_of_fame/none.png", {{"lk_cnt", "1"}}).Wait());
}

TEST_F(StandInTest, DamagedLikesStartOver) {
  // This is no SQLite database, so the count has to come from somewhere else: 120 again.
  Files::Write(Folder + "/server/cloud_storage.sqlite", std::string(4096, 'x'));
  EXPECT_EQ(Cloud::Metadata("hall_of_fame/rain.png").Wait()["lk_cnt"], "120");
}

TEST_F(StandInTest, TheStoreHasTitlesAndSalePrices) {
  // Products are read by their position in the request, so the one on sale is second.
  auto products = Store::Open({"cafe.200002", "cafe.200002.sale", "cafe.200001"}).Wait();
  EXPECT_EQ(products[0].PriceText, "$9.99");
  EXPECT_EQ(products[1].PriceText, "$6.99");
  EXPECT_EQ(products[1].Title, "Never an ad again");
  EXPECT_EQ(products[2].PriceText, "$2.99");
}

}  // namespace
