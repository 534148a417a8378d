/*
 * Signs players in and out, links, withdraws and pays while chosen server calls fail, and checks
 * that the game can go on and that no cafe, cash or payment ends up with the wrong account. The
 * fixture's Choice, Person and KeptCafe are the answers that PlayOn gives, so they must be set
 * before the step that asks. Start boots the game again, so what a test reads after it has
 * outlasted the restart. Ask presses a button without waiting, for tests that interfere halfway,
 * while SignIn, SignOut and Withdraw play on until the cafe is open.
 */
#include <SQLiteCpp/SQLiteCpp.h>
#include <gtest/gtest.h>

#include <random>

#include "services/faults.h"
#include "services/game_server_store.h"

#include "game/app/release_settings.h"
#include "game/app/services/iap_controller.h"
#include "game/app/services/iap_manager.h"
#include "game/app/start/initializer.h"
#include "game/app/start/start_failure.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"
#include "game/foundation/permission_util.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/photo_util.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/google_sign_in_manager.h"
#include "game/server/user_manager.h"
#include "game/ui/connection_cover.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "tests/balance.h"
#include "tests/server/account_game.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace {

TEST_F(AccountTest, AGuestKeepsTheCafeThroughLinkSignOutAndReturn) {
  auto guest = Account();
  Earn();
  auto cash = Cash();
  // The link itself works. A failure to give up the guest must neither undo it nor leave the
  // guest's id on the device.
  Faults::Fail("GameServer.GiveUpGuest");
  SignIn("Mocha");
  EXPECT_EQ(Account(), guest);
  EXPECT_FALSE(UserManager::Instance()->IsGuest());
  EXPECT_EQ(GameServer::GuestId(), "");
  Start();
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));

  // From here on, the question after signing out is answered with a new guest, so the account
  // changes.
  Choice = "Guest";
  SignOut();
  EXPECT_NE(Account(), guest);
  SignIn("Mocha");  // this account has its own game, which continues
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));

  Choice = "Google";
  Withdraw();  // the next sign-in to the same platform account starts a new game
  EXPECT_NE(Account(), guest);
  EXPECT_NE(Cash(), cash);
}

TEST_F(AccountTest, AGuestMayKeepTheCafeEvenIfTheAccountHasOne) {
  // The account gets a cafe first and then a guest earns on the same device, so the later sign-ins
  // find two cafes and have to ask.
  SignIn("Mocha");
  Earn();
  Choice = "Guest";
  SignOut();
  auto guest = Account();
  Earn();
  auto cash = Cash();
  // Closing the question chooses neither cafe, so the player must stay the same guest with the
  // same cash.
  KeptCafe = "Close";
  SignIn("Mocha");
  EXPECT_TRUE(UserManager::Instance()->IsGuest());
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));

  KeptCafe = "TwoCafes/Device/Keep";
  Faults::Fail("GameServer.Link", {}, true);  // done on the server; only the answer fails
  SignIn("Mocha");
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));
  // The server has linked the guest already, and this second try has to accept that instead of
  // failing on it.
  SignIn("Mocha");
  EXPECT_FALSE(UserManager::Instance()->IsGuest());
  Start();
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));
}

TEST_F(AccountTest, SigningInToADamagedCafeIsRefused) {
  SignIn("Mocha");
  // UserRow follows the player who is signed in, so it has to be read before signing out.
  auto owner = GameServer::UserRow();
  Choice = "Guest";
  SignOut();
  auto guest = Account();
  SQLite::Database server(GameServer::Folder() + "/game_server.sqlite", SQLite::OPEN_READWRITE);
  // A lone brace is not valid JSON, so the row exists but cannot be read. The count of one changed
  // row shows that the damage has hit its target.
  SQLite::Statement damage(server, "UPDATE rows SET data = '{' WHERE name = 'CafeData' AND owner = ?");
  damage.bind(1, owner);
  ASSERT_EQ(damage.exec(), 1);

  // The player wants to keep the device's cafe, and still the sign-in must be refused as a whole,
  // with the guest and the account unchanged.
  KeptCafe = "TwoCafes/Device/Keep";
  SignIn("Mocha");
  EXPECT_TRUE(UserManager::Instance()->IsGuest());
  EXPECT_EQ(Account(), guest);
  EXPECT_EQ(GoogleSignInManager::UserId(), "") << "the player is signed out of the platform again";
}

