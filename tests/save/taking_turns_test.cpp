#include <random>

#include "services/game_server_store.h"
#include "services/store.h"

#include "game/app/services/iap_controller.h"
#include "game/app/services/iap_manager.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/account_requests.h"
#include "game/server/user_manager.h"
#include "tests/data/tables.h"
#include "tests/services/stand_in_test.h"
#include "tests/setting.h"

// Two people share two devices. They play as guests, sign in and out, give up one cafe for another and delete their
// accounts, in any order, and all goes wrong that can: the game is killed, answers are lost, the line breaks, clocks
// jump. Gems come from the store and from letters, and some go into products. For a longer hunt:
//   ROUNDS=500 SEED=7 ./check 'TakingTurns*'
namespace {

using namespace std::chrono_literals;

constexpr int SmallGems = 400101, PaidGems = 100, LetterGems = 7, Price = 10, Product = 200202;

struct TakingTurns : StandInTest {
  struct Killed {};
  static inline std::mt19937 s_chance;

  int Round = 0, FramesToLive = 0;
  std::string Person;                         // who holds the device
  std::map<std::string, std::string> Payers;  // by transaction: a person, or the account of a guest
  std::set<std::string> Deleted;              // payments that may be gone with their account
  std::vector<Json> Letters;
  DateTime Today, Now;

