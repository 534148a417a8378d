#pragma once

#include "game/data/items/item.h"

// The conditions for opening a cafe, and the player's progress. Used by both the map and the list of cafes.
struct CafeOpening {
  const int CafeIndex;
  bool IsPurchased = false;
  int Fame = 0, RequireFame = 0;  // of the cafe before it
  int ManagerCount = 0, RequireManagerCount = 0;
  Item Price{ItemType::Cash, 0};

  explicit CafeOpening(int cafeIndex);  // must be in the table

  bool HasFame() const { return Fame >= RequireFame; }
  bool HasManagers() const { return ManagerCount >= RequireManagerCount; }
  bool IsUnlocked() const { return IsPurchased || (HasFame() && HasManagers()); }
  bool IsPurchasable() const { return IsUnlocked() && !IsPurchased; }
  bool IsCalling() const { return IsPurchasable() && Item::HasEnough(Price); }

  bool Purchase() const;  // false: it cannot be bought, or the player was told what is missing
};