TEST_F(AccountTest, TwoDevicesTakeTurnsWithoutAQuestion) {
  SignIn("Mocha");
  auto account = Account();
  // Another player name acts as a second device, on which the account is not yet known.
  Game.Player = "tablet";
  Start();
  SignIn("Mocha");
  ASSERT_EQ(Account(), account);
  for (auto device : {"player", "tablet", "player"}) {
    Game.Player = device;
    // Boot is called without PlayOn, which would answer questions. Here the game must sign in by
    // itself within ten seconds.
    Game.Boot(std::chrono::minutes(1));
    Game.RunSeconds(10);
    EXPECT_TRUE(UserManager::Instance()->IsLoggedIn) << device;
    EXPECT_EQ(Account(), account);
  }
}

TEST_F(AccountTest, ADeletedCafeStaysGoneEvenIfTheGameClosesBeforeTheAnswer) {
  SignIn("Mocha");
  Earn();
  auto account = Account();
  // Puts a file into the account's photo folder, so that its removal can be seen.
  Saved::PhotoFeed().AddFeed(Picture(4, 4), 0, {}, 0);
  auto photos = PhotoUtil::PlayerFolder(account);
  ASSERT_FALSE(std::filesystem::is_empty(photos));
  // Ask does not wait for the result. The loop below stops as soon as the server has no row for
  // the player, and Start then closes the game before it has dealt with the answer.
  Ask(&ManageAccountWindowContext::PressWithdrawConfirmButton);
  while (!GameServer::UserRow().empty()) Program::Step(0.03);
  Start();
  EXPECT_NE(Account(), account);
  EXPECT_FALSE(std::filesystem::exists(photos));
}

// Adds purchases to the account tests. They are made through the store's card, and the store keeps
// a payment as unconfirmed until the game has stored it.
struct PaymentTest : AccountTest {
  static constexpr int Gems = 400101;

  static int Bought() { return Saved::Shop()->GetPurchaseCount(Gems); }
  // With a broken line the server stores the purchase but its answer is lost, so the cafe has the
  // product while one payment stays unconfirmed. The fault is set once the card is open, so that
  // it meets the writing after the payment. The flag counts as 1 or 0 in the last check.
  void Pay(bool isLineBroken = false) {
    IAPController::Instance()->Purchase(DataContainer::Instance()->ShopDict.at(Gems).GetSKU());
    Game.RunSeconds(0.5);
    if (isLineBroken) Faults::Fail("GameServer.Write", {}, true);
    Game.Press("Card/Buy");
    Game.RunSeconds(1);
    UINavigation::PopAll();
    EXPECT_EQ(Store::Unconfirmed().size(), isLineBroken);
  }
};

TEST_F(PaymentTest, GoesToThePlayerWhoPaid) {
  SignIn("Mocha");
  auto account = Account();
  // The payment stays open at the store while the player changes. It must not go to the guest, nor
  // be counted a second time when the payer returns.
  Pay(true);
  EXPECT_EQ(Bought(), 1);
  Choice = "Guest";
  SignOut();
  ASSERT_NE(Account(), account);
  EXPECT_EQ(Bought(), 0);
  SignIn("Mocha");
  ASSERT_EQ(Account(), account);
  EXPECT_EQ(Bought(), 1);
  Game.RunSeconds(1);
  EXPECT_TRUE(Store::Unconfirmed().empty());
}

TEST_F(PaymentTest, OfAGuestDoesNotGoToTheNextGuest) {
  // The fixture has already started as a guest. This answer is for the question that follows the
  // withdrawal.
  Choice = "Guest";
  auto guest = Account();
  Pay(true);
  Withdraw();
  ASSERT_NE(Account(), guest);
  EXPECT_EQ(Bought(), 0);
}

