#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Shown on the home screen until all rewards of the first days are claimed.
class OnboardingQuestButtonContext : public HomePartContext {
 public:
  Property<bool> IsOnboardingQuestActive;
  void Initialize() override;
  void ClickOnboardingQuestButton();

 protected:
  void Refresh() override;
};
