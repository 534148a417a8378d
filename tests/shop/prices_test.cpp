#include "services/store.h"

#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "tests/rule_test.h"

// No offer gives less than a cheaper one that is bought several times for the same money. Compares everything that is
// sold for money, gems or points, with the prices in the tables and the store.
namespace {

// Amounts by kind of item. Tickets count in minutes, and packs by their contents.
using Goods = std::map<std::string, double>;

struct Offer {
  std::string Name;
  Item Price;  // converted to gems if it costs money
  int TimesAMonth = 0;
  Goods Contents;
};

struct PricesTest : RuleTest {
  static constexpr int Always = 1'000'000;
  std::vector<Offer> Offers;

  PricesTest() {
    auto& tables = *DataContainer::Instance();
    for (auto& [index, product] : tables.ShopDict) {
      if (!product.IsSale) continue;
      if (product.HasSKU())
        AddProduct(product, PriceInStore(product.GetSKU()));
      else if (product.PriceItem)
        AddProduct(product, *product.PriceItem);
    }
    for (auto& [index, promotion] : tables.ShopPromotionDict)
      AddProduct(tables.ShopDict.at(index), PriceInStore(promotion.GetSKU()));
    for (auto& [index, skin] : tables.SkinDict)
      if (skin.GemPrice > 0) Add("look", {ItemType::Gem, double(skin.GemPrice)}, {ItemType::Skin, 1, index});
    AddPassPoints();
    AddHammers();
  }

  static double Dollars(const std::string& sku) { return Store::Open({sku}).Wait().at(0).Price; }
  // Converts money to gems, by the price of a small pack of gems.
  static Item PriceInStore(const std::string& sku) {
    constexpr int handful = 400101;
    auto& gems = DataContainer::Instance()->ShopDict.at(handful);
    return {ItemType::Gem, Dollars(sku) / Dollars(gems.GetSKU()) * gems.RewardAmount_0};
  }

  static bool IsWorse(const Offer& dear, const Offer& cheap) {
    constexpr double rounding = 1.02;  // $2.99 are 300 gems
    if (cheap.Price.ItemType != dear.Price.ItemType) return false;
    int times = std::min(static_cast<int>(dear.Price.Amount * rounding / cheap.Price.Amount), cheap.TimesAMonth);
    auto given = [&](const std::string& kind) {
      auto found = cheap.Contents.find(kind);
      return found == cheap.Contents.end() ? 0 : found->second * times;
    };
    bool givesAll = std::ranges::all_of(dear.Contents, [&](auto& goods) { return given(goods.first) >= goods.second; });
    bool givesMore = std::ranges::any_of(cheap.Contents, [&](auto& goods) {
      auto same = dear.Contents.find(goods.first);
      return times > 0 && (same == dear.Contents.end() || given(goods.first) > same->second);
    });
    return givesAll && givesMore;
  }

 private:
  void Add(const std::string& name, Item price, const Item& goods, int timesAMonth = Always) {
    Offers.push_back({fmt::format("{} {}", name, goods.Id), price, timesAMonth, {}});
    Count(goods, Offers.back().Contents);
  }

  void AddProduct(const DataTable::Shop& product, Item price) {
    Goods contents;
    for (auto& item : product.RewardItems) Count(item, contents);
    for (int benefit : product.ShopCoreRewards) contents[fmt::format("benefit {}", benefit)] = 1;
    if (product.Category == DataTable::ShopCategory::Gacha)  // its index encodes what it draws, and how often
      contents[fmt::format("draw {}", product.Index / 100)] = product.Index % 10 == 0 ? 1 : 10;
    if (!contents.empty())
      Offers.push_back({fmt::format("product {}", product.Index), price, TimesAMonth(product), contents});
  }

  static int TimesAMonth(const DataTable::Shop& product) {
    using enum DataTable::ShopResetType;
    if (product.BuyLimit == 0) return Always;
    return product.BuyLimit * (product.ResetType == Daily ? 30 : product.ResetType == Weekly ? 4 : 1);
  }

  void AddPassPoints() {
    auto& config = DataContainer::Instance()->Config;
    for (auto& [cafe, pass] : DataContainer::Instance()->CafePassDict)
      Add("points of pass", {ItemType::Gem, double(config.CafePassPurchaseExpGemCost)},
          {ItemType::CafePassExp, double(config.CafePassPurchaseExp), cafe}, config.CafePassPurchaseExpMaxCount);
  }