TEST_F(PaymentTest, ArrivesLateEvenIfTheServerHasLostTheGuest) {
  auto product = DataContainer::Instance()->ShopDict.at(Gems).GetSKU();
  IAPController::Instance()->Purchase(product);
  Game.RunSeconds(0.5);
  // Stands in for a payment that arrives after the game has closed. The payer has to be read now,
  // while the guest is still signed in.
  Json payment = {{"product", product}, {"transaction", "late"}, {"payer", IAPManager::Payer()}};
  Files::Write(Files::Folder() + "/store.json", Json::array({payment}).dump());
  auto server = std::filesystem::path(Files::Folder()).parent_path() / "server";
  // The game ends before its server folder is removed, so that the next start finds the payment
  // but no guest to go with it.
  Program::End();
  std::filesystem::remove_all(server);
  IsHeir = true;
  Start();
  EXPECT_EQ(Bought(), 1);
}

TEST_F(PaymentTest, OfAGivenUpCafeComesOnceTheServerAnswers) {
  constexpr int season = 1;
  // Keeps the row of the first device's account, to which the tablet's cafe is given up further
  // down.
  auto account = GameServer::UserRow();
  Game.Player = "tablet";
  Start();
  Saved::Seasons()->AddSeasonalEventModel(season);
  // The pass is permanent as well as counted as bought, so it has to move to the other cafe
  // together with the payment.
  Saved::Seasons()->SeasonalEventModelDict.Find(season)->HasPassForGood = true;
  Saved::Shop()->AddPurchaseCount(ProductId::GetSeasonalPackageShopIndex(season));
  Pay();
  // Done directly in the server's store, so neither device has seen it happen.
  GameServerStore(GameServer::Folder()).GiveUp(GameServer::UserRow(), account);
  Game.Player = "player";
  // Boot and PlayOn are called apart to put the fault between them. PlayOn clears it once the cafe
  // is open, and the game then has to ask again for the given-up rows within the twelve seconds.
  Game.Boot(std::chrono::minutes(1));
  Faults::Fail("GameServer.GivenUpRows");
  PlayOn();
  Game.RunSeconds(12);
  EXPECT_EQ(Bought(), 1);
  EXPECT_TRUE(GameLogic::SeasonalEvent().IsSeasonalEventPaidPassPurchased(season)) << "it was sold for good";
}

TEST_F(PaymentTest, IsKeptWhicheverCafeThePlayerChooses) {
  Choice = "Guest";
  int payments = 0;
  for (auto kept : {"Device", "Account"}) {
    SCOPED_TRACE(kept);
    SignIn("Mocha");
    Pay();
    SignOut();
    Pay();
    KeptCafe = fmt::format("TwoCafes/{}/Keep", kept);
    SignIn("Mocha");
    Game.RunSeconds(1);
    // Each round pays once in the account and once as a guest. There must be 2 parcels after the
    // first round and 4 after the second, whichever cafe was kept, and a restart must not change
    // that.
    payments += 2;
    EXPECT_EQ(Saved::Shop()->StorageProducts.size(), payments);
    Start();
    EXPECT_EQ(Saved::Shop()->StorageProducts.size(), payments);
  }
}

TEST_F(PaymentTest, StaysUnpackedInTheNextCafeAndTheAccountPageLeadsToTheRest) {
  SignIn("Mocha");
  // The first cafe unpacks this product and leaves the next one in its storeroom, so that the
  // sign-in below has to carry over both kinds.
  Saved::Shop()->AddPaidProduct("no more ads", ProductId::Growth3);
  GameLogic::Shop().ReceiveStorageProduct(ProductId::Growth3);
  Pay();
  Choice = "Guest";
  SignOut();
  KeptCafe = "TwoCafes/Device/Keep";
  SignIn("Mocha");
  Game.RunSeconds(1);
  UINavigation::PopAll();
  // The shop is still closed in this cafe, so its storeroom cannot be reached from there and the
  // account page has to lead to it.
  ASSERT_FALSE(GameLogic::Shop().IsOpen());
  UINavigation::Push(WindowName::AccountSettings);
  Game.RunSeconds(1);
  Game.Shot("parcels_wait");
  EXPECT_TRUE(Game.IsShown("AccountSettings/NoAds"));
  Game.Press("AccountSettings/Parcels");
  Game.RunSeconds(1);
  Game.Shot("storeroom_before_the_shop");
  Game.Press("ShopStorage/ReceiveAll");
  EXPECT_TRUE(Saved::Shop()->StorageProducts.empty());
  Game.Press("ShopStorage/Close");
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::AccountSettings));
  EXPECT_FALSE(Game.IsShown("AccountSettings/Parcels"));

  // Another change of account must not bring the parcel back: the purchase still counts once and
  // the storeroom stays empty.
  SignOut();
  SignIn("Mocha");
  Game.RunSeconds(1);
  EXPECT_EQ(Bought(), 1);
  EXPECT_TRUE(Saved::Shop()->StorageProducts.empty()) << "the second cafe has unpacked what the first one left";
}

