#pragma once

#include "game/ui/window_context.h"

// Explains renovations before a cafe's first one, and starts it.
class PrestigeGuideWindowContext : public WindowContext {
 public:
  Property<bool> CanSkip;  // not while a story waits for the last page
  Event<> SkipGuideTrigger;
  Dictionary LocalizeParams;

  void SkipGuide();
  void PressStartPrestige();
  void PressCancel();
  void OnBack() override { PressCancel(); }

 private:
  void OnShowing() override;
};

// Shows the pages below it one after the other, from the first.
class GuidePages : public Component {
 public:
  Event<> OnLastPage;
  void Next();
  void Enabled() override { Show(0); }

 private:
  void Show(int page);
};
