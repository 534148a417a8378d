#pragma once

#include "game/data/tables/story.h"

// Points at the one thing that the story waits for.
class TutorialGuideWindowContext : public Context {
 public:
  Property<bool> IsClickGuideVisible;
  Property<vec3> ClickGuidePosition;  // on the screen
  bool IsClickGuideButtonClicked = false;

  void SetTutorialGuide(const DataTable::MainStory& line);
  void ClickGuideButton();

 private:
  std::string _guide;
};
