/*
 * Checks mentoring from both sides: an apprentice finds a mentor, collects points and spends them
 * on draws, while the mentor is counted and claims honours. MentoringTest plays this through the
 * windows and changes Game.Player to be both people on the same game server. MentoringRules calls
 * the logic directly. Several tests make server calls fail or arrive late, then compare the save,
 * the screen and the server's rows. Expected amounts are mostly computed from the config, so they
 * follow its balancing.
 */
#include <gtest/gtest.h>

#include "game/data/tables/product_id.h"
#include "game/foundation/share.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/mentoring/mentoring_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "services/faults.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {
using namespace std::chrono_literals;

auto& Logic() { return GameLogic::Mentoring(); }
auto& Rules() { return Tables()->MentoringConfig; }
auto& Window() { return *ContextOf<MentoringWindowContext>(); }

// Tests on this fixture work with the logic, the save and the server alone and open no window.
struct MentoringRules : RuleTest {};

struct MentoringTest : testing::Test {
  LateGame Game;

  void SetUp() override { Game.Begin({.Fame = FameFor(ContentType::Mentoring)}); }

  void Open(const std::string& tab = "MenteeTab") {
    PhoneApp::OpenWithPhone(AppType::Mentoring);
    Game.RunSeconds(0.3);
    Game.Press("Mentoring/" + tab);
  }
  void Search(const std::string& nickName) {
    // The registration view stays open after a search, so Find is pressed only when it is not
    // there yet.
    if (!Window().IsRegistrationViewActive.Get()) Game.Press("Mentoring/Find");
    // The field may still hold the name of an earlier search.
    Window().NickNameToRegister.Set("");
    OnScreen("Mentoring/NickName").Get<TextField>()->Type(nickName);
    Game.Reach("Mentoring/Search");
  }
  // A player's first registration leaves the reward view open, and the caller has to confirm it
  // before pressing anything else.
  void Register(const std::string& nickName) {
    Search(nickName);
    Game.Reach("Mentoring/Register");
  }
  void Release() {
    Game.Press("Mentoring/Release");
    Game.Shot("release");
    Game.Press("Mentoring/Unregistration/Confirm");
  }
  // The order matters: the running game has to save as the old player before the name changes, and
  // the restart then loads the new one.
  void SwitchTo(const std::string& player, TimeSpan away = {}) {
    Game.RunSeconds(1);  // for the save
    Game.Player = player;
    Game.Restart(away);
  }
};

TEST_F(MentoringTest, TheHonoursAreTranslated) {
  for (auto [language, forGood, name] :
       {std::tuple("English", "For good", "No more ads"), {"German", "Immer", "Nie mehr Werbung"}}) {
    Localization::SetLanguage(language);
    Open("MentorTab");
    // The reward for good is the last cell of the last honour.
    auto& last = *Window().HonorRewardItemContexts.All().back()->ItemCellContexts.All().back();
    EXPECT_EQ(last.ItemCount.Get(), forGood);
    ASSERT_TRUE(Finger::PressIn(last, "Button"));
    Game.RunSeconds(0.3);
    Game.Shot("honour_name");
    Game.Expect("Tooltip/Lines", name);
    Game.ReachHome();
  }
}

