/*
 * Spins an object in rounds of equal duration. The end of each round starts the next, until
 * StopRotation puts one last round in its place, whose end stops the particles.
 */
#include "game/devtools/gallery/water_park_manager.h"

FIELDS(WaterPark_Manager, ObjectToRotate, RotationAxis, RotationSpeed, RotationOutSpeed, RotationTime, StartEase,
       StopEase, RotationParticles, StartRotation, StopRotation)

void WaterPark_Manager::StartRotation() {
  _rotationTween.Stop();
  if (RotationParticles) RotationParticles->Play();
  SpinOn();
}

void WaterPark_Manager::SpinOn() {
  TurnBy(RotationSpeed, StartEase).OnEnd([this] { SpinOn(); });
}

void WaterPark_Manager::StopRotation() {
  _rotationTween.Stop();
  TurnBy(RotationOutSpeed, StopEase).OnEnd([this] {
    if (RotationParticles) RotationParticles->Stop();
  });
}

Tween& WaterPark_Manager::TurnBy(float degrees, Ease curve) {
  // Each step turns from the rotation at the start of the round, so errors do not add up within
  // it. ObjectToRotate must be set by now, because it is read here.
  _rotationTween = Animate(0.f, degrees, RotationTime, [this, from = ObjectToRotate->LocalRotation](float turned) {
    if (ObjectToRotate) ObjectToRotate->LocalRotation = from * FromDegrees(RotationAxis * turned);
  });
  return _rotationTween.Curve(curve);
}
