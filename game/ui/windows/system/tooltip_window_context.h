#pragma once

#include "game/ui/value_contexts.h"

// A speech bubble with a few lines beside the element that was tapped.
class TooltipWindowContext : public Context {
 public:
  Collection<StringContext> Texts;
  Property<vec3> TextBoxPosition, TailPosition;  // on the screen
  Property<vec2> TextBoxPivot{vec2(0.5f)};
  Property<quat> TailRotation;
  Property<Rgba> TooltipColor;  // stays until another one is told

  void SetToolTip(SceneObject& target, const std::vector<std::string>& texts, std::optional<Rgba> color = {});
  void PressBack();  // beside it
  void Close();
  static std::string TextOf(const std::string& term);  // "FameCount": the fame, and how much the next medal takes

 private:
  void SetBubble(const SceneObject& target);
  Ref<SceneObject> _explained;
};
