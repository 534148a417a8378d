/*
 * Checks what draws yield and how they are shown. DrawRules asks RandomPickManager for picks and
 * rewards directly, on saved data, while DrawsTest runs the game through shop, delivery, box,
 * reveal and result. What is drawn is in the save before the reveal starts, so tests can read it
 * there and then follow the cards. Where a result must be known beforehand, Random::Script sets
 * the next random numbers, in the order of their use.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_util.h"
#include "game/data/data_container.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/random_pick_result_window_context.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"

namespace {

Ref<RandomPickManager> Draws() { return RandomPickManager::Instance(); }

struct DrawRules : RuleTest {};

class DrawsTest : public testing::Test {
 protected:
  void SetUp() override { Game.Begin({.Fame = FameFor(ContentType::Manager), .Towers = 2}); }

  static int ResultCount() { return ContextOf<RandomPickResultWindowContext>()->Items.Count(); }

  // The random number with which a special draw yields this manager.
  static double LuckOfSpecialDraw(int manager) {
    // The weights lie end to end in the order of the index, and the result falls into this
    // manager's stretch. With weights 3, 5 and 2 the second one gets (3 + 0.5) / 10 = 0.35,
    // between 0.3 and 0.8. The added half stays inside the stretch for each weight above 0.5.
    double before = 0, all = 0;
    for (auto& [index, row] : DataContainer::Instance()->ManagerPercentageDict) {
      all += row.Special;
      if (index < manager) before += row.Special;
    }
    return (before + 0.5) / all;
  }

  void WaitFor(const std::string& path) {
    Game.RunUntil([&] { return Game.IsShown(path); }, 30);
  }
  // What the player sees changes only under the cover of a scene change.
  static void ExpectCovered() { EXPECT_GT(Group::AlphaAt(OnScreen("fade/Veil")), 0.7f); }
  // There is no main camera while a draw's scene runs, so its return, with scene and base window
  // gone, marks the end.
  void ExpectTidiedUp() {
    EXPECT_TRUE(Camera::Main());
    EXPECT_FALSE(SceneUtil::IsSceneLoaded("Gacha"));
    EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::GachaBase));
  }

  LateGame Game;
};

TEST_F(DrawsTest, TheChancesMatchThoseInTheWindow) {
  constexpr int draws = 100'000;
  auto expectShares = [](const std::vector<int>& picks, auto& rows, const std::string& nameTerm) {
    std::map<int, int> byIndex;
    for (int index : picks) byIndex[index]++;
    std::map<std::string, int> counts;
    // Counting by index first means one text lookup for each index. Names must differ, because a
    // second index with the same name would replace the first count.
    for (auto [index, count] : byIndex) counts[Localization::Text(fmt::format(fmt::runtime(nameTerm), index))] = count;
    ASSERT_EQ(std::ssize(counts), rows.Count());
    for (auto& row : rows) {
      double chance = std::stod(row->Value.Get()) / 100;
      // Four standard deviations of the binomial distribution: a chance of 0.1 allows 10,000 plus
      // or minus about 379, which luck alone hardly ever exceeds.
      EXPECT_NEAR(counts[row->Name.Get()], draws * chance, 4 * std::sqrt(draws * chance * (1 - chance)))
          << row->Name.Get();
    }
  };
  auto chances = ContextOf<GachaProbabilityWindowContext>();
  Game.Reach("Home/ShopGachaButton/Button");
  Game.Reach("ShopGacha/Chances");
  expectShares(Draws()->RandomPickManagerIndexes(true, draws), chances->NormalCells, "Manager/{}/Name");
  expectShares(Draws()->RandomPickManagerIndexes(false, draws), chances->SpecialCells, "Manager/{}/Name");
  Game.Reach("GachaProbability/Close");
  Game.Reach("ShopGacha/Interiors");
  Game.Shot("draw_shop_interiors");
  Game.Reach("ShopGacha/Chances");
  Game.Shot("draw_chances_interiors");
  expectShares(Draws()->RandomPickInteriorIndexes(draws), chances->NormalCells, "Skin/Interior/{}");
}

TEST_F(DrawsTest, ClosingTheGameDuringTheRevealKeepsTheManagersAndPaysOnce) {
  constexpr int tenDraws = 700001;
  Item::AddItem({ItemType::Cash, 800});
  Item::AddItem({ItemType::NormalGachaTicket, 9});
  auto cash = [] { return Saved::Resources()->Cash; };
  int before = cash();
  Game.Reach("Home/ShopGachaButton/Button");
  Game.Shot("draw_shop");
  ContextOf<ShopGachaWindowContext>()->GachaShopCells[1]->OnClick();  // nine tickets do not pay for ten
  ContextOf<ShopGachaWindowContext>()->GachaShopCells[1]->OnClick();
  Game.RunSeconds(0.5);
  Game.Reach("Confirm/Buttons/Confirm");
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::GachaBase));
  // Ten draws can bring duplicates, so the number of managers is not known beforehand and is
  // compared with itself after the restart.
  int drawn = Saved::Managers()->ManagerModelDict.Count();
  Game.Restart();
  EXPECT_GT(drawn, 0);
  EXPECT_EQ(Saved::Managers()->ManagerModelDict.Count(), drawn);
  EXPECT_EQ(cash(), before - Tables()->ShopDict.at(tenDraws).PriceAmount);
  EXPECT_TRUE(Item::HasEnough({ItemType::NormalGachaTicket, 9}));
}

TEST_F(DrawRules, ADuplicateManagerGivesCardsAndAfterTheLastLevelTokens) {
  constexpr int turbo = 12000;
  EXPECT_EQ(Draws()->GetManagerReward(turbo), Item(ItemType::Manager, 1, turbo));
  Saved::Managers()->AddManager(turbo, 1);
  auto& rules = Tables()->ManagerConfig;
  // The chances add up to thresholds. If they were 70 and 25, success would end at 0.70 and great
  // success at 0.95: luck of 0.69 gives the normal amount, 0.705 and 0.94 the great one, 0.955 the
  // invite amount.
  double success = rules.SuccessProbability / 100., great = success + rules.GreatSuccessProbability / 100.;
  for (auto [luck, cards] : {std::pair(success - 0.01, rules.NormalSuccessAmount),
                             {success + 0.005, rules.NormalGreatSuccessAmount},
                             {great - 0.01, rules.NormalGreatSuccessAmount},
                             {great + 0.005, rules.NormalInviteAmount}}) {
    Random::Script({luck});
    EXPECT_EQ(Draws()->GetManagerReward(turbo).Amount, cards) << luck;
  }
  // Leaves room for exactly 3 cards, so even luck of 0.99 gives no more than 3. With those added
  // nothing is missing, and the next duplicate becomes 10 tokens.
  Saved::Managers()->AddManager(turbo, Saved::Managers()->ManagerModelDict.Find(turbo)->GetMaxRequireExp() - 3);
  Random::Script({0.99});
  EXPECT_EQ(Draws()->GetManagerReward(turbo).Amount, 3);
  Saved::Managers()->AddManager(turbo, 3);
  EXPECT_EQ(Draws()->GetManagerReward(turbo), Item(ItemType::ManagerToken, 10, turbo));
}

TEST_F(DrawRules, TheNextVisitorIsAnotherOneAndNotAtTheLastLevel) {
  for (auto& [index, row] : DataContainer::Instance()->ManagerPercentageDict) {
    // Everyone else whom a special draw can yield is put at the last level, so 13000 and 13001 are
    // the ones left. The last argument excludes 13000, which is why twenty picks in a row must be
    // 13001.
    if (row.Special == 0 || index == 13000 || index == 13001) continue;
    Saved::Managers()->AddManager(index, 1);
    Saved::Managers()->ManagerModelDict.Find(index)->SetLevelForMigration(5);
  }
  EXPECT_EQ(Draws()->RandomPickManagerIndexesIfNotMaxLevel(false, 20, 13000), std::vector(20, 13001));
  Saved::Managers()->AddManager(13001, 1);
  Saved::Managers()->ManagerModelDict.Find(13001)->SetLevelForMigration(5);
  EXPECT_TRUE(Draws()->RandomPickManagerIndexesIfNotMaxLevel(false, 1, 13000).empty());
  EXPECT_FALSE(Draws()->HasManagerIfNotMaxLevel(false, 13000)) << "others never visit";

  Saved::Managers()->AddManager(13000, 1000);  // enough cards for the last level, though not yet promoted
  EXPECT_TRUE(Draws()->RandomPickManagerIndexesIfNotMaxLevel(false, 1, 0).empty());
}

TEST_F(DrawRules, ChestsAndSkillsAreOfTheirRarity) {
  constexpr int pip = 10000, bronze = 1;
  Saved::Managers()->AddManager(pip, 1);
  auto& manager = *Saved::Managers()->ManagerModelDict.Find(pip);
  manager.SetLevelForMigration(5);
  for (int i = 0; i < 50; i++) {
    manager.RandomPickSkill();
    for (int skill : manager.SkillIndexes) EXPECT_EQ(Tables()->ManagerPassiveSkillDict.at(skill).Rarity, bronze);
    // The thousands of an index stand for its rarity: 2003 / 1000 is 2 in whole numbers. Picks are
    // not scripted here, so fifty rounds give a wrong one more chances to show.
    EXPECT_EQ(Draws()->SuddenQuestChestRewardRandomPick(2) / 1000, 2);
    EXPECT_LT(Draws()->ManagerSkillRewardRandomPick(11000), 4000) << "she never finds platinum";
  }
}

TEST_F(DrawsTest, ManagersAreDeliveredUnpackedAndShownOneByOne) {
  constexpr int turbo = 12000, parcel = 12010, nimbus = 13001;
  std::vector<double> luck;
  for (int manager : {nimbus, turbo, turbo, turbo, parcel, parcel, parcel, turbo, turbo, turbo})
    luck.push_back(LuckOfSpecialDraw(manager));
  // Nimbus once, Turbo six times and Parcel three times: ten draws, yet three managers in the
  // save. The order matters, as the reveal is checked as Nimbus, a new Turbo, then a Turbo already
  // owned.
  Random::Script(luck);
  Draws()->ManagerRandomPick(false, 10);
  EXPECT_EQ(Saved::Managers()->ManagerModelDict.Count(), 3) << "they are saved before the reveal";
  Game.RunUntil([] { return !Camera::Main(); });
  ExpectCovered();
  Game.RunSeconds(9);
  Game.Shot("draw_delivery");
  WaitFor("GachaBase/Open");
  Game.Shot("draw_box");
  Game.Press("GachaBase/Anywhere");
  WaitFor("ManagerGachaReveal/Card");
  Game.Shot("draw_platinum");
  Game.Expect("ManagerGachaReveal/Card/Name", "Nimbus");
  for (bool isNew : {true, false}) {
    Game.Press("GachaBase/Anywhere");
    WaitFor("GachaBase/Continue");
    Game.Shot("draw_gold");
    Game.Expect("ManagerGachaReveal/Card/Name", "Turbo");
    EXPECT_EQ(Game.IsShown("ManagerGachaReveal/Card/New"), isNew);
  }
  Game.Press("GachaBase/Skip");
  WaitFor("RandomPickResult/Confirm");
  ExpectCovered();
  Game.Shot("draw_result");
  EXPECT_EQ(ResultCount(), 10);
  ExpectTidiedUp();
}

TEST_F(DrawsTest, ADuplicateInteriorGivesAToken) {
  // Equal numbers pick the same interior, so the second one is a duplicate; 0.85 picks another,
  // which is new again.
  Random::Script({0.55, 0.55, 0.85});
  Draws()->InteriorRandomPick(3);
  WaitFor("GachaBase/Open");
  Game.Press("GachaBase/Anywhere");
  for (bool isNew : {true, false, true}) {
    WaitFor("GachaBase/Continue");
    Game.Shot(isNew ? "draw_interior" : "draw_interior_token");
    EXPECT_EQ(Game.IsShown("InteriorGachaReveal/Card/New"), isNew);
    Game.Press("GachaBase/Anywhere");
  }
  Game.Shot("draw_interior_result");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::RandomPickResult));
  EXPECT_EQ(Saved::Resources()->SkinDict.at(23001), 1);
}

// After renovating each cafe once and spending the tokens on furniture draws.
TEST_F(DrawRules, AboutHalfOfAllLooksAreFree) {
  using enum DataTable::SkinAcquisitionType;
  auto& data = *DataContainer::Instance();
  auto comesByPlaying = [&](const DataTable::Skin& skin) {
    auto way = skin.AcquisitionType;
    if (way != CafePass) return way != Package && way != Gacha && way != CheeseTruck;  // the cheese truck costs money
    // A look from a cafe pass counts if some level of that pass gives this very skin for free; a
    // level may have no free reward.
    return std::ranges::any_of(data.CafePassDict.at(skin.AcquisitionTypeParam), [&](auto& level) {
      auto& present = level.second.FreeReward;
      return present && present->ItemType == ItemType::Skin && present->Id == skin.Index;
    });
  };
  std::set<int> looks;
  for (auto& [index, skin] : data.SkinDict)
    if (comesByPlaying(skin)) looks.insert(index);
  int renovations = static_cast<int>(data.CafeDict.size()) - 1;
  constexpr double tokensForEach = 9;  // in a draw of ten
  // With 5 cafes there are 4 renovations; at 45 tokens each, that makes 4 * 45 / 9 = 20 draws. A
  // fraction is cut off at the pick.
  auto draws = renovations * data.Config.FirstPrestigeTokenAmount / tokensForEach;
  constexpr int players = 50;
  double share = 0;
  for (int player = 0; player < players; player++) {
    auto own = looks;
    for (int index : Draws()->RandomPickInteriorIndexes(static_cast<int>(draws))) own.insert(index);
    // Dividing each share by the number of players makes the sum their average.
    share += static_cast<double>(own.size()) / data.SkinDict.size() / players;
  }
  EXPECT_NEAR(share, 0.5, 0.1);
}

TEST_F(DrawsTest, AGiftEndsARunningDrawAndGiftsAreRevealedOneByOne) {
  Random::Script({0.1});
  Draws()->ManagerRandomPick(true, 1);
  Game.RunSeconds(4);
  Game.Shot("draw_day");
  ASSERT_FALSE(Camera::Main());
  // Both gifts start while the draw's scene still runs, and neither is waited for. One drawn and
  // two given managers are saved at once, which makes 3; the reveals then follow one another, each
  // ended by a press.
  auto first = Draws()->GrantManager({Item(ItemType::Manager, 1, 12010)});
  auto second = Draws()->GrantManager({Item(ItemType::Manager, 1, 13000)});
  EXPECT_EQ(Saved::Managers()->ManagerModelDict.Count(), 3);
  for (auto name : {"Parcel", "Duchess"}) {
    WaitFor("ManagerGachaReveal/Continue");
    ExpectTidiedUp();
    Game.RunSeconds(1);
    Game.Expect("ManagerGachaReveal/Card/Name", name);
    Game.Press("ManagerGachaReveal/Anywhere");
  }
  EXPECT_TRUE(first.IsDone() && second.IsDone());
}

TEST_F(DrawsTest, ASurpriseManagerIsRevealedAndThenShownAsAResult) {
  Item::AddItem(Item(ItemType::RandomManager, 1, 2));
  WaitFor("ManagerGachaReveal/Continue");
  Game.Press("ManagerGachaReveal/Anywhere");
  WaitFor("RandomPickResult/Confirm");
  EXPECT_EQ(ResultCount(), 1);
}

TEST_F(DrawsTest, TwoSurpriseManagersAreBothRevealed) {
  Item::AddItem(Item(ItemType::RandomManager, 2, 4));
  for (int manager = 0; manager < 2; manager++) {
    WaitFor("ManagerGachaReveal/Continue");
    Game.Press("ManagerGachaReveal/Anywhere");
    WaitFor("RandomPickResult/Confirm");
    Game.Press("RandomPickResult/Confirm");
  }
  // Both may be the same manager, whose second copy then turns into cards. The first copy is not
  // part of Exp, hence the 1: two different ones give 1 + 1 = 2, and one with 5 cards gives 6.
  int cards = 0;
  for (auto& manager : Saved::Managers()->ManagerModelDict)
    if (manager.Rarity() == 4) cards += 1 + manager.Exp;
  EXPECT_GE(cards, 2);
}

}  // namespace
