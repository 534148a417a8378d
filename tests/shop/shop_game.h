#pragma once

#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/devtools/habit.h"
#include "game/logic/game_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "tests/late_game.h"

// A game with an open shop, and the steps of a customer.
class ShopGame : public LateGame {
 public:
  static int Bought(int product) { return Saved::Shop()->GetPurchaseCount(product); }

  void WatchAd() { RunSeconds(4, Frame); }

  // Opens the shop, turns to the product's page and card, and returns its cell.
  ShopCellContext& Browse(int product) {
    if (!UINavigation::IsCurrent(WindowName::Shop)) {
      ReachHome();
      Tap("Home/ShopButton/Button");
    }
    auto shop = ContextOf<ShopWindowContext>();
    for (int page = 0; page < shop->ScrollViews.Count(); page++)
      for (auto& group : shop->ScrollViews[page]->CategoryGroups)
        for (auto& cell : group->Cells) {
          if (cell->ShopData->Index != product) continue;
          if (!shop->ScrollViews[page]->IsSelected.Get()) TapIn(*shop->MainCategories[page], "Button");
          auto before = std::ranges::subrange(group->Cells.begin(), std::ranges::find(group->Cells, cell));
          group->Page.Set(std::ranges::count_if(before, [](auto& other) { return other->IsActive.Get(); }));
          RunSeconds(Rest, Frame);
          return *cell;
        }
    throw std::runtime_error(fmt::format("the shop has no cell for {}", product));
  }

  // Orders the product, up to the question of the game or the store.
  void Order(int product, const std::string& button = "Buy") {
    auto& cell = Browse(product);
    auto isAnswered = [] { return !UINavigation::IsCurrent(WindowName::Shop) || PlayScript::Find("Card/Paper"); };
    for (int touches = 0; touches < 12 && !isAnswered(); touches++) TapIn(cell, button);  // some only scroll
    if (UINavigation::IsCurrent(WindowName::ShopDetail)) Tap("ShopDetail/Contents/Buy");
  }

  // The product waits in the storage afterwards, and the shop is on top again.
  void PayAtStore(int product) {
    Order(product);
    Tap("Card/Buy");
    Tap("ReceiveItem/Confirm");
    if (UINavigation::IsCurrent(WindowName::ShopDetail)) Tap("ShopDetail/Close");
  }

  void UnpackAll() {
    Tap("Shop/StorageButton");
    Tap("ShopStorage/ReceiveAll");
    Tap("ReceiveItem/Confirm");
    Tap("ShopStorage/Close");
  }

 private:
  static constexpr double Rest = 0.6, Frame = 0.15;
};
