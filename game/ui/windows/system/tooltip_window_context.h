#pragma once

#include "game/ui/value_contexts.h"

// A speech bubble with a few lines beside the element that was tapped.
class TooltipWindowContext : public Context {
 public:
  Collection<StringContext> Texts;
  Property<vec3> TextBoxPosition, TailPosition;  // on the screen
  Property<vec2> TextBoxPivot{vec2(0.5f)};
  Property<quat> TailRotation;
  Property<Rgba> TooltipColor;  // kept until another one is set

  void SetToolTip(SceneObject& target, const std::vector<std::string>& texts, std::optional<Rgba> color = {});
  void PressBack();  // a tap beside the bubble
  void Close();
  static std::string TextOf(const std::string& term);  // "FameCount": the fame, and how much the next medal requires

 private:
  void SetBubble(const SceneObject& target);
  Ref<SceneObject> _explained;
};
