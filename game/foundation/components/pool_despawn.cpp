/*
 * Puts Despawn into the FIELDS list of PoolDespawn.
 */
#include "game/foundation/components/pool_despawn.h"

FIELDS(PoolDespawn, Despawn)
