/*
 * Hands FIELDS the names of the members Atmosphere inherits from AtmosphereValues.
 */
#include "engine/view/atmosphere.h"

namespace engine {

FIELDS(Atmosphere, Tint, SpotColor, Equator, Middle, MiddleMix, FarMult, FarAdd, Frost, FrostReach, Gradient, MinZ,
       MaxZ, MinY, MaxY)

}  // namespace engine