TEST_F(AccountTest, ALostAnswerDoesNotSignThePlayerOut) {
  SignIn("Mocha");
  auto account = Account();
  // After the reset the game has to sign in again by itself, and there it meets the fault.
  Program::Reset();
  Faults::Fail("GameServer.SignInAgain", {}, true);  // done on the server; only the answer fails
  Game.RunSeconds(5);
  Game.Shot("sign_in_failed");
  Game.Expect("Confirm/Title", ScriptLocalization::Backend::Login_Fail());
  // The fault goes before the press, so that the next try gets its answer. The server has already
  // carried out the first one, and must accept a second.
  Faults::Clear();
  Game.Press("Confirm/Buttons/Confirm");
  Game.RunSeconds(10);
  EXPECT_TRUE(UserManager::Instance()->IsLoggedIn) << "without a question";
  EXPECT_EQ(Account(), account);
}

TEST_F(AccountTest, AGuestWhoseLinkSeemedToFailCanSignInToAnotherAccount) {
  auto guest = Account();
  Earn();
  // The server has linked the guest to Mocha, but the game does not know it and still takes the
  // player for a guest. Signing in as someone else must then open that person's own account.
  Faults::Fail("GameServer.Link", {}, true);
  SignIn("Mocha");
  ASSERT_TRUE(UserManager::Instance()->IsGuest());
  SignIn("Biscuit");
  EXPECT_FALSE(UserManager::Instance()->IsGuest());
  EXPECT_NE(Account(), guest);
  // SignOut sets the person back to Mocha, so the question after it leads to the account that the
  // guest was linked to.
  SignOut();
  EXPECT_EQ(Account(), guest) << "the cafe waits for Mocha";
}

TEST_F(AccountTest, AnErrorWhileTheAccountChangesLeavesTheGameAsItWas) {
  // Works on a copy of the content, because the test overwrites one of its files.
  auto content = std::filesystem::path(Files::Folder()).parent_path() / "content";
  std::filesystem::copy(CONTENT_FOLDER, content, std::filesystem::copy_options::recursive);
  Game.Content = content;
  Start();
  SignIn("Mocha");
  Choice = "Guest";
  SignOut();
  auto guest = Account();
  // An empty object holds no version, so the change of account fails on the way. No cover and no
  // account window may be left over the guest's game.
  Files::Write(content / "server/version.json", "{}");
  SignIn("Mocha");
  EXPECT_EQ(Account(), guest);
  EXPECT_FALSE(ConnectionCover::IsShown());
  EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::ManageAccount));
}

TEST_F(AccountTest, AFirstLinkBringsItsPresentEvenIfALaterStepFails) {
  // The charts are needed after the link, so the sign-in breaks off with the account already
  // linked. The present must not depend on the steps that follow.
  Faults::Fail("GameServer.Charts");
  SignIn("Mocha");
  EXPECT_FALSE(UserManager::Instance()->IsGuest());
  EXPECT_TRUE(Saved::Posts()->HasPost<InGameRewardPostPayload>(
      [](auto& post) { return post.Title == ScriptLocalization::UI::LoginPromotion(); }));
}

TEST_F(AccountTest, AFirstLinkBringsOnePresentWheneverTheGameIsClosed) {
  auto presents = [] {
    return std::ranges::count_if(Saved::Posts()->Posts, [](auto& post) { return post->Id.starts_with("BonusGem"); });
  };
  // SignIn would play on until the cafe is open. These small steps stop in the frame in which the
  // guest becomes linked, before the present can arrive.
  Ask(&ManageAccountWindowContext::PressGoogleSignInConfirmButton);
  for (int frame = 0; frame < 1000 && UserManager::Instance()->IsGuest(); frame++) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));  // for the disk
    if (PlayScript::CanPress("Card/Mocha")) PlayScript::Press("Card/Mocha");
    Program::Step(0.03);
  }
  ASSERT_FALSE(UserManager::Instance()->IsGuest());
  ASSERT_EQ(presents(), 0) << "the game must end before the present arrives";
  // The first start has to bring the present that was missed, and the second must not add another.
  for (int start = 0; start < 2; start++) {
    Start();
    Game.RunSeconds(1);
    EXPECT_EQ(presents(), 1);
  }
}

