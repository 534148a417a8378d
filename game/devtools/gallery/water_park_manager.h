#pragma once

// A ride that spins until StopRotation, and then slows down.
class WaterPark_Manager : public Component {
 public:
  Ref<SceneObject> ObjectToRotate;
  vec3 RotationAxis{0, 1, 0};
  float RotationSpeed = 360, RotationOutSpeed = 360;  // degrees in one round, and in the last one
  float RotationTime = 0.5f;                          // seconds of a round
  Ease StartEase = Ease::InOutSine, StopEase = Ease::OutSine;
  Ref<Particles> RotationParticles;  // or null

  void StartRotation();
  void StopRotation();

 private:
  Tween& TurnBy(float degrees, Ease curve);
  void SpinOn();

  Tween _rotationTween;
};