TEST_F(MentoringTest, ANeighbourBringsPointsDrawsAndApprentices) {
  Open();
  Game.Shot("no_mentor");
  // Neither an unknown name nor the player's own may be offered for registration.
  for (auto nobody : {std::string("Nettle"), GameServer::Nickname()}) {
    Search(nobody);
    EXPECT_FALSE(Game.IsShown("Mentoring/Register")) << nobody;
  }
  Search("Bramble");
  Game.Expect("Mentoring/Registration/Level", "Lv. 15");
  Game.Shot("search");
  Game.Reach("Mentoring/Register");
  Game.Shot("first_reward");
  Game.Press("Mentoring/FirstReward/Confirm");
  EXPECT_TRUE(GameLogic::Shop().IsInPromotion(ProductId::SocialPack));
  EXPECT_NE(Saved::Mentoring()->MentorLevel, 15) << "that is the player's own";
  Game.Shot("mentor");
  // The second press must bring nothing, as the sum below holds the daily points once.
  for (int i = 0; i < 2; i++) Game.Press("Mentoring/Receive");
  int points = Rules().FirstRegistrationPoint + Rules().MentorDailyLoginPoint;
  EXPECT_EQ(Logic().GetRetainedPoints(), points);

  Game.Press("Mentoring/Many");
  Game.Press("Mentoring/Once");
  // Of the requests made here only one is paid: the points below drop by a single GachaCost.
  Window().PressDrawGachaButton(1);  // while the box shakes
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ReceiveItem));
  // A negative number of draws must be refused, or its cost would add points.
  EXPECT_FALSE(Logic().DrawGacha(-1).IsSuccess);
  points -= Rules().GachaCost;
  EXPECT_EQ(Logic().GetRetainedPoints(), points);

  // Ten days bring more than a mentor's points can pile up to, so the amount received below is
  // exactly ReceivablePointMax.
  Game.Restart(24h * 10);
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Mentoring));
  Open();
  Game.Press("Mentoring/Receive");
  EXPECT_EQ(Logic().GetRetainedPoints(), points + Tables()->MentoringConfig.ReceivablePointMax);
  EXPECT_EQ(Logic().ReceivablePointFromMentor(), 0);
  Game.Press("Mentoring/InfoTab");
  Game.Shot("info");
  Game.PressBack();
  // Going back from the info tab returns to the mentee page and does not close the window.
  EXPECT_EQ(Window().ViewPage.Get(), MentoringPage::Mentee);
  Game.Press("Mentoring/MentorTab");
  Game.Shot("apprentices");
  EXPECT_EQ(Window().MenteeCount.Get(), 1);
}

TEST_F(MentoringTest, AParcelFromTheDrawIsShownUnpacked) {
  // Used as the next random number, this makes the draw land on a parcel.
  constexpr double parcel = 0.99;
  Saved::Mentoring()->AddMentoringPoint(Rules().GachaCost);
  Open();
  int cash = Saved::Resources()->Cash;
  Random::Script({parcel});
  Window().PressDrawGachaButton(1);
  Game.RunSeconds(1);
  Game.Shot("parcel");
  auto& items = ContextOf<ReceiveItemWindowContext>()->Items;
  EXPECT_EQ(items.Count(), 3);
  // The last item is the cash. If it grew from 100 to 150, the cell has to show x50, which ties
  // the picture to what was really granted.
  EXPECT_EQ(items.All().back()->ItemCount.Get(), fmt::format("x{}", Saved::Resources()->Cash - cash));
}

TEST_F(MentoringTest, OnePlayerMentorsAnotherWhoCountsOnce) {
  // Read before the player changes, because Nickname() then belongs to the apprentice.
  auto mentor = GameServer::Nickname();
  Game.Player = "apprentice";
  Game.Begin({.Fame = FameFor(ContentType::Mentoring)});
  Open();
  Register(mentor);
  Game.Press("Mentoring/FirstReward/Confirm");
  Release();
  Game.Press("Mentoring/Find");
  // After a release the registration view stays closed until RegisterDelay1 minutes have passed.
  EXPECT_FALSE(Window().IsRegistrationViewActive.Get()) << "it is too early";
  SwitchTo("apprentice", std::chrono::minutes(Rules().RegisterDelay1));
  Open();
  Register(mentor);
  // Registering again is allowed, but the first reward is not given twice, so the points are still
  // those of one registration.
  EXPECT_FALSE(Game.IsShown("Mentoring/FirstReward"));
  EXPECT_EQ(Logic().GetRetainedPoints(), Rules().FirstRegistrationPoint);

  SwitchTo("player");
  // The same apprentice has registered twice and counts as one.
  EXPECT_EQ(Logic().GetMenteeCount(), 1);
  Saved::Mentoring()->SetRegisteredAsMentorCount(Rules().HonorRewardCondition1);
  int gems = Saved::Resources()->Gem();
  Open("MentorTab");
  Game.Reach("Mentoring/Honors/Slot/Button");
  // The button has already claimed honour 0, so a second claim fails and the gems below grow by
  // one reward only.
  EXPECT_FALSE(Logic().GrantHonorReward(0).IsSuccess);
  EXPECT_EQ(Saved::Resources()->Gem(), gems + Tables()->MentoringHonorRewardDict.begin()->second.RewardAmount);
  Saved::Mentoring()->AddMyWatchAdCount(3);

  SwitchTo("apprentice");
  // The apprentice gets the login points and those for the mentor's three ads. With 10 for a login
  // and 2 for an ad that would be 16.
  EXPECT_EQ(Logic().ReceivablePointFromMentor(), Rules().MentorDailyLoginPoint + 3 * Rules().MentorWatchAdPoint);
}

