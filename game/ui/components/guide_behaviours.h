#pragma once

// Small helpers for the layouts of guides and hints.

// On the last page of a guide, resumes the story that sent the player there. An animation calls it.
class PrestigeGuideAnimatorEventListener : public Component {
 public:
  void OnLastPageActivated();
};

// Shows the last of the pages below it.
class SkipGuide : public Component {
 public:
  void OnSkipGuide();
};

// Shows a sign for the gift that the first sign-in brings.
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
