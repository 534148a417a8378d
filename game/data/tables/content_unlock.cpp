/*
 * Lists the fields of the unlock rules, keyed by feature type.
 */
#include "game/data/tables/content_unlock.h"

namespace DataTable {
FIELDS(ContentUnlock, Type, UnlockCafeId, UnlockMainStoryIndex, UnlockFame, RoadMapFame, IsDisplayInRoadmap)
}  // namespace DataTable
