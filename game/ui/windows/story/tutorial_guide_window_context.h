#pragma once

#include "game/data/tables/story.h"
#include "game/ui/windows/story/guide_spots.h"

// Points at the one thing that the story waits for, or darkens all but the one that it talks about.
class TutorialGuideWindowContext : public Context {
 public:
  Property<bool> IsClickGuideVisible, IsHighlightGuideVisible;
  Property<vec3> ClickGuidePosition, HighlightGuidePosition;      // their middles on the screen
  Property<vec2> ClickGuideButtonScale, HighlightGuideMaskScale;  // their sizes on the canvas
  bool IsClickGuideButtonClicked = false;

  // A spot that is not there is left out: then the line has no guide.
  void SetTutorialGuide(const DataTable::MainStory& line);
  void ClickGuideButton();
  bool PointsAt(WindowName window) const;

 private:
  struct Target {
    const GuideSpot* Spot = nullptr;  // none: not there
    Ref<SceneObject> Object = {};     // none: the middle of the screen
  };
  static Target Find(const std::string& name, bool isToBeTapped);
  Task<> Follow(Target click, Target highlight);
  const GuideSpot *_clickGuide = nullptr, *_highlightGuide = nullptr;
};
