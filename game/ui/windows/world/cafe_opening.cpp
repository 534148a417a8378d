/*
 * Reads one cafe's opening conditions and the player's progress once, at construction, and judges
 * and carries out the purchase from these stored values. A new object is therefore needed once
 * fame, managers or purchases have changed.
 */
#include "game/ui/windows/world/cafe_opening.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"

CafeOpening::CafeOpening(int cafeIndex) : CafeIndex(cafeIndex) {
  auto& row = DataContainer::Instance()->CafeDict.at(cafeIndex);
  IsPurchased = Saved::Cafes()->CafeModelDict.Has(cafeIndex);
  Fame = GameLogic::Cafe().CurrentFame(cafeIndex - 1);
  RequireFame = row.RequireFame;
  ManagerCount = Saved::Managers()->ManagerModelDict.Count();
  RequireManagerCount = row.RequireManagerCount;
  Price.Amount = row.UnlockPrice;
}

bool CafeOpening::Purchase() const {
  if (!IsPurchasable()) return false;
  // The payment comes before the save is changed, so a failed payment leaves the cafe unbought.
  if (!ContextControl::TryPay(Price, ItemChangeReason::Cafe)) return false;
  Saved::Cafes()->PurchaseCafe(CafeIndex);
  Tell(Deed::OpenCafe, 1, CafeIndex);
  return true;
}