TEST_F(AccountTest, SettingsOfTheDeviceOutlastSigningOut) {
  SignIn("Mocha");
  // The language and the permission belong to the device, so neither the sign-out nor the restart
  // may reset them.
  Localization::SetLanguage("German");
  Preferences::SetText("Permission/android.permission.POST_NOTIFICATIONS", "Granted");
  SignOut();
  Start();
  EXPECT_EQ(Localization::Language(), "German");
  EXPECT_TRUE(PermissionUtil::HasPermissionForNotification());
}

TEST_F(AccountTest, SeenProductsAndTickedBoxesComeBackWithTheAccount) {
  // Returns the table's own entry. Without the reference it would be a copy, and removing its
  // notification would not reach the game.
  auto product = []() -> auto& { return Tables()->ShopDict.at(ProductId::Growth1); };
  auto skipsHello = [] { return ContextOf<WorkerWindowContext>()->IsWorkerInviteSkip.Get(); };
  constexpr auto letters = "EXPLAINED_LETTERS_OF_AMOUNTS";
  // These two are not opposites. One needs all three marks to be set and the other needs none, so
  // a mix of two players' marks fails both.
  auto isAsLeft = [&] { return !product().HasNotification() && skipsHello() && Preferences::GetInt(letters); };
  auto isNew = [&] { return product().HasNotification() && !skipsHello() && !Preferences::GetInt(letters); };
  SignIn("Mocha");
  product().RemoveNotification();
  ContextOf<WorkerWindowContext>()->IsWorkerInviteSkip.Set(true);
  Preferences::SetInt(letters, 1);
  Choice = "Guest";
  SignOut();
  EXPECT_TRUE(isNew()) << "these are another player's";
  SignIn("Latte");
  EXPECT_TRUE(isNew());
  SignOut();
  SignIn("Mocha");
  EXPECT_TRUE(isAsLeft());
  Start();
  EXPECT_TRUE(isAsLeft());

  // The same person signs in again after the withdrawal, and the new account must not inherit the
  // marks of the deleted one.
  Choice = "Google";
  Withdraw();
  EXPECT_TRUE(isNew());
}

TEST_F(AccountTest, ALinkedPlayerKeepsTheDevicesCafeIfTheServerLosesTheAccount) {
  SignIn("Mocha");
  Earn();
  // Both values are copied before the server's data is gone, to compare them with those of the new
  // account.
  auto [lost, cash] = std::pair(Account(), Cash());
  auto server = std::filesystem::path(Files::Folder()).parent_path() / "server";
  Program::End();
  std::filesystem::remove_all(server);
  // The new account begins with the old cash. Without this flag, Look would report it as another
  // account's cash.
  IsHeir = true;
  Start();
  EXPECT_NE(Account(), lost);
  EXPECT_EQ(Cash(), cash);

  HashedPreferences::DeleteKey("FEDERATION_TYPE");
  Start();
  EXPECT_EQ(Cash(), cash) << "the player is asked, and not made a new guest";
}

TEST_F(AccountTest, TheButtonOfADeadEndWorksEvenIfItsCauseRepeats) {
  // Both requests of the backup meet this fault, so the reason for the window comes twice. One
  // press of its button must still quit the game.
  Faults::Fail("GameServer.Write", {{"Fault", "Maintenance"}});
  SaveLoadFacade::Backup(true, true);  // takes two requests
  Game.RunSeconds(1);
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_TRUE(Program::IsQuitting());

  Faults::Clear();
  Start();
  GameServer::SetClockGap(std::chrono::hours(1));
  // Pausing and resuming twice lets the clock gap cause the same trouble more than once.
  for (bool isPaused : {true, false, true, false}) {
    Program::OnPaused.Raise(isPaused);
    Game.RunSeconds(0.5);
  }
  // The clock is put right before the press, so that the game can start again and PlayOn reaches
  // the cafe.
  GameServer::SetClockGap({});
  Game.Press("Confirm/Buttons/Confirm");
  PlayOn();
}

