/*
 * Listens for the end of the particles, if there are any.
 */
#include "game/foundation/components/particle_self_cleanup.h"

FIELDS(ParticleSelfCleanup)

void ParticleSelfCleanup::Created() {
  if (auto particles = Object().Get<Particles>()) Listen(particles->OnStopped, [this] { Object().Destroy(); });
}
