/*
 * Lists the fields of cats and their cards, both keyed by Index.
 */
#include "game/data/tables/cat.h"

namespace DataTable {
FIELDS(Cat, Index, Type, GenderVoice, FavoriteMenuIndex, SpeedMin, SpeedMax, StorySoundCount)
FIELDS(CatBook, Index, CatIndex, StoryIndex, QuestIndex, ImageName, LikeCount)
}  // namespace DataTable