TEST_F(MentoringTest, MarkupInAMentorsNameShowsAsCharactersAndRefusalsAreTranslated) {
  // The name holds a size tag, which would blow up the text if the label obeyed it.
  const std::string name = "<size=900%>Bo";
  GameServer::ChangeNickname(name);
  Game.RunSeconds(1);
  Game.Player = "apprentice";
  Game.Begin({.Fame = FameFor(ContentType::Mentoring)});
  Open();
  Register(name);
  Game.Press("Mentoring/FirstReward/Confirm");
  Game.Shot("mentor_with_markup");
  // The label must hold the form of the name that Label::Plain makes, not the raw name.
  EXPECT_EQ(OnScreen("Mentoring/Taken/Name").Get<Label>()->Text, Label::Plain(name));

  Localization::SetLanguage("German");
  EXPECT_EQ(Logic().CanRegister().Message, "Du hast schon einen Mentor.");
}

TEST_F(MentoringTest, AServerErrorIsShownAndChangesNothing) {
  Open();
  for (auto call : {"GameServer.FindUser", "GameServer.Rows", "GameServer.Add"}) {
    // The search runs before the fault is set, so only the registration meets the failing call.
    Search("Juniper");
    Faults::Fail(call, {{"Status", "400"}});
    Game.Reach("Mentoring/Register");
    Faults::Clear();
    EXPECT_TRUE(Game.IsShown("SystemMessage/Label")) << call;
    EXPECT_FALSE(Logic().HasMentor()) << call;
    EXPECT_TRUE(Saved::Mentoring()->CountedMentors.empty()) << call;
    // Lets the message go away, so that the next round cannot mistake it for its own.
    Game.RunSeconds(4);
  }

  // The answer arrives after the player has left the view, and reading the mentor fails.
  Search("Juniper");
  Faults::Delay(1);
  Game.Press("Mentoring/Register");
  Game.PressBack();
  Game.RunSeconds(2.5);
  // Set only after the delayed registration had time to arrive. The mentor is therefore
  // registered, but the name cannot be read and stays empty until the window is opened again.
  Faults::Fail("GameServer.Rows", {{"Status", "400"}});
  Game.RunSeconds(3);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Mentoring));
  EXPECT_TRUE(Window().IsMentorRegistered.Get());
  EXPECT_EQ(Window().NickNameOfRegisteredMentor.Get(), "");
  Faults::Clear();
  Open();
  Game.Expect("Mentoring/Taken/Name", "Juniper");
}

TEST_F(MentoringTest, AnApprenticeCountsOnceWhetherTheRequestOrItsAnswerIsLost) {
  // True means that the request reached the server and only its answer was lost, false that it
  // never arrived.
  for (auto [nickName, hasArrived] : {std::pair("Juniper", true), {"Bramble", false}}) {
    // Reads the mentor's count from the server's own row, because the apprentice's save cannot
    // tell whether a lost request was counted. A row without the field counts as 0.
    auto countOf = [&] {
      auto mentor = GameServer::FindUser({{"nickname", nickName}}).Wait().Data["row"]["inDate"];
      auto rows = GameServer::Rows("MentoringData", {{"owner_inDate", mentor}}, 1).Wait().Data["rows"];
      return rows[0].value("rg_as_mt_cnt", 0);
    };
    int before = countOf();
    Open();
    Faults::Fail("GameServer.Add", {}, hasArrived);
    Register(nickName);
    Faults::Clear();
    EXPECT_FALSE(Logic().HasMentor());
    // The apprentice sees a failure both times and tries again after coming back. From a count of
    // 4 both cases must end at 5: the arrived request is not added twice, and the lost one is made
    // up for.
    Game.ComeBack();
    Open();
    Register(nickName);
    EXPECT_TRUE(Logic().HasMentor());
    EXPECT_EQ(countOf(), before + 1) << nickName;
    Logic().UnregisterMentor();
    // Waits out the delay after a release, or the next mentor could not be registered.
    Game.ComeBack(std::chrono::minutes(Rules().RegisterDelay1));
  }
}

