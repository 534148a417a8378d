/*
 * Lists the columns of the sounds, which are keyed by name.
 */
#include "game/data/tables/sound.h"

namespace DataTable {
FIELDS(Sound, Name, Volume, IntervalGroup, Interval, Rest, Takes)
}  // namespace DataTable
