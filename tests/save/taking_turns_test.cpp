#include <random>

#include "services/store.h"

#include "game/app/services/iap_controller.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"
#include "tests/data/tables.h"
#include "tests/services/stand_in_test.h"
#include "tests/setting.h"

// Two devices of one player take turns in any order, and all goes wrong that can: the game is killed, answers are lost,
// the line breaks, clocks jump. Gems come from the store and from letters, and some go into products. For a longer
// hunt:
//   ROUNDS=500 SEED=7 ./check 'TakingTurns*'
namespace {

using namespace std::chrono_literals;

constexpr int SmallGems = 400101, PaidGems = 100, LetterGems = 7, Price = 10, Product = 200100;

struct TakingTurns : StandInTest {
  struct Killed {};
  static inline std::mt19937 s_chance;
  static inline int s_questions = 0;

  int Round = 0, Payments = 0, FramesToLive = 0;
  std::vector<Json> Letters;
  DateTime Today = DateTime::Of(2026, 3, 2, 9, 0, 0, DateTime::Utc);

  static int Draw(int below) { return static_cast<int>(s_chance() % below); }
  void Step(int frames = 1) {
    for (; frames > 0; frames--) {
      if (FramesToLive-- == 0) throw Killed();
      Program::Step(0.05);
    }
  }
  template <class T>
  T Result(Answer<T> answer) {
    while (!answer.IsDone()) Step();
    return answer.Get();
  }

  // ---- one turn

  static Task<bool> KeepCafeOfDevice(CafeSummary, CafeSummary) {
    s_questions++;
    co_return Draw(2);
  }
  void Open(const std::string& device, bool isDisturbed) {
    Program::Reset();  // nothing is said to a program that is killed
    Preferences::Close();
    Program::Start(Folder + "/content", fmt::format("{}/{}{}", Folder, device, Round));
    if (DataContainer::Instance()->CafeDict.empty()) LoadTables(RealTables());
    if (isDisturbed) Disturb();
    auto login = BackendManager::Instance()->LoginWithFederation(AccountType::Google, fmt::format("Google:{}", Round));
    if (Result(login).State != BackendCallbackState::Success) throw Killed();
    if (!Result(SaveLoadFacade::InitializeController({.KeepCafeOfDevice = KeepCafeOfDevice}))) throw Killed();
    SaveLoadFacade::CalculateAll();
    GameLogic::Initialize();
    if (!Result(IAPController::Instance()->InitializePurchasing())) throw Killed();
    Step(Draw(3));
    SaveLoadFacade::Backup(true, true);
    SaveLoadFacade::EnableSave();
    EXPECT_EQ(Worth(), Noted()) << "the save is a mixture of two";
  }
  void Pay() {
    auto pending = Json::parse(Files::Read(Files::Folder() + "/store.json").value_or("[]"));
    pending.push_back({{"product", DataContainer::Instance()->ShopDict.at(SmallGems).GetSKU()},
                       {"transaction", fmt::format("payment {}", ++Payments)}});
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
    Result(Saved::Posts()->RefreshBackendPosts({PostKind::Admin}));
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
    switch (Draw(6)) {
      case 0:
        return Pay();
      case 1:
        return SendLetter();
      case 2:
        return ReceiveLetters();
      case 3:
        return BuyForGems();
      case 4:
        return Step(Draw(30));
      default:
        return Unpack();
    }
  }
  void Disturb() {
    static const std::vector<std::string> calls = {"Write", "Read", "ConfirmPost", "ReceivePost", "Posts", "SignIn"};
    auto call = "GameServer." + calls[Draw(std::ssize(calls))];
    int trouble = Draw(8);
    if (trouble == 0) Faults::Fail(call);
    if (trouble == 1) Faults::Fail(call, {}, true);  // done, but the device does not know
    if (trouble == 2) Faults::Lose(call);
    if (trouble == 3) Faults::Fail("Device.IsOnline");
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
  const int seed = SettingOr("SEED", 1), rounds = SettingOr("ROUNDS", 2);
  constexpr int turns = 12, aLongTime = 1'000'000;
  const std::array devices{"phone", "tablet"};
  const std::array<TimeSpan, 5> jumps{0h, 0h, 0h, 40 * 24h, -26 * 365 * 24h};  // an empty battery brings the year 2000
  for (Round = seed; Round < seed + rounds && !HasFailure(); Round++) {
    SCOPED_TRACE(fmt::format("SEED={}", Round));
    s_chance.seed(Round);
    Payments = 0;
    Letters.clear();
    Publish("posts.json", {{"postList", Letters}});
    for (int turn = 0; turn < turns; turn++) {
      Clock::Set((Today = Today + 1h) + jumps[Draw(jumps.size())], {});
      FramesToLive = Draw(200);
      try {
        Open(devices[Draw(devices.size())], true);
        for (;; Step()) DoSomething();
      } catch (const Killed&) {
      }
      FramesToLive = aLongTime;
      if (Draw(3) == 0) SaveLoadFacade::SaveBeforeLeaving();
    }
    Clock::Set(Today = Today + 1h, {});
    for (auto device : {"phone", "tablet", "phone"}) {
      Open(device, false);
      ReceiveLetters();
      Step(100);
      EXPECT_TRUE(Store::Unconfirmed().empty()) << device;
    }
    EXPECT_EQ(Worth(), PaidGems * Payments + LetterGems * std::ssize(Letters));
  }
}

}  // namespace
