#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Stands on the home screen until all that the first days give has been taken.
class OnboardingQuestButtonContext : public HomePartContext {
 public:
  Property<bool> IsOnboardingQuestActive;
  void Initialize() override;
  void ClickOnboardingQuestButton();

 protected:
  void Refresh() override;
};
