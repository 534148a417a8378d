/*
 * Lists a logo's fields and builds its price item when asked for the key.
 */
#include "game/data/tables/logo.h"

namespace DataTable {
FIELDS(Logo, Index, ColorCode, AcquisitionType, AcquisitionTypeParam, PriceType, PriceAmount, PriceIndex)

int Logo::GetKey() {
  PriceItem = Item{PriceType, PriceAmount, PriceIndex};
  return Index;
}
}  // namespace DataTable
