/*
 * Buys a single product by way of its stand on the cafe floor: a tap on the stand from home, then
 * the buy button in the detail window. Both steps ask WantsTruck, so they stop once the product is
 * purchased or off sale.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/data/tables/product_id.h"
#include "game/devtools/habit.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"

namespace {

// From the third cafe on, the player buys the cheese truck: its only purchase in the store.
class CheeseTruckHabit : public Habit {
 public:
  CheeseTruckHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::ShopDetail, [] {
      // The detail window may show another product or none, so the index is compared before the
      // button is pressed.
      auto product = ContextOf<ShopDetailWindowContext>()->Product.Get();
      return WantsTruck() && product && product->ShopData->Index == Truck && Finger::Press("ShopDetail/Contents/Buy");
    });
  }

  bool PlayAtHome() override {
    return WantsTruck() && _looks.Try([] { return Finger::TapOnFloor(PaidCheeseTower::Get()->Object()); });
  }

 private:
  static constexpr int Truck = ProductId::SpecialFacility1;

  static bool WantsTruck() {
    // Cafe indices start at 0.
    constexpr int thirdCafe = 2;
    auto& shop = GameLogic::Shop();
    return SceneControl::CurrentCafeIndex() >= thirdCafe && shop.GetIsSale(Truck) && !shop.IsPurchased(Truck);
  }

  NowAndThen _looks{std::chrono::minutes(10)};
};
HABIT(CheeseTruckHabit)

}  // namespace
