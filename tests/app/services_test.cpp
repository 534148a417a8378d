/*
 * Drives the game's wrappers around cloud, analytics, ads and store while the services below them
 * fail or answer late. WrapperTest cases call the managers directly and move time on with Run and
 * Await. ServicesTest cases boot a whole game up to the opened cafe and press the buttons on the
 * cards of the ad and the store. Both kinds read back what was sent from the log in the game's
 * folder, and where a service must recover, the test clears its faults first.
 */
#include "game/app/release_settings.h"
#include "game/app/services/ad_manager.h"
#include "game/app/services/attribution_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/iap_controller.h"
#include "game/app/services/remote_config_util.h"
#include "game/app/services/service_settings.h"
#include "game/app/start/initializer.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/services/stand_in_test.h"
#include "tests/test_game.h"

namespace {

// The data of all events of this name that were sent to analytics.
std::vector<Json> Sent(const std::string& event) {
  // The log holds one JSON object per line, and a missing log counts as no events. The order of
  // the file is kept, so index 0 is the first event of that name.
  std::vector<Json> sent;
  std::istringstream lines(Files::Read(Files::Folder() + "/analytics.log").value_or(""));
  for (std::string text; std::getline(lines, text);)
    if (auto line = Json::parse(text); line["event"] == event) sent.push_back(line["data"]);
  return sent;
}

using WrapperTest = StandInTest;

TEST_F(WrapperTest, RemoteConfigTimesOutAfterTenSecondsButIsUsedWhenItArrives) {
  // "huge" is 4294967301, which does not fit into 32 bits. Read as an int, only its lower half
  // remains, which is 5. The build number is published as a number but read as the text "7".
  Publish("settings.json",
          {{"hof_enabled", true}, {"content_build_number", 7}, {"huge", (1LL << 32) + 5}, {"share", 0.25}});
  Await(CloudServicesManager::StartCloudServices());
  // The answer needs 12 seconds, so Execute gives up after ten and returns false. Run(3) then goes
  // past the twelfth second, and the late values must still be taken over.
  Faults::Delay(12);
  EXPECT_FALSE(Await(RemoteConfigInitializer::Execute()));
  EXPECT_FALSE(RemoteConfigUtil::GetBoolValue(RemoteConfigKey::HallOfFameEnabled));
  Run(3);
  EXPECT_TRUE(RemoteConfigUtil::GetBoolValue(RemoteConfigKey::HallOfFameEnabled));
  EXPECT_EQ(ReleaseSettings::ContentBuildNumber(), "7");
  EXPECT_EQ(RemoteConfigUtil::GetLongValue("huge"), (1LL << 32) + 5);
  EXPECT_EQ(RemoteConfigUtil::GetIntValue("huge"), 5);
  EXPECT_EQ(RemoteConfigUtil::GetFloatValue("share"), 0.25f);
  EXPECT_TRUE(RemoteConfigUtil::ContainsKey(RemoteConfigKey::ExperimentInfo)) << "a default, though empty";
  EXPECT_FALSE(RemoteConfigUtil::ContainsKey("nothing"));
}

TEST_F(WrapperTest, RemoteConfigIsRetriedUntilItArrivesAndCachedForTheNextStart) {
  auto isHallOpen = [] { return RemoteConfigUtil::GetBoolValue(RemoteConfigKey::HallOfFameEnabled); };
  Faults::Fail("Cloud.FetchSettings");
  Await(CloudServicesManager::StartCloudServices());
  EXPECT_FALSE(Await(RemoteConfigInitializer::Execute()));
  EXPECT_FALSE(isHallOpen());
  Faults::Clear();
  // Execute is not called again here, so the value can only come from a retry that runs by itself.
  Run(11);
  EXPECT_TRUE(isHallOpen());

  // The fetch fails in this second start too. The flag was false after the first failure, so a
  // true one now must come from what the earlier start stored.
  Start("player");
  Faults::Fail("Cloud.FetchSettings");
  Await(CloudServicesManager::StartCloudServices());
  EXPECT_FALSE(Await(RemoteConfigInitializer::Execute()));
  EXPECT_TRUE(isHallOpen());
}

TEST_F(WrapperTest, NothingReachesTheCloudBeforeItHasStarted) {
  auto fetch = [&](const char* path) {
    return Await(CloudServicesManager::FetchStorageFileOnLocal(path, Folder + "/file"));
  };
  // Reported before the cloud has started, and expected to be dropped: the log read at the end
  // must not contain it, not even late.
  CrashLog::LogCrashReport("early", CrashLogLevel::Info);
  EXPECT_EQ(fetch("promotion/dice.png").Message, "CloudServicesManager not initialized");
  Await(CloudServicesManager::StartCloudServices());
  CrashLog::LogCrashReport("late", CrashLogLevel::Debug);
  EXPECT_TRUE(fetch("promotion/dice.png").IsSuccess);
  EXPECT_EQ(fetch("none").Message, "Failed to fetch storage file at none");
  EXPECT_NE(CloudServicesManager::Token(), "");
  auto reports = Files::Read(Files::Folder() + "/crash_reports.log").value();
  EXPECT_EQ(reports.find("early"), std::string::npos);
  EXPECT_NE(reports.find("[Debug] late"), std::string::npos);
}

TEST_F(WrapperTest, TheThirdAdOfADayIsReported) {
  // The first day reaches a third ad once, and its fourth adds nothing. The second day stops at
  // two, and the third day reaches three. That makes two events, and the stored text ends with the
  // three ads of the last day.
  for (int ads : {4, 2, 3}) {
    Pass(std::chrono::days(1));
    while (ads-- > 0) AttributionManager::TrackEvent_IAAComplete();
  }
  EXPECT_EQ(Sent("IAA_COUNT").size(), 2u);
  EXPECT_EQ(HashedPreferences::GetString("IAA_COMPLETE_COUNT"), "64|3");
}

struct ServicesTest : testing::Test {
  TestGame Game;

