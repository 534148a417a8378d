#pragma once

#include "game/data/tables/story.h"
#include "game/ui/window_context.h"

struct GuideSpot;

// Points at the one thing that the story waits for, or lets the story's window darken all but the one that it talks
// about.
class TutorialGuideWindowContext : public WindowContext {
 public:
  Property<bool> IsClickGuideVisible, IsHighlightGuideVisible;
  Property<vec3> ClickGuidePosition, HighlightGuidePosition;      // their middles on the screen
  Property<vec2> ClickGuideButtonScale, HighlightGuideMaskScale;  // their sizes on the canvas
  bool IsClickGuideButtonClicked = false;

  // A spot whose window the scene lacks is left out: then the line has no guide.
  void SetTutorialGuide(const DataTable::MainStory& line);
  void ClickGuideButton();
  void TriggerClickButton() { IsClickGuideButtonClicked = true; }  // the story goes on as if it had been tapped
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
