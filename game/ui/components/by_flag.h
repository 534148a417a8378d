#pragma once

// Animates its element between two looks: <ByFlag flag="{IsOpen}" activatedSize="600 400" deactivatedSize="600 80"/>.
// The first look applies at once.
class ByFlag : public Component {
 public:
  std::optional<vec3> ActivatedPosition, DeactivatedPosition;
  std::optional<vec2> ActivatedSize, DeactivatedSize;
  std::optional<Rgba> ActivatedColor, DeactivatedColor;
  float TransitionDuration = 0.2f;
  Ease InEase = Ease::OutQuad, OutEase = Ease::OutQuad;

  void Flag(bool isActivated);
  void Disabled() override;

 private:
  bool _wasStarted = false;
};