// The player may leave a question open overnight, and then close the game.
TEST_F(AccountTest, EarningsBehindAnOpenQuestionAreKept) {
  SignIn("Mocha");
  Choice = "Guest";
  SignOut();
  // Pairs each question with the fault that brings it up, or with nothing if it comes without one.
  // They are listed in the order in which a sign-in reaches them.
  const std::pair<std::string, std::string> questions[] = {
      {"Card/Mocha", ""}, {"ManageAccount/SignInResume/Go", "GameServer.Write"}, {"ManageAccount/TwoCafes/Device", ""}};
  for (auto& [question, fault] : questions) {
    if (!fault.empty()) Faults::Fail(fault);
    Ask(&ManageAccountWindowContext::PressGoogleSignInConfirmButton);
    for (int i = 0; i < 100 && !Game.IsShown(question); i++) {
      Game.RunSeconds(0.1);
      // The card comes before the other two questions, so it is answered here unless it is the one
      // being tested.
      if (Game.IsShown("Card/Mocha") && question != "Card/Mocha") TryPress("Card/Mocha");
    }
    ASSERT_TRUE(Game.IsShown(question)) << question;
    // The cash is earned with the question still open, and Start then closes the game without an
    // answer.
    Earn();
    int cash = Cash();
    Start();
    EXPECT_EQ(Cash(), cash) << question;
  }
}

TEST_F(AccountTest, CancellingASignInShowsNoFailure) {
  auto& message = ContextOf<SystemMessageWindowContext>()->Message;
  // Cancel takes the place of a person's name, so the fixture presses the card's button of that
  // name.
  Ask(&ManageAccountWindowContext::PressGoogleSignInConfirmButton, "Cancel");
  Finish();
  Game.RunSeconds(1);
  EXPECT_EQ(message.Get(), "");
  EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::ManageAccount));
  SignIn("Mocha");

  Ask(&ManageAccountWindowContext::PressSignOutConfirmButton);
  // The first try is cancelled and the second goes through, so the page must come back in between
  // with a button that can be pressed.
  for (std::string person : {"Cancel", "Mocha"}) {
    for (int i = 0; i < 100 && !PlayScript::CanPress("ManageAccount/SignIn/Google"); i++) Game.RunSeconds(0.1);
    EXPECT_TRUE(Game.IsShown("ManageAccount/SignIn/Again")) << "the cafe waits in the account";
    Game.Shot("signed_out");
    Game.Press("ManageAccount/SignIn/Google");
    Game.RunSeconds(0.5);
    Game.Press("Card/" + person);
  }
  PlayOn();
}

TEST_F(AccountTest, SavingResumesWhenTheQuestionAfterAFailedBackupIsClosed) {
  // The fault meets the backup that comes before signing out, and the game asks how to go on.
  // PopAll closes that question without an answer, and saving must not stay blocked.
  Faults::Fail("GameServer.Write");
  Ask(&ManageAccountWindowContext::PressSignOutConfirmButton);
  Game.RunSeconds(2);
  ASSERT_TRUE(Game.IsShown("ManageAccount/SignOutResume/Go"));
  UINavigation::PopAll();
  Game.RunSeconds(1);
  EXPECT_TRUE(SaveLoadFacade::IsSavable());
}

// All players get the same letters.
TEST_F(AccountTest, LettersThatOnePlayerHasReadStillWaitForAnother) {
  // Asks the server directly for up to 10 letters of each kind, as they stand for the player who
  // is signed in.
  auto waiting = [] {
    size_t count = 0;
    for (auto kind : {PostKind::Admin, PostKind::Coupon})
      count += GameServer::Posts(kind, 10).Wait().Data.at("postList").size();
    return count;
  };
  auto letters = waiting();
  ASSERT_GT(letters, 1u);
  Saved::Posts()->ReceiveAllPostsAsync([](auto&) {});
  Game.RunSeconds(0.1);
  // Slow answers spread the letters out, so that the loop below can stop when the first one is
  // ticked off and the others are not.
  Faults::Delay(0.5);
  for (int i = 0; i < 1000 && waiting() == letters; i++) Program::Step(0.03);
  ASSERT_EQ(waiting(), letters - 1) << "the first one is being ticked off";
  // The account changes while letters are still being ticked off. The rest of that work must not
  // touch the letters of the new player.
  BackendManager::Instance()->LoginWithFederation(AccountType::Google, "Google:Biscuit");
  Game.RunSeconds(3);
  EXPECT_EQ(waiting(), letters);
}

