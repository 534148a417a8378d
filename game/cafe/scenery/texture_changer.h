#pragma once

// Swaps the look of a figure's eyes, and lets it blink while it stands idle. The first look is the usual one.
class TextureChanger : public Component {
 public:
  std::vector<Mesh> Textures;
  std::vector<Ref<SceneObject>> Eyes;  // solids
  int IdleTextureIndex = 1;            // during a blink
  std::optional<Rgba> EyeColor;        // none: as the model has it
  Ref<TimelinePlayer> Player;          // else that of its parent; while it plays, the eyes are its timeline's

  void UpdateTexture(int index);

  // For timelines: those of the animator, and the player's.
  void AnimatorChangeTexture(int index);
  void ChangeTexture(int index);

  void Created() override;
  void Enabled() override;

 private:
  Task<> CheckIdleState();
  Task<> Blink();
  bool IsIdle() const;
  bool IsTimelinePlaying() const { return Player && Player->IsPlaying(); }
};
