/*
 * Polls a particle effect from a routine, and hides or destroys the target once the effect is no
 * longer alive.
 */
#include "game/devtools/gallery/removal.h"

FIELDS(DestroyWhenDisabled)
FIELDS(ParticleAutoDestroyer, Target, IsJustDisable)

void ParticleAutoDestroyer::Enabled() { StartRoutine("Watch", Watch()); }

Task<> ParticleAutoDestroyer::Watch() {
  auto particles = Object().Get<Particles>();
  // Without particles the routine ends here, and nothing is removed.
  if (!particles) co_return;
  for (co_await NextFrame();; co_await Seconds(0.1)) {  // the effect has started by then
    if (particles->IsAlive()) continue;
    SceneObject* target = Target ? Target.Get() : &Object();
    if (IsJustDisable)
      target->SetActive(false);
    else
      target->Destroy();
  }
}
