#include <random>

#include "services/game_server_store.h"
#include "services/store.h"

#include "game/app/services/iap_controller.h"
#include "game/app/services/iap_manager.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/account_requests.h"
#include "game/server/backend_manager.h"
#include "game/server/user_manager.h"
#include "tests/data/tables.h"
#include "tests/save/paid_goods.h"
#include "tests/services/stand_in_test.h"
#include "tests/setting.h"

// Two people share three devices. They pay for all kinds of things, play as guests, sign in and out, give up one cafe
// for another and delete their accounts, in any order. Meanwhile the game is killed, answers are lost, connections
// break and clocks jump. For a longer run:
//   ROUNDS=500 SEED=7 ./check 'TakingTurns*'
namespace {

using namespace std::chrono_literals;

// The last one leads to the year 2000, as after an empty battery. None leads back by weeks: if the game has never seen
// the right time, correcting such a clock looks like an absence.
const std::array<TimeSpan, 6> Jumps{0h, 0h, 0h, 3 * 24h, 40 * 24h, -26 * 365 * 24h};

const std::array<std::string, 3> Devices{"phone", "tablet", "laptop"};
const std::array<std::string, 2> People{"Mocha", "Biscuit"};

constexpr int Season = 1;  // always runs, with a new turn every four weeks

struct TakingTurns : StandInTest {
  struct Killed {};
  static inline std::mt19937 s_chance;

  int Round = 0, FramesToLive = 0;
  std::string Person;                         // the player who holds the device
  std::map<std::string, std::string> Payers;  // by transaction: a person, or the account of a guest
  std::set<std::string> Deleted;              // payments that may be lost with a deleted account
  std::vector<Json> Letters;
  DateTime Today, Now;

  static int Draw(int below) { return static_cast<int>(s_chance() % below); }
  void Step(int frames = 1) {
    for (; frames > 0; frames--) {
      if (FramesToLive-- == 0) throw Killed();
      Program::Step(0.05);
      for (auto answer : {Person, std::string("Buy")})
        if (PlayScript::CanPress("Card/" + answer)) PlayScript::Press("Card/" + answer);
    }
  }
  template <class T>
  T Result(Answer<T> answer) {
    while (!answer.IsDone()) Step();
    return answer.Get();
  }

  // ---- one turn

  static Task<bool> KeepCafeOfDevice(CafeSummary, CafeSummary) { co_return Draw(2); }

  void Open(const std::string& device, bool isDisturbed) {
    Program::Reset();  // a killed program is not told
    Preferences::Close();
    Program::Start(Folder + "/content", fmt::format("{}/{}{}", Folder, device, Round));
    Clock::Set(Now, {});
    if (DataContainer::Instance()->CafeDict.empty()) LoadTables(RealTables());
    if (isDisturbed) Disturb();
    SignInAgain(isDisturbed);
    if (!Result(SaveLoadFacade::InitializeController({.KeepCafeOfDevice = KeepCafeOfDevice}))) throw Killed();
    SaveLoadFacade::CalculateAll();
    if (!Result(IAPController::Instance()->InitializePurchasing())) throw Killed();
    GameLogic::Initialize();
    TimeManager::Instance()->Initialize();
    Step(Draw(3));
    SaveLoadFacade::Backup(true, true);
    SaveLoadFacade::EnableSave();
    EXPECT_EQ(PaidGoods::Held(), PaidGoods::Noted()) << "the save is a mixture of two";
  }
  void SignInAgain(bool mayBeGuest) {
    auto user = UserManager::Instance();
    bool hasFailed = false;
    Listener listener;
    listener.Listen(user->OnLoginFailed, [&](const LoginFailure&) { hasFailed = true; });
    user->Initialize([=] {
      if (mayBeGuest && Draw(2))
        user->GuestSignIn();
      else
        user->SignIn(AccountType::Google);
    });
    while (!user->IsLoggedIn) {
      if (hasFailed) throw Killed();
      Step();
    }
  }

  void ChangeAccount() {
    auto user = UserManager::Instance();
    auto goOn = [] { return Given(AccountAnswer::GoOn); };
    if (!user->IsGuest()) {
      if (Result(AccountRequests::SignOut(goOn)).IsSuccess) throw Killed();
      return;
    }
    auto choose = [](auto&, auto&) {
      return Given(Draw(2) ? AccountAnswer::KeepDeviceCafe : AccountAnswer::KeepAccountCafe);
    };
    auto change = Result(AccountRequests::ChangeAccount(AccountType::Google, goOn, choose));
    if (change.NeedsRestart) throw Killed();
    if (change.IsSuccess) IAPController::Instance()->InitializePurchasing();
  }
  void DeleteAccount() {
    NoteDeleted(GameServer::UserRow());
    for (auto& [transaction, product] : Saved::Shop()->PaidProducts) Deleted.insert(transaction);
    if (Result(AccountRequests::Withdraw()).IsSuccess) throw Killed();
  }
  // Includes the accounts that were given up for this one.
  void NoteDeleted(const std::string& account) {
    GameServerStore server(GameServer::Folder());
    auto accounts = server.GivenUpFor(account);
    accounts.push_back(account);
    for (auto& owner : accounts) {
      for (auto& [transaction, payer] : Payers)
        if (payer == owner) Deleted.insert(transaction);
      for (auto& row : server.Rows("ShopData", owner, 1)) {
        ShopDataModel shop;
        shop.Construct(row);
        for (auto& [transaction, product] : shop.PaidProducts) Deleted.insert(transaction);
      }
    }
  }

