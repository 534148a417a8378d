/*
 * Tells the shared window tests how to reach the shop's windows and what the save should hold by
 * then. FillShop prepares offers for every size of save, and the table below names each window,
 * with its own way of opening where one is given.
 */
#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "tests/fame_for.h"
#include "tests/ui/unbound_members.h"
#include "tests/ui/window_ways.h"

namespace {

void FillShop(TestGame&, SaveSize size) {
  auto save = Saved::Shop();
  // Both offers are added for every size. ShopDetail opens Growth3 below.
  for (int offer : {ProductId::Growth3, ProductId::DailyPack}) {
    GameLogic::Shop().AddPromotion(offer);
    save->SetPromotionWatchedOnce(offer);
  }
  // Only the huge save gets stored parcels and tickets, so the other sizes show these places
  // without the extra goods.
  if (size != SaveSize::Huge) return;
  for (int product : {ProductId::Monthly2, ProductId::DailyGem, ProductId::Growth1}) save->AddStorageProduct(product);
  // Tickets of different hours are separate items, so this makes four stacks of 99.
  for (int hours : {1, 3, 6, 12}) Item::AddItem({ItemType::CoinTicket, 99, hours});
}

const WindowWays AllWays({
    .Feature = "shop",
    .Fame = FameFor(ContentType::Shop),
    .Prepare = FillShop,
    .Windows =
        {
            {WindowName::Shop, Ways::Pushed(WindowName::Shop), {"Scroll Views"}},  // the shop tests buy everything
            {WindowName::ShopDetail, [](TestGame&) { ShopDetailWindowContext::Open(ProductId::Growth3); }, {"Buy"}},
            {WindowName::ShopStorage},
            {WindowName::TempShop, Ways::Pushed(WindowName::TempShop), {"Watch"}},
            {WindowName::Promotion},
            {WindowName::BaristaPromotion},
            {WindowName::ShortCut,
             [](TestGame&) { ShortCutWindowContext::Open(ShortCutType::CoinNotEnough); },
             {"ForAd"}},
        },
});

}  // namespace