TEST_F(MentoringRules, TheLastHonoursGiveAPackageAndRemoveAds) {
  int second = Rules().HonorRewardCondition2, third = Rules().HonorRewardCondition3, lackingOne = third - 1;
  Saved::Mentoring()->SetRegisteredAsMentorCount(lackingOne);
  // Two of the six honours are reached, plus the share of the way to the third. With conditions 10
  // and 20 the count is 19, which gives (2 + 0.9) / 6, about 0.48.
  EXPECT_FLOAT_EQ(Logic().GetHonorRewardProgress(), (2 + ShareOf(lackingOne - second, third - second)) / 6);
  // Honours are numbered from 0 here, so 2 is the third one, which still lacks an apprentice.
  EXPECT_FALSE(Logic().GrantHonorReward(2).IsSuccess);
  Saved::Mentoring()->SetRegisteredAsMentorCount(Rules().HonorRewardCondition6);
  auto items = Logic().GrantHonorReward(3).Items;
  EXPECT_GT(items.size(), 1);
  // The package has to arrive as its contents, never as an item of its own.
  EXPECT_EQ(std::ranges::count(items, ItemType::ShopPackage, &Item::ItemType), 0);
  auto now = ServerClock::DateTimeUtcNow();
  // Puts the product on offer for an hour, so that the last honour has an offer to end.
  Saved::Shop()->PromotionModelDict.Add(std::make_shared<PromotionModel>(ProductId::Growth3, now, now + 1h));
  Logic().GrantHonorReward(5);
  EXPECT_TRUE(GameLogic::Shop().IsPurchased(ProductId::Growth3));
  EXPECT_FALSE(GameLogic::Shop().IsInPromotion(ProductId::Growth3)) << "the offer is of no use any more";
}

TEST_F(MentoringRules, AnotherHonourForGoodLeavesTheAds) {
  auto& honour = Tables()->MentoringHonorRewardDict.at("HonorReward_6_Ads");
  // This changes the loaded table itself, so the old type is kept and put back after the grant.
  auto ads = std::exchange(honour.RewardType, ItemType::BaristaD);
  Saved::Mentoring()->SetRegisteredAsMentorCount(Rules().HonorRewardCondition6);
  Logic().GrantHonorReward(5);
  honour.RewardType = ads;
  EXPECT_FALSE(GameLogic::Shop().IsPurchased(ProductId::Growth3));
}

TEST_F(MentoringRules, AMentorWhoSwitchesAccountsStillBringsPoints) {
  // Gives whoever is signed in a row with this number of watched ads and returns the row's key, by
  // which an apprentice remembers a mentor.
  auto play = [](int adsWatched) {
    GameServer::Write({{.Table = "MentoringData", .Data = {{"my_ad_cnt", adsWatched}}}, {.Table = "UserData"}}).Wait();
    return GameServer::UserRow();
  };
  auto signIn = [](const std::string& person) { GameServer::SignIn(AccountType::Google, "Google:" + person).Wait(); };
  auto fetch = [] {
    Logic().FetchMentorStatus();
    // The status is fetched from the server, so time has to pass before the points are read.
    Step(10);
    return Logic().ReceivablePointFromMentor();
  };
  GameServer::SignInAsGuest().Wait();
  auto mentor = play(8);
  signIn("Mocha");
  GameServer::ChangeNickname("Mocha").Wait();
  auto account = play(100);
  GameServer::GiveUpGuest().Wait();

  // The apprentice still remembers the guest's row and has seen 5 ads. The guest's 8 leave 3 to be
  // paid. The account's own 100 must not count as 95 new ones, neither on the first fetch nor on
  // the second, when the account has replaced the guest.
  Saved::Mentoring()->SetMentorInDate(mentor);
  Saved::Mentoring()->SetMentorLastWatchAdCount(5);
  signIn("Latte");
  for (int time = 0; time < 2; time++)
    EXPECT_EQ(fetch(), 3 * Rules().MentorWatchAdPoint) << "only ads since the last visit count";
  EXPECT_EQ(Saved::Mentoring()->MentorInDate, account);

  // The save still names this account as the mentor, so signing in to it makes the player their
  // own mentor until the fetch removes it.
  signIn("Mocha");
  fetch();
  EXPECT_FALSE(Logic().HasMentor()) << "nobody is their own mentor";
}