  // Players who own a product for good get gems instead of days of it, so a round sells only one of the two.
  bool IsOfOtherRounds(int product) const {
    auto days = {ProductId::Barista1, ProductId::Growth1}, forGood = {ProductId::Barista3, ProductId::Growth3};
    return std::ranges::count(Round % 2 ? forGood : days, product) > 0;
  }
  void Pay() {
    int product = PaidGoods::Products[Draw(PaidGoods::Products.size())];
    if (IsOfOtherRounds(product)) return;
    auto user = UserManager::Instance();
    auto payer = user->IsGuest() ? GameServer::UserRow() : user->Person();
    auto purchase = GameLogic::Shop().BuyProduct(product);
    while (!purchase.IsDone()) {
      Step();
      for (auto& paid : Store::Unconfirmed()) Payers.try_emplace(paid.TransactionId, payer);
    }
  }
  void SendLetter() {
    if (Letters.size() == PostDataModel::RememberedPosts) return;
    auto id = fmt::format("2026-03-02T09:00:00.{:03}Z", Letters.size());
    Letters.push_back(
        {{"inDate", id},
         {"title", id},
         {"items", {{{"item", {{"Type", "AdPoint"}, {"Index", "0"}}}, {"itemCount", PaidGoods::PointsOfLetter}}}}});
    Publish("posts.json", {{"postList", Letters}});
  }
  void ReceiveLetters() {
    Result(BackendManager::Instance()->RefreshPosts({PostKind::Admin}));
    bool isDone = false;
    Saved::Posts()->ReceiveAllPostsAsync([&isDone](const PostReceiveResult& result) {
      for (auto& reward : result.Rewards)
        Item::AddItem(Item(ParseEnum<ItemType>(reward.RewardType).value(), reward.RewardAmount, reward.RewardIndex));
      isDone = true;
    });
    while (!isDone) Step();
  }
  static void BuyForPoints() {
    if (Saved::Resources()->AdPoint < PaidGoods::Price) return;
    Saved::Resources()->AddAdPoint(-PaidGoods::Price);
    Saved::Shop()->AddPurchaseCount(PaidGoods::ForPoints);
  }
  static void Unpack() {
    auto& parcels = Saved::Shop()->StorageProducts;
    if (!parcels.empty()) GameLogic::Shop().ReceiveStorageProduct(parcels[Draw(parcels.size())]);
  }
  // The device sleeps, or its clock is changed. The game notices within a second.
  void JumpInTime() {
    Now = Today + Jumps[Draw(Jumps.size())];
    Clock::Set(Now, {});
    Step(25);
  }
  void DoSomething() {
    switch (Draw(15)) {
      case 0:
        return Pay();
      case 1:
        return SendLetter();
      case 2:
        return ReceiveLetters();
      case 3:
        return BuyForPoints();
      case 4:
        return Unpack();
      case 5:
        return ChangeAccount();
      case 6:
        return Draw(3) ? ChangeAccount() : DeleteAccount();
      case 7:
        return JumpInTime();
      case 8:
        return Draw(2) ? Disturb() : Faults::Clear();
      default:
        return Step(Draw(10));
    }
  }
  void Disturb() {
    static const std::vector<std::string> calls = {
        "Write",       "Read",   "ConfirmPost", "ReceivePost", "Posts", "SignIn",  "SignInAgain", "SignInAsGuest",
        "GiveUpGuest", "FateOf", "GivenUpRows", "ReadOf",      "Link",  "SignOut", "Withdraw"};
    auto call = "GameServer." + calls[Draw(std::ssize(calls))];
    int trouble = Draw(8);
    if (trouble == 0) Faults::Fail(call);
    if (trouble == 1) Faults::Fail(call, {}, true);  // done on the server; only the answer fails
    if (trouble == 2) Faults::Lose(call);
    if (trouble == 3) Faults::Fail("Device.IsOnline");
    if (trouble == 4) Faults::Delay(0.5);  // so that more happens meanwhile
  }

  // Plays without faults until this person is signed in.
  void Visit(const std::string& device, const std::string& person) {
    Person = person;
    Now = Today = Today + 1h;
    for (int start = 0; start < 5; start++) {
      FramesToLive = 5'000;  // enough for any start
      try {
        Open(device, false);
        if (!UserManager::Instance()->IsGuest() && Files::Read(Files::Folder() + "/Google_account.txt") == person) {
          ReceiveLetters();
          return Step(100);
        }
        ChangeAccount();
      } catch (const Killed&) {
      }
    }
    ADD_FAILURE() << person << " cannot sign in on the " << device;
  }