TEST_F(AccountTest, ReceivedLettersStayReceivedIfTheServerLosesTheAccount) {
  Saved::Posts()->ReceiveAllPostsAsync([](auto&) {});
  Game.RunSeconds(1);
  ASSERT_GT(Saved::Posts()->ReceivedPosts.size(), 1u);
  auto account = Account();
  // The new account is offered the same letters again, so the cafe on the device has to remember
  // which ones it has received.
  GameServer::ForgetGuest();
  IsHeir = true;
  Start();
  ASSERT_NE(Account(), account);
  EXPECT_FALSE(Saved::Posts()->HasPost<IBackendPost>());
  EXPECT_FALSE(BackendManager::Instance()->HasReceivablePost());
}

TEST_F(AccountTest, TheCommandLineReportsAStartThatTheServerRefused) {
  EXPECT_EQ(StartFailure::Cause(), "");
  // PlayOn would clear the faults after a while and fail if no cafe opens, so the game is only
  // booted here.
  Game.Boot(std::chrono::minutes(1));
  // Both ways into the game are refused, so that a failed sign-in cannot be made up for by a new
  // guest.
  for (auto call : {"GameServer.SignInAgain", "GameServer.SignInAsGuest"})
    Faults::Fail(call, {{"Status", "503"}, {"ErrorCode", "ServiceUnavailable"}, {"Fault", "Maintenance"}});
  Game.RunSeconds(20);
  EXPECT_EQ(StartFailure::Cause(), ScriptLocalization::Backend::Server_Closed());
}

TEST_F(AccountTest, AStartThatGoesOnBehindADeadEndDoesNotSave) {
  Game.Boot(std::chrono::minutes(1));
  // The refused notices bring up a dead end while the start goes on behind it. The story shows
  // that the cafe has opened, and saving must be off even then.
  Faults::Fail("GameServer.Notices", {{"Fault", "Maintenance"}});
  for (int i = 0; i < 600 && !UINavigation::ContainsWindow(WindowName::Story); i++) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));  // for the disk
    Game.RunSeconds(0.1);
  }
  ASSERT_TRUE(UINavigation::ContainsWindow(WindowName::Story)) << "the cafe opens without notices";
  EXPECT_FALSE(SaveLoadFacade::IsSavable());
}

TEST_F(AccountTest, RowsThatWereDeletedComeBackIfTheGameGoesOn) {
  auto target = ReleaseSettings::TargetServer();
  // The target is switched for the two deletions, and is put back once both have ended.
  ReleaseSettings::SetTargetServer(TargetServer::DEV);
  // The second deletion is asked for before the first has finished, so it may find the rows
  // already gone. Both have to succeed.
  auto first = SaveLoadFacade::DeleteRemoteSaveData();
  auto second = SaveLoadFacade::DeleteRemoteSaveData();
  Game.RunSeconds(3);
  ReleaseSettings::SetTargetServer(target);
  EXPECT_TRUE(first.Get() && second.Get());
  // The rows are no longer on the server, so this save has to create them instead of changing
  // them.
  auto saved = SaveLoadFacade::Save(true, true);
  Game.RunSeconds(1);
  EXPECT_TRUE(saved.Get().IsSuccess);
}

TEST_F(AccountTest, AChartNameCannotLeadOutsideItsFolder) {
  auto root = std::filesystem::path(Files::Folder()).parent_path();
  Game.Content = root / "content";
  std::filesystem::copy(CONTENT_FOLDER, Game.Content, std::filesystem::copy_options::recursive);
  auto file =
      fmt::format("{}/server/charts/{}.json", Game.Content, BackendManager::GetChartName(ChartName::ChartManager));
  auto manager = Json::parse(Files::Read(file).value());
  auto row = manager["rows"][0];
  // The row is a copy of a valid one with another name. From a folder two levels below the root,
  // this name leads to x.json in the root. The entry in the dictionary shows that the chart was
  // really loaded.
  row["chartName"] = "../../x";
  manager["rows"].push_back(row);
  Files::Write(file, manager.dump());
  Start();
  EXPECT_TRUE(BackendManager::Instance()->ChartPayloadDict.contains("../../x"));
  EXPECT_FALSE(std::filesystem::exists(root / "x.json"));
}

