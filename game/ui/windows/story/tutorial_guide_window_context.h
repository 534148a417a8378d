#pragma once

#include "game/data/tables/story.h"
#include "game/ui/window_context.h"

struct GuideSpot;

// Points at the one element that the player must tap, or lets the story's window darken everything except the element
// that it talks about.
class TutorialGuideWindowContext : public WindowContext {
 public:
  Property<bool> IsClickGuideVisible, IsHighlightGuideVisible;
  Property<vec3> ClickGuidePosition, HighlightGuidePosition;      // their middles on the screen
  Property<vec2> ClickGuideButtonScale, HighlightGuideMaskScale;  // their sizes on the canvas
  bool IsClickGuideButtonClicked = false;

  // A spot whose window does not belong to the scene is ignored, so the line has no guide.
  void SetTutorialGuide(const DataTable::MainStory& line);
  void ClickGuideButton();
  void TriggerClickButton() { IsClickGuideButtonClicked = true; }  // the story continues as if the spot had been tapped
  bool PointsAt(WindowName window) const;

 protected:
  void OnHiding() override { Hide(); }

 private:
  struct Target {
    const GuideSpot* Spot = nullptr;  // none: no guide
    Ref<SceneObject> Element = {};    // in its window
  };
  static Target Find(const GuideSpot* spot, bool isToBeTapped);
  Task<> Follow(Target click, Target highlight);
  void Hide();
  const GuideSpot* _clickGuide = nullptr;
  const GuideSpot* _highlightGuide = nullptr;
};