  // ---- a round

  void BeginRound() {
    s_chance.seed(Round);
    Today = DateTime::Of(2026, 3, 2, 9, 0, 0, DateTime::Utc);
    GameServer::SetFolder(fmt::format("{}/server{}", Folder, Round));
    Payers.clear();
    Deleted.clear();
    Letters.clear();
    Publish("posts.json", {{"postList", Letters}});
  }
  void TakeTurn() {
    Now = (Today = Today + 1h) + Jumps[Draw(Jumps.size())];
    FramesToLive = Draw(400);
    Person = People[Draw(People.size())];
    try {
      Open(Devices[Draw(Devices.size())], true);
      for (;; Step()) DoSomething();
    } catch (const Killed&) {
    }
    if (Draw(3) == 0) SaveLoadFacade::SaveBeforeLeaving();
  }
  void ExpectEachPaymentOnce() {
    std::map<std::string, int> found;
    for (auto& person : People) {
      for (auto& device : Devices) Visit(device, person);
      Visit(Devices[0], person);
      EXPECT_EQ(Saved::Posts()->ReceivedPosts.size(), Letters.size()) << person;
      for (auto& [transaction, product] : Saved::Shop()->PaidProducts) {
        found[transaction]++;
        auto& payer = Payers.at(transaction);
        bool isOfGuest = !payer.starts_with("Google");
        EXPECT_TRUE(isOfGuest || payer == UserManager::Instance()->Person()) << transaction << " is not of " << person;
      }
      ExpectPaidTimes();
    }
    for (auto& [transaction, payer] : Payers)
      EXPECT_TRUE(found[transaction] == 1 || (found[transaction] == 0 && Deleted.contains(transaction)))
          << transaction << " of " << payer << " is there " << found[transaction] << " times";
    for (auto& purchase : Store::Unconfirmed()) EXPECT_TRUE(Deleted.contains(purchase.TransactionId));
  }

  // Paid times may be longer, but not shorter, after wrong clocks.
  static void ExpectPaidTimes() {
    using Key = TimeDataModel::TimerKey;
    GameLogic::Shop().ReceiveStorageProductsAll();
    EXPECT_EQ(GameLogic::SeasonalEvent().IsSeasonalEventPaidPassPurchased(Season),
              PaidGoods::Times(ProductId::GetSeasonalPackageShopIndex(Season)) > 0)
        << "the season's golden pass";
    for (auto& [type, key] : {std::pair(ItemType::BaristaD, Key::Barista), {ItemType::RemoveAd, Key::RemoveAd}}) {
      auto timer = Saved::Times()->CountDownTimeModelDict.Find(key);
      auto left = std::chrono::seconds(timer ? timer->GetRemainSeconds() : 0);
      EXPECT_GE(left + 24h, std::chrono::days(PaidGoods::Days(type))) << EnumName(type);
    }
    int gemsOfMonth =
        DateTimeUtil::Constant::PaidMonth.count() * DataContainer::Instance()->Config.DailyGemCountForProduct;
    int gems = GemsOfDaysToCome();
    EXPECT_EQ(gems / gemsOfMonth, PaidGoods::Times(ProductId::DailyGem)) << "months, of " << gems << " gems";
  }
  // The gems that still arrive if the game stays open. A month that began while the clock was ahead resumes days later.
  static int GemsOfDaysToCome() {
    constexpr int days = 34;
    for (int day = 0; day < days; day++) {
      Clock::Set(Clock::UtcNow() + 24h, {});
      for (int second = 0; second < 3; second++) Program::Step(1);
    }
    int gems = Saved::Resources()->UnchargedGem;
    for (auto& post : Saved::Posts()->Posts)
      if (post->Id.starts_with(PostDataModel::DailyGemPostId)) gems += post->Rewards[0].RewardAmount;
    return gems;
  }
};

TEST_F(TakingTurns, NothingPaidOrGivenIsLostDoubledOrMixedUp) {
  const int seed = SettingOr("SEED", 1), rounds = SettingOr("ROUNDS", 2);
  constexpr int turns = 12;
  Json season = {{"Status", true},
                 {"SeasonIndex", Season},
                 {"StartDate", "20260223000000"},
                 {"EndDate", "20260322000000"},
                 {"RepeatDays", 28}};
  Publish("charts/SeasonalEvent.json", {{"rows", {season}}});
  Publish("notices.json", {{"rows", Json::array()}});  // loading their pictures would take longer than the test
  for (Round = seed; Round < seed + rounds && !HasFailure(); Round++) {
    SCOPED_TRACE(fmt::format("SEED={}", Round));
    BeginRound();
    for (int turn = 0; turn < turns; turn++) TakeTurn();
    ExpectEachPaymentOnce();
  }
}

}  // namespace
