/*
 * Only registers the fields of the outfit; the component has no behaviour of its own.
 */
#include "game/devtools/gallery/worker_skin_info_object.h"

FIELDS(WorkerSkinInfoObject, HatMesh, HatMaterial, ChestMesh, ChestMaterial, TailMesh, TailMaterial, ClothMaterial,
       EarSize, TailSize)
