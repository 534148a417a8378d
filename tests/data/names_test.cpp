/*
 * Collects the texts that name a cafe, from the game and from the server's store file, and checks
 * in English and German that they agree on its number.
 */
#include "game/data/names.h"

#include "game/data/tables/product_id.h"
#include "game/ui/opening_text.h"
#include "services/server_content.h"
#include "tests/rule_test.h"

namespace {

struct NamesTest : RuleTest {};

TEST_F(NamesTest, ACafeIsCalledByItsPlaceInTheRowWhereverItIsNamed) {
  EXPECT_EQ(CafeNameOf(0), "Rain Street");
  auto store = ServerContent::Read("store.json")["products"];
  for (auto [language, word] : {std::pair("English", "Cafe"), {"German", "Café"}}) {
    Localization::SetLanguage(language);
    // Starts at 1, because the first cafe has a name of its own instead of a number.
    for (int cafe = 1; cafe < std::ssize(DataContainer::Instance()->CafeDict); cafe++) {
      std::vector texts = {CafeNameOf(cafe), FameIn(cafe, 50), Item(ItemType::CafePassExp, 1, cafe).GetItemName()};
      for (int product :
           {ProductId::GetCafePassPackageShopIndex(cafe), ProductId::GetCafePassSpecialPackageShopIndex(cafe),
            ProductId::GetCafePassSupportPackageShopIndex(cafe)}) {
        texts.push_back(ShopProductNameOf(product));
        texts.push_back(ServerContent::InPlayersLanguage(store[fmt::format("cafe.{}", product)])["title"]);
      }
      // Indexes start at 0 but players count from 1, so the cafe with index 1 must appear as "Cafe
      // 2" or "Café 2".
      auto name = fmt::format("{} {}", word, cafe + 1);
      for (auto& text : texts) EXPECT_NE(text.find(name), text.npos) << text << " should name " << name;
    }
  }
}

}  // namespace
