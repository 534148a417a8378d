/*
 * Removes objects by offering them to the asset store first and destroying those it doesn't take.
 */
#include "game/foundation/components/removal.h"

#include "engine/assets/asset_store.h"

FIELDS(PoolDespawn, Despawn)
FIELDS(SelfDestruct, Lifetime, Release)
FIELDS(ParticleSelfCleanup)
FIELDS(SelfCleanup)

void PoolDespawn::Despawn() {
  if (!AssetStore::ReleaseInstance(Object())) Object().Destroy();
}

// A negative Lifetime counts as zero.
void SelfDestruct::Started() {
  // A tween, because tweens go on while their window is hidden.
  Animate(0.f, 1.f, std::max(Lifetime, 0.f), [](float) {}).OnEnd([this] { Despawn(); });
}

void ParticleSelfCleanup::Created() {
  if (auto particles = Object().Get<Particles>()) Listen(particles->OnStopped, [this] { Despawn(); });
}

// The object is already being destroyed, so the result doesn't matter.
void SelfCleanup::Destroyed() { AssetStore::ReleaseInstance(Object()); }