  // The tokens that gems add to the earliest possible renovation.
  void AddHammers() {
    for (auto& [cafe, row] : DataContainer::Instance()->CafeDict) {
      if (cafe == 0) continue;
      int seat = cafe * 1000;
      auto isHere = [cafe](auto& order) { return order.second.CafeId() == cafe; };
      Saved::Towers()->AddTower(seat, std::ranges::find_if(DataContainer::Instance()->BuildOrderDict, isHere)->second);
      Saved::Towers()->LevelUpTower(seat, row.PrestigeLevelCondition);
      Add("renovation", {ItemType::Gem, double(row.RequirePrestigeGem)},
          {ItemType::PrestigeToken, double(GameLogic::Cafe().CalculateExpectedPrestigeTokenWithGem(cafe))});
    }
  }

  static void Count(const Item& item, Goods& goods) {
    using enum ItemType;
    constexpr double forGood = 1e6;
    switch (item.ItemType) {
      case ItemPack:
        for (auto& part : DataContainer::Instance()->ItemPackDict.at(item.Id).RewardItems) Count(part, goods);
        return;
      case CoinTicket:
      case MouseCoinTicket:
      case TimeSkipTicket:
      case Boost:
      case BaristaM:
        goods[EnumName(item.ItemType)] += item.Amount * item.Id;
        return;
      case RemoveAd:
      case BaristaD:
        goods[EnumName(item.ItemType)] += item.Amount * (item.Id == 0 ? forGood : item.Id);
        return;
      case Gem:
        goods["Gem"] += item.Amount;
        return;
      default:
        goods[fmt::format("{} {}", EnumName(item.ItemType), item.Id)] += item.Amount;
    }
  }
};

TEST_F(PricesTest, AHigherPriceNeverGivesLess) {
  EXPECT_GT(Offers.size(), 80u);
  for (auto& dear : Offers)
    for (auto& cheap : Offers)
      EXPECT_FALSE(IsWorse(dear, cheap)) << dear.Name << ", for " << dear.Price.Amount << ", gives less than "
                                         << cheap.Name << ", for " << cheap.Price.Amount;
}

// A parcel can become useless before it is unpacked: the player may own the same for good by then, or have completed
// the pass. Two accounts of a player may also have paid for the same permanent product.
TEST_F(PricesTest, PaidProductsThatBecameUselessGiveTheirPriceInGems) {
  constexpr int cafe = 1;
  auto& levels = DataContainer::Instance()->CafePassDict.at(cafe);
  GameLogic::Pass().AddCafePass(cafe);
  Item::AddItem({ItemType::CafePassExp, double(levels.at(std::ssize(levels)).CumulativeExp), cafe});
  const std::pair<int, int> parcels[] = {{ProductId::Barista1, ProductId::Barista3},  // unpacked together
                                         {ProductId::Barista2, 0},
                                         {ProductId::Growth1, ProductId::Growth3},
                                         {ProductId::Growth2, 0},
                                         {ProductId::Barista3, 0},
                                         {ProductId::Growth3, 0},
                                         {ProductId::GetCafePassSupportPackageShopIndex(cafe), 0}};
  for (auto& [product, forGood] : parcels) {
    SCOPED_TRACE(product);
    double gems = Saved::Resources()->Gem();
    Saved::Shop()->AddPaidProduct(fmt::format("payment {}", product), product);
    if (forGood != 0) {
      Saved::Shop()->AddPaidProduct(fmt::format("payment {}", forGood), forGood);
      for (auto& item : DataContainer::Instance()->ShopDict.at(forGood).RewardItems)
        if (item.ItemType == ItemType::Gem) gems += item.Amount;
    }
    GameLogic::Shop().ReceiveStorageProductsAll();
    double price = PriceInStore(DataContainer::Instance()->ShopDict.at(product).GetSKU()).Amount;
    EXPECT_NEAR(Saved::Resources()->Gem() - gems, price, price * 0.16);
  }
  EXPECT_TRUE(GameLogic::Shop().HasPermanentBarista());
}

TEST_F(PricesTest, ALongerWaitCostsMoreToSkip) {
  std::vector<int> gems;
  for (int minutes : {0, 10, 60, 600}) gems.push_back(TimeManager::ConvertRemainTimeToGem(minutes));
  EXPECT_EQ(std::ranges::adjacent_find(gems, std::greater_equal()), gems.end()) << testing::PrintToString(gems);
}

TEST_F(PricesTest, DiscountsMatchTheirPercentage) {
  auto& tables = *DataContainer::Instance();
  for (auto& [index, promotion] : tables.ShopPromotionDict) {
    if (promotion.DiscountedPercentage == 0) continue;
    double before = Dollars(tables.ShopDict.at(promotion.BeforeDiscountedProductIndex).GetSKU());
    EXPECT_NEAR(Dollars(promotion.GetSKU()), before * (100 - promotion.DiscountedPercentage) / 100, 0.01) << index;
  }
}

}  // namespace
