#pragma once

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/item_grants.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"

// Counts paid and given goods by kind: once from the payments and letters that a save has noted, and once from what it
// holds. If the two differ, something was lost, doubled or mixed up.
struct PaidGoods {
  using Counts = std::map<std::string, int>;

  static inline const std::vector<int> Products{400101,  // a few gems
                                                ProductId::DailyGem,
                                                ProductId::GetCafePassPackageShopIndex(1),
                                                ProductId::GetSeasonalPackageShopIndex(1),
                                                ProductId::AttendanceUpgrade,
                                                ProductId::SpecialFacility1,
                                                ProductId::Barista1,
                                                ProductId::Barista3,
                                                ProductId::Growth1,
                                                ProductId::Growth3,
                                                ProductId::Mascot,
                                                ProductId::AdditionalParts};
  // Each letter brings ad points, which buy a product.
  static constexpr int PointsOfLetter = 7, Price = 10, ForPoints = ProductId::CameraPack;

  static Counts Noted() {
    auto noted = Nothing();
    noted["AdPoint"] = PointsOfLetter * static_cast<int>(Saved::Posts()->ReceivedPosts.size());
    for (auto& [transaction, product] : Saved::Shop()->PaidProducts) {
      AddContents(noted, product);
      if (IsForGood(product)) noted[NameOf(product)] = 1;
    }
    for (int product : Products)
      if (int times = Times(product)) noted["Gem"] += (times - 1) * GemsOfSecond(product);
    return noted;
  }

  static Counts Held() {
    auto held = Nothing();
    auto resources = Saved::Resources();
    auto shop = Saved::Shop();
    held["Gem"] = resources->ChargedGem;
    held["PrestigeToken"] = resources->PrestigeToken;
    for (auto& [skin, count] : resources->SkinDict) held["Skin"] += count;
    if (int tokens = resources->InteriorToken)  // given in place of duplicate skins
      held["Skin"] += tokens / WorthOf({{ItemType::Skin, 1, resources->SkinDict.front().first}})[0].Amount;
    held["AdPoint"] = resources->AdPoint + Price * shop->GetPurchaseCount(ForPoints);
    for (auto& post : Saved::Posts()->Posts)
      if (dynamic_cast<InGameRewardPostPayload*>(post.get()) && post->Rewards[0].RewardType == "AdPoint")
        held["AdPoint"] += post->Rewards[0].RewardAmount;
    for (int product : shop->StorageProducts) {
      AddContents(held, product);
      held["Gem"] += GemsOfSecond(product);
    }
    for (int product : Products) {
      bool isWaiting = shop->IsPurchased(product) && shop->IsPurchasedProductInStorage(product);
      if (IsForGood(product) && (isWaiting || shop->IsPurchasedAndReceived(product))) held[NameOf(product)] = 1;
    }
    return held;
  }

  // How often the product was paid.
  static int Times(int paidProduct) {
    return static_cast<int>(std::ranges::count(std::views::values(Saved::Shop()->PaidProducts), paidProduct));
  }
  static int Days(ItemType type) {
    int days = 0;
    for (auto& [transaction, product] : Saved::Shop()->PaidProducts)
      for (auto& item : Row(product).RewardItems)
        if (item.ItemType == type) days += item.Id;
    return days;
  }

 private:
  static Counts Nothing() { return {{"AdPoint", 0}, {"Gem", 0}, {"PrestigeToken", 0}, {"Skin", 0}}; }
  static const DataTable::Shop& Row(int product) { return DataContainer::Instance()->ShopDict.at(product); }
  static std::string NameOf(int product) { return "use of " + std::to_string(product); }
  static bool IsForGood(int product) {
    using enum DataTable::ShopResetType;
    auto& row = Row(product);
    return row.BuyLimit == 1 && (row.ResetType == None || row.ResetType == Season);
  }
  // After a permanent product was unpacked, each further one gives gems instead.
  static int GemsOfSecond(int product) {
    int gems = 0;
    for (auto& item : Row(product).RewardItems)
      if (item.IsForGood() && Saved::Shop()->IsPurchasedAndReceived(product)) gems += WorthOf({item})[0].Amount;
    return gems;
  }
  static void AddContents(Counts& counts, int product) {
    for (auto& item : Row(product).RewardItems)
      if (auto kind = counts.find(EnumName(item.ItemType)); kind != counts.end()) kind->second += item.Amount;
  }
};
