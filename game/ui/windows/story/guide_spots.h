#pragma once

#include "game/ui/window_name.h"

// A spot that a line of a story points at by name, to be tapped or only seen.
struct GuideSpot {
  std::string Name;
  std::string Path;              // "Window/Name/#2": a name at any depth below, the third child. "": none, see below
  void (*Click)();               // none: what it would do is not in the game yet
  bool ShowsStoryAgain = false;  // the tap may have closed the story's window

  // Without a path: a place on the floor, or none for the middle of the screen; and how much around it.
  std::optional<vec3> (*OnFloor)() = {};
  vec2 Size{500};

  std::optional<WindowName> Window() const;
  void Prepare() const;                               // opens what it needs
  SceneObject* FindBelow(SceneObject& window) const;  // or none

  static const std::vector<GuideSpot>& All();
  static const GuideSpot* Find(const std::string& name);  // or none
};
