/*
 * Lists `Despawn` in `FIELDS` as a field of `PoolDespawn`.
 */
#include "game/foundation/pool_despawn.h"

FIELDS(PoolDespawn, Despawn)
