/*
 * Lists the columns of the skins, the cafe places they fit and the weights for drawing interior
 * skins.
 */
#include "game/data/tables/skin.h"

namespace DataTable {
FIELDS(Skin, Index, Category, Type, AcquisitionType, AcquisitionTypeParam, ShopSellByDateIndex, IsFreeRewardInSeason,
       CanPurchaseAfterSellDate, GemPrice)
FIELDS(InteriorSpot, Index, Cafe, Order, Type)
FIELDS(InteriorPercentage, Index, Text, Percentage)
}  // namespace DataTable