TEST_F(MentoringRules, TheLastHonourAndAPaidParcelRemoveAdsInAnyOrder) {
  constexpr int last = 5;
  auto hasAds = [] { return !GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd); };
  // A paid parcel waits in the storage until it is unpacked, so in each order below pay comes
  // before unpack.
  Action pay = [] { Saved::Shop()->AddPaidProduct("payment", ProductId::Growth3); };
  Action unpack = [] { GameLogic::Shop().ReceiveStorageProductsAll(); };
  Action claim = [=] {
    Logic().GrantHonorReward(last);
    EXPECT_FALSE(hasAds());
  };
  Saved::Mentoring()->SetRegisteredAsMentorCount(Rules().HonorRewardCondition6);
  std::set<int> gems;
  for (auto& order :
       std::vector<std::vector<Action>>{{pay, unpack, claim}, {pay, claim, unpack}, {claim, pay, unpack}}) {
    int before = Saved::Resources()->Gem();
    for (auto& step : order) step();
    EXPECT_FALSE(hasAds());
    // A set keeps equal amounts once, so a size of 1 at the end proves that each order brought the
    // same gems.
    gems.insert(Saved::Resources()->Gem() - before);
    // Takes back the purchase and the claimed honour, so that the next order starts without them.
    Saved::Shop()->PurchaseModelDict.Remove(ProductId::Growth3);
    Saved::Mentoring()->SetHonorRewardFlag(last, false);
  }
  EXPECT_EQ(gems.size(), 1u) << fmt::format("{}", fmt::join(gems, ", "));

  // As older versions saved it.
  Saved::Mentoring()->SetHonorRewardFlag(last, true);
  Saved::Shop()->AddPurchaseCount(ProductId::Growth3);
  Saved::Shop()->AddStorageProduct(ProductId::Growth3);
  ASSERT_TRUE(hasAds());
  // Only the constructor matters here: creating the logic must remove the ads for a save whose
  // honour is claimed but whose parcel still lies in the storage.
  MentoringLogic afterTheNextStart;
  EXPECT_FALSE(hasAds());
}

TEST_F(MentoringTest, TheBannerIsShownFromTheThirdCafeToTheFirstHonour) {
  EXPECT_FALSE(Game.IsShown("Home/MentoringPromotion"));
  Saved::Cafes()->PurchaseCafe(2);
  int needed = Rules().HonorRewardCondition1;
  Saved::Mentoring()->SetRegisteredAsMentorCount(needed + 1);
  Open();
  Game.ReachHome();
  // The count is one more than needed but is shown capped: with 3 needed and 4 reached, the label
  // reads 3/3.
  Game.Expect("Home/MentoringPromotion/Label", fmt::format("{0}/{0}", needed));
  Game.Reach("Home/MentoringPromotion/Button");
  Game.Reach("Mentoring/Honors/Slot/Button");
  Game.ReachHome();
  EXPECT_FALSE(Game.IsShown("Home/MentoringPromotion"));
}

TEST_F(MentoringTest, TheSimulatedPlayerFindsAMentorAndDraws) {
  int points = Rules().FirstRegistrationPoint + Rules().MentorDailyLoginPoint;
  // What remains when no further draw can be paid. With 250 points and a cost of 100, two draws
  // leave 50.
  int left = points % Rules().GachaCost;
  SimulatedPlayer(Game, {"MentoringHabit", "PopupHabit"}).PlayUntil([=] {
    return Logic().GetRetainedPoints() == left;
  });
}

}  // namespace