// Random actions and faults, one after the other. The fixture checks the account after each of them.
TEST_F(AccountTest, ThePlayerCanGoOnAfterRandomActionsAndFaults) {
  // The fixed seed gives the same actions in each run, so a step that the trace names can be
  // repeated.
  std::mt19937 chance(4);
  auto draw = [&](int below) { return static_cast<int>(chance() % below); };
  const std::vector<std::string> calls = {"SignInAsGuest", "SignInAgain", "SignIn", "Link", "SignOut", "Withdraw",
                                          "UserInfo",      "Charts",      "Write",  "Read", "Time",    "ReadOf"};
  const std::vector<std::string> people = {"Mocha", "Biscuit"}, choices = {"Google", "Guest"},
                                 cafes = {"TwoCafes/Account/Keep", "TwoCafes/Device/Keep", "Close"};
  for (int step = 0; step < 12 && !HasFatalFailure(); step++) {
    auto call = calls[draw(std::ssize(calls))];
    // Troubles 1 to 3 set a fault, while 0 and 4 set none. Actions 0 and 1 sign in, 2 signs out, 3
    // withdraws and 4 just closes the game.
    int trouble = draw(5), action = draw(5);
    Choice = choices[draw(2)];
    KeptCafe = cafes[draw(3)];
    SCOPED_TRACE(fmt::format("step {}: action {}, trouble {} with {}, then as {}; was {}", step, action, trouble, call,
                             Choice, UserManager::Instance()->IsGuest() ? "guest" : "linked"));
    // Gives the account a new amount before anything goes wrong, so that Look can tell it from the
    // others afterwards.
    Earn();
    if (trouble == 1) Faults::Lose("GameServer." + call);
    if (trouble == 2) Faults::Fail("GameServer." + call, {}, true);  // done on the server; only the answer fails
    if (trouble == 3)
      Faults::Fail("GameServer." + call, {{"Status", "410"}, {"ErrorCode", "GoneResourceException"}, {"Message", ""}});
    if (action < 2)
      Ask(&ManageAccountWindowContext::PressGoogleSignInConfirmButton, people[draw(2)]);
    else if (action == 2)
      Ask(&ManageAccountWindowContext::PressSignOutConfirmButton);
    else if (action == 3)
      Ask(&ManageAccountWindowContext::PressWithdrawConfirmButton);
    if (action == 4 || draw(3) == 0) {  // the game is closed in the middle of it
      // Runs 0 to 19 frames, at most 0.57 seconds, so that the game closes at a different point of
      // the request from step to step.
      for (int frame = draw(20); frame > 0; frame--) Program::Step(0.03);
      Start();
    } else {
      Finish();
    }
  }
  EXPECT_GE(Seen.size(), 2u) << "too little has happened";
}

TEST_F(AccountTest, NoTokenOrAccountIdAppearsInALogOrCrashReport) {
  std::string written;
  Listener reader;
  // Collects what is logged from here on. The crash report is added to the same text later, so one
  // search covers both.
  reader.Listen(Log::OnWritten, [&](LogLevel, const std::string& text) { written += text; });
  auto session = Files::Read(Files::Folder() + "/server_session.json").value();
  // The report is given the account id and the whole session on purpose, so that the secrets have
  // to be replaced on the way to the file.
  CrashLog::LogCrashReportException(fmt::format("The player {} has {}", Account(), session));
  written += Files::Read(Files::Folder() + "/crash_reports.log").value();
  for (auto& secret : {Account(), GameServer::GuestId(), Json::parse(session).at("token").get<std::string>()})
    EXPECT_EQ(written.find(secret), std::string::npos) << written;
  // Shows that the report was written with stars in place of the id. Without this check, an empty
  // text would pass as well.
  EXPECT_NE(written.find("The player ***"), std::string::npos);
}

}  // namespace