  // Taps through the start until the Initializer is done, for at most 240 half seconds, which is
  // two minutes. A second call boots again, which a test can use as closing and reopening the
  // game. The assertion leaves only this method, so the test itself goes on after a failure.
  void Start() {
    Game.Boot(std::chrono::minutes(1));
    auto isOpen = [] {
      auto start = Scenes::FindFirst<Initializer>();
      return start && start->IsInitialized;
    };
    for (int i = 0; i < 240 && !isOpen(); i++) {
      TestGame::TouchAnywhere();
      Game.RunSeconds(0.5);
    }
    ASSERT_TRUE(isOpen());
  }
  // Starts a purchase and answers the store's card with the given button. The second request must
  // be refused at once, as no frame runs before its Get. The returned answer belongs to the first
  // request, and it is done only if the caller sees the card's result.
  Answer<bool> Buy(const std::string& button) {
    auto purchase = IAPController::Instance()->Purchase("cafe.400101");
    EXPECT_FALSE(IAPController::Instance()->Purchase("cafe.400101").Get()) << "a second tap";
    Game.RunSeconds(0.5);
    Game.Press("Card/" + button);
    return purchase;
  }
  static int Purchases() { return Saved::Mentoring()->MyPurchaseCount; }
};

TEST_F(ServicesTest, TheFirstAdPlaysAndIsReportedThreeTimes) {
  Start();
  auto ad = AdManager::Instance()->ShowRewardAd(AdEntryPoint::Tip);
  Game.RunSeconds(4);
  EXPECT_TRUE(ad.Get());
  // A count of exactly one shows that nothing is missing or sent twice. It is an ASSERT because
  // the lines below index the first entry.
  for (auto event : {"AdRevenue", "te_ad_show", "ad_impression", "te_login", "ActivateApp", "SetPushToken"})
    ASSERT_EQ(Sent(event).size(), 1u) << event;
  EXPECT_EQ(Sent("te_ad_show")[0]["ad_entry_point"], "Tip");
  EXPECT_EQ(Sent("te_ad_show")[0]["tmp_worker"], 0);

  // An ad that is left early must give false and no further point, so AdPoint stays at the 1 from
  // the first ad.
  ad = AdManager::Instance()->ShowRewardAd(AdEntryPoint::Tip);
  Game.RunSeconds(0.5);
  Game.Press("Card/Leave without reward");
  EXPECT_FALSE(ad.Get());
  EXPECT_EQ(Saved::Resources()->AdPoint, 1);
}

TEST_F(ServicesTest, AFailedAdIsRetriedAfterIncreasingDelays) {
  Start();
  auto isReady = [] { return Ads::IsReady(ServiceSettings::Get("RewardedAdUnit")); };
  Faults::Fail("Ads.Load");
  AdManager::Instance()->ShowRewardAd(AdEntryPoint::Tip);
  // After the ad's 3 seconds, loading fails at once, again after 2 and again after 4 more. The
  // last second already belongs to the third wait, which lasts 8. With 6 more seconds 7 of them
  // are over and no ad is ready; 2 more go past the end.
  Game.RunSeconds(3 + 2 + 4 + 1);  // the ad, and three failures
  Faults::Clear();
  Game.RunSeconds(6);
  EXPECT_FALSE(isReady());
  Game.RunSeconds(2);
  EXPECT_TRUE(isReady());
}

TEST_F(ServicesTest, APurchaseIsGrantedOnceEvenIfTheGameIsClosed) {
  Start();
  EXPECT_FALSE(Buy("Cancel").Get());
  EXPECT_EQ(Sent("payment_fail").at(0)["fail_reason"], "USER_CANCELLED");
  Buy("Buy");
  EXPECT_EQ(Purchases(), 1);
  EXPECT_EQ(Sent("payment").at(0)["shop_id"], 400101);

  // The store still holds this purchase, one that is new to the game, and one of a product that no longer exists.
  auto transaction = Sent("payment")[0]["order_id"].get<std::string>().substr(std::strlen("ORDER."));
  Game.RunSeconds(1);
  Json held = {{{"product", "cafe.400101"}, {"transaction", transaction}},
               {{"product", "cafe.400102"}, {"transaction", "new"}},
               {{"product", "gone"}, {"transaction", "old"}}};
  // The first purchase must be stored before the game boots again, because the count of 2 below
  // builds on it.
  Preferences::Save().Wait();
  Game.RunSeconds(0.2);
  Files::Write(Files::Folder() + "/store.json", held.dump());
  Start();
  // One purchase from before the restart and one for "cafe.400102". The held "cafe.400101" has a
  // transaction that was already granted, so it adds nothing. Both are confirmed, while "gone"
  // stays with the store.
  EXPECT_EQ(Purchases(), 2);
  ASSERT_EQ(Store::Unconfirmed().size(), 1u);
  EXPECT_EQ(Store::Unconfirmed()[0].ProductId, "gone");
}

TEST_F(ServicesTest, APurchaseWaitsAtTheStoreWhenAnotherDeviceHasSignedIn) {
  Start();
  IAPController::Instance()->Purchase("cafe.400101");
  Game.RunSeconds(0.5);
  Faults::Fail("GameServer.SignInAsGuest", {}, true);  // as if another device had signed in
  GameServer::SignInAsGuest();
  // Cleared before the card is answered, so that the purchase is held back by the other sign-in
  // and not by a fault still at work.
  Faults::Clear();
  Game.Press("Card/Buy");
  Game.RunSeconds(1);
  EXPECT_EQ(Store::Unconfirmed().size(), 1u);
}

}  // namespace