  static int Draw(int below) { return static_cast<int>(s_chance() % below); }
  void Step(int frames = 1) {
    for (; frames > 0; frames--) {
      if (FramesToLive-- == 0) throw Killed();
      Program::Step(0.05);
      if (PlayScript::CanPress("Card/" + Person)) PlayScript::Press("Card/" + Person);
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
    Program::Reset();  // nothing is said to a program that is killed
    Preferences::Close();
    Program::Start(Folder + "/content", fmt::format("{}/{}{}", Folder, device, Round));
    Clock::Set(Now, {});
    if (DataContainer::Instance()->CafeDict.empty()) LoadTables(RealTables());
    if (isDisturbed) Disturb();
    SignInAgain(isDisturbed);
    if (!Result(SaveLoadFacade::InitializeController({.KeepCafeOfDevice = KeepCafeOfDevice}))) throw Killed();
    SaveLoadFacade::CalculateAll();
    GameLogic::Initialize();
    if (!Result(IAPController::Instance()->InitializePurchasing())) throw Killed();
    Step(Draw(3));
    SaveLoadFacade::Backup(true, true);
    SaveLoadFacade::EnableSave();
    EXPECT_EQ(Worth(), Noted()) << "the save is a mixture of two";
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
  // With the accounts that were given up for it.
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

  void Pay() {
    if (!Result(BackendManager::Instance()->CheckServer())) return;  // as before each purchase
    auto pending = Json::parse(Files::Read(Files::Folder() + "/store.json").value_or("[]"));
    auto transaction = fmt::format("payment {}", Payers.size());
    Payers[transaction] =
        UserManager::Instance()->IsGuest() ? GameServer::UserRow() : UserManager::Instance()->Person();
    pending.push_back({{"product", DataContainer::Instance()->ShopDict.at(SmallGems).GetSKU()},
                       {"transaction", transaction},
                       {"payer", IAPManager::Payer()}});
    Files::Write(Files::Folder() + "/store.json", pending.dump());
    IAPController::Instance()->InitializePurchasing();  // the store tells of it
  }
  void SendLetter() {
    if (Letters.size() == PostDataModel::RememberedPosts) return;
    auto id = fmt::format("2026-03-02T09:00:00.{:03}Z", Letters.size());
    Letters.push_back({{"inDate", id},
                       {"title", id},
                       {"items", {{{"item", {{"Type", "Gem"}, {"Index", "0"}}}, {"itemCount", LetterGems}}}}});
    Publish("posts.json", {{"postList", Letters}});
  }
  void ReceiveLetters() {
    Result(BackendManager::Instance()->RefreshPosts({PostKind::Admin}));
    bool isDone = false;
    Saved::Posts()->ReceiveAllPostsAsync([&isDone](const PostReceiveResult& result) {
      for (auto& reward : result.Rewards) Saved::Resources()->AddGem(0, reward.RewardAmount, {}, "");
      isDone = true;
    });
    while (!isDone) Step();
  }
  static void BuyForGems() {
    if (Saved::Resources()->Gem() < Price) return;
    Saved::Resources()->SubtractGem(Price, {}, "");
    Saved::Shop()->AddPurchaseCount(Product);
  }
  static void Unpack() {
    if (Saved::Shop()->StorageProducts.empty()) return;
    Saved::Shop()->RemoveStorageProduct(SmallGems);
    Saved::Resources()->AddGem(0, PaidGems, {}, "");
  }
  void DoSomething() {
    switch (Draw(20)) {
      case 0:
        return Pay();
      case 1:
        return SendLetter();
      case 2:
        return ReceiveLetters();
      case 3:
        return BuyForGems();
      case 4:
        return Unpack();
      case 5:
        return ChangeAccount();
      case 6:
        return Draw(3) ? ChangeAccount() : DeleteAccount();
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
    if (trouble == 1) Faults::Fail(call, {}, true);  // done, but the device does not know
    if (trouble == 2) Faults::Lose(call);
    if (trouble == 3) Faults::Fail("Device.IsOnline");
  }

  // Without any trouble, and until this one is signed in.
  void Visit(const std::string& device, const std::string& person) {
    Person = person;
    Now = Today = Today + 1h;
    for (int start = 0; start < 5; start++) {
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

  // ---- what the save has of all that was paid and given, in gems: by what is there, and by its notes

  static int Worth() {
    int worth = Saved::Resources()->Gem() + Price * Saved::Shop()->GetPurchaseCount(Product) +
                PaidGems * static_cast<int>(Saved::Shop()->StorageProducts.size());
    for (auto& post : Saved::Posts()->Posts)
      if (dynamic_cast<InGameRewardPostPayload*>(post.get())) worth += post->Rewards[0].RewardAmount;
    return worth;
  }
  static int Noted() {
    return PaidGems * static_cast<int>(Saved::Shop()->PaidProducts.size()) +
           LetterGems * static_cast<int>(Saved::Posts()->ReceivedPosts.size());
  }
};

TEST_F(TakingTurns, LosesDoublesAndMixesNothingThatWasPaidOrGiven) {
  const int seed = SettingOr("SEED", 1), rounds = SettingOr("ROUNDS", 4);
  constexpr int turns = 12, aLongTime = 1'000'000;
  const std::array<std::string, 2> devices{"phone", "tablet"}, people{"Mocha", "Biscuit"};
  const std::array<TimeSpan, 5> jumps{0h, 0h, 0h, 40 * 24h, -26 * 365 * 24h};  // an empty battery brings the year 2000
  for (Round = seed; Round < seed + rounds && !HasFailure(); Round++) {
    SCOPED_TRACE(fmt::format("SEED={}", Round));
    s_chance.seed(Round);
    Today = DateTime::Of(2026, 3, 2, 9, 0, 0, DateTime::Utc);
    GameServer::SetFolder(fmt::format("{}/server{}", Folder, Round));
    Payers.clear();
    Deleted.clear();
    Letters.clear();
    Publish("posts.json", {{"postList", Letters}});
    for (int turn = 0; turn < turns; turn++) {
      Now = (Today = Today + 1h) + jumps[Draw(jumps.size())];
      FramesToLive = Draw(400);
      Person = people[Draw(people.size())];
      try {
        Open(devices[Draw(devices.size())], true);
        for (;; Step()) DoSomething();
      } catch (const Killed&) {
      }
      FramesToLive = aLongTime;
      if (Draw(3) == 0) SaveLoadFacade::SaveBeforeLeaving();
    }
    std::map<std::string, int> found;
    for (auto& person : people) {
      for (auto device : {"phone", "tablet", "phone"}) Visit(device, person);
      EXPECT_EQ(Saved::Posts()->ReceivedPosts.size(), Letters.size()) << person;
      for (auto& [transaction, product] : Saved::Shop()->PaidProducts) {
        found[transaction]++;
        auto& payer = Payers.at(transaction);
        bool isOfGuest = !payer.starts_with("Google");
        EXPECT_TRUE(isOfGuest || payer == UserManager::Instance()->Person()) << transaction << " is not of " << person;
      }
    }
    for (auto& [transaction, payer] : Payers)
      EXPECT_TRUE(found[transaction] == 1 || (found[transaction] == 0 && Deleted.contains(transaction)))
          << transaction << " of " << payer << " is there " << found[transaction] << " times";
    for (auto& purchase : Store::Unconfirmed()) EXPECT_TRUE(Deleted.contains(purchase.TransactionId));
  }
}

}  // namespace
