#pragma once

// Swaps the look of a figure's eyes, and lets it blink while it stands idle. The first look is the usual one.
class TextureChanger : public Component {
 public:
  std::vector<Mesh> Textures;
  std::vector<Ref<SceneObject>> Eyes;  // solids
  int IdleTextureIndex = 1;            // during a blink
  std::optional<Rgba> EyeColor;        // empty: as in the model
  Ref<TimelinePlayer> Player;          // by default its parent's; while it plays, its timeline controls the eyes

  void UpdateTexture(int index);

  // Called by the timelines of the animator, and by those of the player.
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
