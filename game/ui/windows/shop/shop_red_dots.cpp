/*
 * Decides when the shop and its products show a red dot: the rule names the changes after which
 * the answer may differ, and each GetStatus works it out from the current state.
 */
#include "game/ui/windows/shop/shop_red_dots.h"

#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"

FIELDS(ShopCellRedDotSO)
FIELDS(ShopRedDotSO)

RedDotCauses ShopRedDotRule::DependsOn() {
  return {SaveDataName::ShopData, ChangeEventType::Fame, *DataTable::Shop::OnNotificationRemoved,
          TimeManager::Instance()->OnDailyReset};
}

// Products that are free today have a badge of their own.
bool ShopCellRedDotSO::GetStatus(std::optional<int> shopIndex) {
  // A call without an index looks for product 0, and an index that is not in the table gives no
  // dot.
  auto product = DataContainer::Instance()->ShopDict.Find(shopIndex.value_or(0));
  return product && product->GetIsSale() && product->HasNotification() &&
         !GameLogic::Shop().IsFreeToday(product->Index);
}

bool ShopRedDotSO::GetStatus(std::optional<int>) { return GameLogic::Shop().HasPresent(); }
