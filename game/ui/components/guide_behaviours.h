#pragma once

// Small helpers that layouts put on the pages of guides and on hints.

// Resumes the story that has sent the player to a guide, at its last page: an animation calls it.
class PrestigeGuideAnimatorEventListener : public Component {
 public:
  void OnLastPageActivated();
};

// Turns to the last of the pages below it.
class SkipGuide : public Component {
 public:
  void OnSkipGuide();
};

// Hangs out a sign for the present that waits at the first sign-in.
class FirstSignInRewardIndicatorSpawner : public Component {
 public:
  Template Indicator;
  vec2 AnchorNormalizedPosition{1}, AnchoredPosition{0};
  void Spawn();
  void Despawn();

 private:
  Ref<SceneObject> _instance;
};

ENUM(TooltipAlign, Left, Center, Right, Justified, Flush)

// Explains its element in a bubble.
class UITooltip : public Component {
 public:
  std::optional<TooltipAlign> Align;
  std::optional<Rgba> Color;
  void Show(std::string text);
};
